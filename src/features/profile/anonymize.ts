import type { CanSelfAnoResponseReasonEnum } from '#backend/api/account';
import { authServiceProvider } from '#backend/auth-service';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authProvider } from '#backend/session';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';

export type AnonymizeState =
  | { readonly kind: 'notInitialized' }
  /** The house deletes the account at once. */
  | { readonly kind: 'canSelfAno' }
  /** The support has to look at it first. */
  | { readonly kind: 'cannotSelfAno'; readonly reason: CanSelfAnoResponseReasonEnum | undefined }
  | { readonly kind: 'requesting' }
  | { readonly kind: 'success'; readonly automatic: boolean }
  | { readonly kind: 'failed'; readonly error: string };

/** Has the account deleted, or asks the support to do it. */
export class AnonymizeNotifier extends BaseNotifier<AnonymizeState> {
  constructor(private readonly ref: Ref) {
    super({ kind: 'notInitialized' }, 'AnonymizeNotifier');
    void this.canSelfAnonymize();
  }

  async canSelfAnonymize(): Promise<void> {
    try {
      const api = await this.ref.read(authenticatedApisProvider).userApi;
      const { data } = await api.canSelfAnonymize();
      this.state = data?.allowed ? { kind: 'canSelfAno' } : { kind: 'cannotSelfAno', reason: data?.reason };
    } catch (error) {
      this.fail(error);
    }
  }

  async requestAnonymize(): Promise<void> {
    if (this.state.kind === 'requesting') return;
    this.state = { kind: 'requesting' };
    try {
      const api = await this.ref.read(authenticatedApisProvider).userApi;
      const { data } = await api.requestAnonymize();
      const automatic = data?.automatic ?? false;
      if (automatic) await this.ref.read(authProvider.notifier).signOut();
      this.state = { kind: 'success', automatic };
    } catch (error) {
      this.fail(error);
      // Perhaps only the answer was lost: the session of a deleted account ends when it is to be renewed.
      await (await this.ref.read(authServiceProvider.future)).refresh();
    }
  }

  private fail(error: unknown) {
    this.logger.severe('The account could not be deleted', error);
    this.state = { kind: 'failed', error: String(error) };
  }
}

export const anonymizeNotifierProvider = notifierProvider((ref) => new AnonymizeNotifier(ref));
