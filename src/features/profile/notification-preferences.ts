/*
 * Keeps the user's choice of media for each kind of notice and sends changes to the house. What is
 * shown is the stored list with the open wishes laid over it, and publish is where the two are
 * joined. A tap records a wish, publishes at once and queues a request; its end removes the wish
 * and publishes again, which confirms the choice or takes it back. Loads go past that queue, so
 * RecentChanges is applied to their answers.
 */
import {
  type NotificationPreferenceList,
  type NotificationTypeEnum,
  notificationTypes,
  UpdateNotificationPreferencesRequest,
} from '#backend/api/notification';
import {
  type AuthenticatedApisRepository,
  authenticatedApisProvider,
} from '#backend/authenticated-repository';
import type { AsyncValue } from '#state/async';
import { dataOf } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { GenericErrorReason } from '#state/paginated';
import { family } from '#state/provider';
import { RecentChanges } from '#state/recent-changes';

/** How the house reaches the user for one kind of notice. */
const preferenceValues = ['NONE', 'MAIL', 'MOBILE', 'BOTH'] as const;
export type PreferenceValueEnum = (typeof preferenceValues)[number];

export type NotificationMediumType = 'email' | 'mobile';

type Preferences = ReadonlyMap<NotificationTypeEnum, PreferenceValueEnum>;

/**
 * Gives a value for each known type: one missing from the list counts as NONE, while an unknown
 * text rejects the whole list.
 */
function preferencesFrom(list: NotificationPreferenceList | undefined): Preferences {
  if (!list) throw new Error(GenericErrorReason.noData);
  return new Map(
    notificationTypes.map((type) => {
      const text = list[type] ?? 'NONE';
      const value = preferenceValues.find((known) => known === text);
      if (!value) throw new Error(`Not a way to be reached: ${text}`);
      return [type, value];
    }),
  );
}

const media = (value: PreferenceValueEnum): Record<NotificationMediumType, boolean> => ({
  email: value === 'MAIL' || value === 'BOTH',
  mobile: value === 'MOBILE' || value === 'BOTH',
});

/**
 * The reverse of media: mail on and phone off gives MAIL, both off gives NONE.
 */
const preferenceOf = ({ email, mobile }: Record<NotificationMediumType, boolean>): PreferenceValueEnum =>
  email ? (mobile ? 'BOTH' : 'MAIL') : mobile ? 'MOBILE' : 'NONE';

/** The user's choices. A tap shows at once and is taken back when the house doesn't take it. */
export class NotificationPreferencesNotifier extends BaseNotifier<AsyncValue<Preferences>> {
  /** What the house last told. */
  private stored: Preferences | undefined;
  /** What the house has yet to hear of. */
  private readonly wishes = new Map<NotificationTypeEnum, PreferenceValueEnum>();
  /**
   * The end of the queue. send catches the errors of its request, so a failed change does not keep
   * the next from being sent.
   */
  private last: Promise<unknown> = Promise.resolve();
  /**
   * The load under way, if there is one. Callers in the meantime share it and no second request is
   * made.
   */
  private loading: Promise<void> | undefined;
  private readonly recent = new RecentChanges<Preferences>();

  /**
   * The repository stays the same for the life of a notifier, so a queued change still goes
   * through the one it was made with after the provider has built a notifier for another user.
   */
  constructor(private readonly apis: AuthenticatedApisRepository) {
    super({ kind: 'loading' }, 'NotificationPreferencesNotifier');
    void this.loadPreferences();
  }

  loadPreferences(): Promise<void> {
    this.loading ??= this.load().finally(() => {
      this.loading = undefined;
    });
    return this.loading;
  }

  private async load() {
    // Taken before the request, so that the answer can be set against changes made after it was
    // asked for.
    const askedAt = Date.now();
    try {
      const { data } = await (await this.apis.legacyUserApi).notificationPreferencesGet();
      this.publish(this.recent.over(preferencesFrom(data?.preferences), askedAt));
    } catch (error) {
      this.logger.severe('The choice of notices could not be loaded', error);
      // Once there are choices, a failed reload leaves them in place.
      if (!this.stored) this.state = { kind: 'error', error, isLoading: false };
    }
  }

  getValueForType(type: NotificationTypeEnum): PreferenceValueEnum {
    return dataOf(this.state)?.get(type) ?? 'NONE';
  }

  updateEmailForType(type: NotificationTypeEnum, isOn: boolean) {
    return this.update(type, 'email', isOn);
  }

  updateMobileForType(type: NotificationTypeEnum, isOn: boolean) {
    return this.update(type, 'mobile', isOn);
  }

  /** One change after the other, so that none undoes another; each failure takes back only its own. */
  private update(type: NotificationTypeEnum, medium: NotificationMediumType, isOn: boolean): Promise<void> {
    if (!this.stored) return Promise.resolve();
    // Starts from the shown value, wishes included. From BOTH, mail off gives MOBILE, and phone
    // off right after gives NONE even if the first request is still open.
    const value = preferenceOf({ ...media(this.getValueForType(type)), [medium]: isOn });
    this.wishes.set(type, value);
    this.publish(this.stored);
    const sent = this.last.then(() => this.send(type, value));
    this.last = sent;
    return sent;
  }

  private async send(type: NotificationTypeEnum, value: PreferenceValueEnum) {
    try {
      const body = UpdateNotificationPreferencesRequest.build({ [type]: value });
      const { data } = await (await this.apis.legacyUserApi).notificationPreferencesUpdatePost({ body });
      const stored = preferencesFrom(data?.preferences);
      // The answer holds the whole list, so it replaces what was stored and is remembered for
      // loads that are still open.
      this.recent.add('all', () => stored);
      this.stored = stored;
    } catch (error) {
      this.logger.severe('A choice of notices could not be changed', error);
    }
    // A later tap may have put another wish in its place, and that one has to stay until its own
    // request ends.
    if (this.wishes.get(type) === value) this.wishes.delete(type);
    // Runs after a failure too: with the wish gone, the stored value shows again.
    this.publish(this.stored!);
  }

  private publish(stored: Preferences) {
    this.stored = stored;
    // Wishes come last so that they win over stored values for the same type. The new Map leaves
    // the stored one untouched.
    this.state = { kind: 'data', value: new Map([...stored, ...this.wishes]), isLoading: false };
  }
}

export const notificationPreferencesNotifierProvider = notifierProvider(
  // Another user has other back ends, and has made other choices.
  (ref) => new NotificationPreferencesNotifier(ref.watch(authenticatedApisProvider)),
  { keepAlive: true },
);

/** Which media are on for a kind of notice; nothing until it is known. */
export const preferenceForTypeProvider = family((ref, type: NotificationTypeEnum) => {
  const value = ref.watch(notificationPreferencesNotifierProvider, (state) => dataOf(state)?.get(type));
  // NONE is a text and not empty, so it yields both media off; undefined is left for choices not
  // yet known.
  return value && media(value);
});
