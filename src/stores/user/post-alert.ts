import { MobileAlert, RegisterAlertRequest } from '#backend/api/alert';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { HttpFailure } from '#platform/http';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { GenericErrorReason } from '#state/paginated';
import type { Ref } from '#state/provider';
import { Query } from '#state/query';
import { askTwice } from '#state/recent-changes';
import { knownAlerts, recentAlertsProvider } from './alerts';

const isKnown = (error: unknown) =>
  error instanceof HttpFailure &&
  error.response?.statusCode === 409 &&
  Object(error.response.data).messageCode === 'register.alert.resource.exists';

/** Turns a text into an alert: the house then tells the user about new lots that match it. */
export class PostAlertNotifier extends BaseNotifier<Query<void>> {
  constructor(private readonly ref: Ref) {
    super(Query.notLoaded, 'PostAlertNotifier');
  }

  /** Whether there is an alert for the text afterwards, new or not. */
  async postNewAlert(query: string): Promise<boolean> {
    this.state = Query.fetching<void>();
    const recent = this.ref.read(recentAlertsProvider);
    try {
      const api = await this.ref.read(authenticatedApisProvider).alertApi;
      const { data } = await api.createAlert({ body: RegisterAlertRequest.build({ query }) });
      if (data?.alertId !== undefined) {
        const alert = MobileAlert.build({ id: data.alertId, query, hitCount: 0 });
        recent.add(`new ${alert.id}`, (alerts) =>
          alerts.some(({ id }) => id === alert.id) ? alerts : [...alerts, alert],
        );
        // Somebody else may have signed in meanwhile.
        if (recent === this.ref.read(recentAlertsProvider)) knownAlerts(this.ref)?.addSingleAlert(alert);
      }
    } catch (error) {
      if (!isKnown(error)) {
        this.logger.severe('The alert could not be created', error);
        this.state = Query.error(GenericErrorReason.unknown);
        return false;
      }
      // Made through another device, or by a request whose answer was lost.
      askTwice(() => void knownAlerts(this.ref)?.loadMore(true));
    }
    this.state = Query.success<void>(undefined);
    return true;
  }
}

export const postAlertNotifierProvider = notifierProvider((ref) => new PostAlertNotifier(ref));
