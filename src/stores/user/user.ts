import { DozEditUserInfosRequest, type DozUser } from '#backend/api/user';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authProvider } from '#backend/session';
import { localeName } from '#platform/languages';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { provider, type Ref } from '#state/provider';
import { notificationEndpointProvider } from './notification-endpoint';
import { hideMatureContent } from './viewer';

/** The steps of signing in and signing up that write the user's record. */
export class UpdateUserNotifier {
  constructor(private readonly ref: Ref) {}

  async signInThenUpdateUser(email: string, password: string): Promise<void> {
    const { ref } = this;
    await ref.read(authProvider.notifier).signIn(email, password);
    await ref.read(notificationEndpointProvider).updateUserEndpoint();
    void hideMatureContent(ref);
  }

  /** For the new account, once its e-mail address is confirmed. */
  async updatePersonalInformationsAfterSignUp(consents: {
    newsletterKvp: boolean;
    newsletterPartner: boolean;
  }): Promise<void> {
    const attribution = this.ref.read(attributionSdkNotifierProvider);
    const [utmId, utmSource] = attribution.utmData ?? [];
    await this.edit({ ...consents, utmId, utmSource, lang: localeName().slice(0, 2).toUpperCase() });
    await this.ref.read(notificationEndpointProvider).updateUserEndpoint();
    attribution.logSignUp();
  }

  /**
   * Whoever shows the record reads it anew afterwards, as `updateUser` does. Whoever waits for something before gives
   * the back ends of the user that they began with: these refuse to write once somebody else has signed in.
   */
  async edit(changes: Parameters<typeof DozUser.build>[0], apis = this.ref.read(authenticatedApisProvider)) {
    const id = this.ref.read(authProvider.notifier).userClaimsFromToken()?.sub;
    if (id === undefined) throw new Error('Nobody is signed in');
    const api = await apis.userApi;
    return (await api.editUserInfos({ id, body: DozEditUserInfosRequest.build({ newUser: changes }) })).data;
  }
}

export const updateUserProvider = provider((ref) => new UpdateUserNotifier(ref), {
  keepAlive: true,
  same: Object.is,
});
