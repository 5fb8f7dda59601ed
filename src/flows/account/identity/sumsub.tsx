/*
 * Runs the identity check and keeps reading the user's record while an answer is awaited.
 * startVerification gets a token, opens the check page and waits until the record reflects the
 * papers; follow turns each new record into state and plans the next read. The two share
 * isSubmitted, which makes an INVALID record count as still waiting after papers were handed in.
 */
import type { DozUser } from '#backend/api/user';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { userDetailsProvider } from '#backend/session';
import { navigatorProvider } from '#navigation/react';
import { type AsyncValue, dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { readUntil } from '#state/read-until';
import { readUser } from '#stores/user/update-user';
import { IdentityCheckPage } from './identity-check-page';

export type IdCheckStatus = 'INVALID' | 'PENDING' | 'VALID' | 'REFUSED';

/**
 * "done" says only that the status is known, whatever it is; an INVALID one is "done" as well.
 */
export type SumsubState =
  { readonly kind: 'notStarted' | 'inProgress' } | { readonly kind: 'done'; readonly status: IdCheckStatus };

/**
 * In milliseconds, so 30 seconds between two reads of the record.
 */
const pause = 30_000;

/** A new account has none: its identity is still to be checked. */
export const statusOf = (user: DozUser | undefined) =>
  (user?.idCheckStatus?.name ?? 'INVALID') as IdCheckStatus;

/** Runs the identity check, and asks how it stands for as long as its page is open. */
export class SumsubNotifier extends BaseNotifier<SumsubState> {
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** The house hears from the service a little later than the user. */
  private isSubmitted = false;

  constructor(private readonly ref: Ref) {
    super({ kind: 'notStarted' }, 'SumsubNotifier');
    this.follow(ref.read(userDetailsProvider));
    // The read above handles the details that are already there, the listener those that come
    // later.
    ref.listen(userDetailsProvider, (details) => this.follow(details));
    ref.onDispose(() => clearTimeout(this.timer));
  }

  private follow(details: AsyncValue<DozUser | undefined>) {
    const user = dataOf(details);
    if (!user || !this.mounted) return;
    const status = statusOf(user);
    // While the check page is open, its "inProgress" must not be overwritten by a record that
    // arrives meanwhile.
    if (this.state.kind !== 'inProgress') this.state = { kind: 'done', status };
    clearTimeout(this.timer);
    const isWaiting = status === 'PENDING' || (status === 'INVALID' && this.isSubmitted);
    // Fires once. The invalidated details come back through the listener into follow, which plans
    // the next read if it is still needed. Clearing the old timer first keeps it to one at a time.
    if (isWaiting) this.timer = setTimeout(() => this.ref.invalidate(userDetailsProvider), pause);
  }

  /** Tells whether papers were handed in. */
  async startVerification(): Promise<boolean> {
    const { ref, state } = this;
    if (state.kind === 'inProgress') return false;
    // Taken before the check opens, to tell afterwards whether the record has moved.
    const former = statusOf(dataOf(ref.read(userDetailsProvider)));
    this.isSubmitted = false;
    this.state = { kind: 'inProgress' };
    try {
      const accessToken = await this.createToken();
      await ref
        .read(navigatorProvider)
        .push(
          <IdentityCheckPage
            accessToken={accessToken}
            renewToken={() => this.createToken()}
            onSubmitted={() => void (this.isSubmitted = true)}
          />,
        );
      // The caller gets this value only after the finally block is through, so the record has been
      // read again by then.
      return this.isSubmitted;
    } finally {
      // Until the record tells of the papers, the page would ask for them again.
      const isShown = (user: DozUser | undefined) => !this.isSubmitted || statusOf(user) !== former;
      await readUntil(() => readUser(ref), isShown);
      // Goes back to the state from before the check. This has to come before follow, which leaves
      // the state alone as long as it is "inProgress".
      this.state = state;
      this.follow(ref.read(userDetailsProvider));
    }
  }

  /**
   * Asks for a new token on each call, so it serves both the start and a renewal during the check.
   * A reply without one throws, and the view reports it.
   */
  private async createToken(): Promise<string> {
    const api = await this.ref.read(authenticatedApisProvider).userApi;
    const { data } = await api.getSumsubToken();
    if (!data?.token) throw new Error('The identity check has no access token');
    return data.token;
  }
}

export const sumsubStateNotifierProvider = notifierProvider((ref) => new SumsubNotifier(ref));
