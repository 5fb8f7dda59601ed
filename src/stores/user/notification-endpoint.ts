import { UpdatePinpointRequest, UpdatePinpointRequestChannelEnum } from '#backend/api/notification';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { isAuthenticatedProvider, sessionRestoredProvider } from '#backend/session';
import { Logger } from '#platform/log';
import { notificationsServiceProvider } from '#services/notifications';
import { type Access, provider, type Ref } from '#state/provider';

const logger = new Logger('notification endpoint');

/** Tells the house where this device gets its pushes. */
export class NotificationsEndpointNotifier {
  constructor(private readonly ref: Ref) {}

  /** Never fails: no step of an account waits for pushes to work. */
  async updateUserEndpoint(): Promise<void> {
    const { ref } = this;
    try {
      const { token } = ref.read(notificationsServiceProvider);
      if (token === undefined) throw new Error('Can not update user endpoint, device token is null');
      const api = await ref.read(authenticatedApisProvider).legacyUserApi;
      const channel = UpdatePinpointRequestChannelEnum.GCM;
      await api.endpointUpdatePost({ body: UpdatePinpointRequest.build({ token, channel }) });
    } catch (error) {
      logger.severe('The house does not know where to send notices', error);
    }
  }
}

export const notificationEndpointProvider = provider((ref) => new NotificationsEndpointNotifier(ref), {
  keepAlive: true,
  same: Object.is,
});

/** The house hears of this device as soon as it can be reached and has a user; signing in tells it by itself. */
export async function registerDevice(ref: Access) {
  const service = ref.read(notificationsServiceProvider);
  await service.initialize();
  await ref.read(sessionRestoredProvider.future);
  if (service.token === undefined || !ref.read(isAuthenticatedProvider)) return;
  await ref.read(notificationEndpointProvider).updateUserEndpoint();
}
