import { useEffect, useEffectEvent, useLayoutEffect, useRef, useSyncExternalStore } from 'react';
import { type S, useTexts } from '#l10n/s';
import { Logger } from '#platform/log';
import { longestTimer } from '#platform/timer';
import { BaseNotifier } from '#state/notifier';
import type { VantorelIconsType } from '../basics/icon';
import { useDragAway } from '../motion/drag-away';
import { type Attempt, currentAttempt, onUse } from './attempts';
import { NotificationLayout, type NotificationType } from './notification-layout';
import styles from './snack-bar.module.css';

/** Texts can be given by name, so that code without a screen can announce something. */
type Text = string | ((s: S) => string);

interface Options {
  bodyMessage?: Text;
  ctaLabel?: Text;
  /** In milliseconds. */
  duration?: number;
  leftIcon?: VantorelIconsType;
  /** Comes back when the one that took its place is gone. */
  isStanding?: boolean;
  /** Of something that binds, told wherever the user is by then: trying anything again doesn't take it off. */
  isOutcome?: boolean;
  /** The user closed it, or another one took its place. */
  onClose?: () => void;
  /** Its time was over. */
  onExpired?: () => void;
  onTap?: () => void;
}

interface Toast extends Options {
  id: number;
  message: Text;
  type: NotificationType;
  /** What has failed, for a message that goes when it is tried again. */
  attempt?: Attempt;
}

interface Bar {
  id: number;
  attempt: Attempt;
  retry: () => void;
}

const toasts = new BaseNotifier<readonly Toast[]>([]);
const bars = new BaseNotifier<Bar | undefined>(undefined);
/** How many elements keep messages away from the upper edge. */
const topHolders = new BaseNotifier(0);
let lastId = 0;

const read = (text: Text | undefined, s: S) => (typeof text === 'function' ? text(s) : text);

function useShown<T>(notifier: BaseNotifier<T>): T {
  return useSyncExternalStore(
    (changed) => notifier.addListener(changed),
    () => notifier.state,
  );
}

/** Not by the clock: what was said just before a phone fell asleep is still to be read after that. */
function useExpiry(duration: number, onExpired: () => void) {
  const expire = useEffectEvent(onExpired);
  useEffect(() => {
    if (duration > longestTimer) return;
    const timer = setTimeout(() => expire(), duration);
    return () => clearTimeout(timer);
  }, [duration]);
}

/** For what must stay readable at the top of the screen: meanwhile messages stand at the lower edge. */
export function useTopOfScreen(isNeeded: boolean) {
  useLayoutEffect(() => {
    if (!isNeeded) return;
    topHolders.state++;
    return () => {
      topHolders.state--;
    };
  }, [isNeeded]);
}

/** The card that tells the outcome of an action, above everything else; a new one replaces the last. */
export function NotificationSnackBar({ toast }: { toast: Toast }) {
  const s = useTexts();
  const card = useRef<HTMLDivElement>(null);
  const isBelow = useShown(topHolders) > 0;
  const close = () => closeToast(toast);
  const tap = () => {
    toast.onTap?.();
    takeOff(toast);
  };
  useExpiry(toast.duration ?? 6000, () => {
    takeOff(toast);
    toast.onExpired?.();
  });
  useDragAway(card, 'sideways', close);
  return (
    <div className={styles.toast} data-below={isBelow || undefined}>
      <div ref={card} className={styles.card} role="alert">
        <NotificationLayout
          type={toast.type}
          title={read(toast.message, s)!}
          body={read(toast.bodyMessage, s)}
          leftIcon={toast.leftIcon}
          ctaLabel={read(toast.ctaLabel, s)}
          onTap={tap}
          onClose={close}
        />
      </div>
    </div>
  );
}

/** False when it was gone already. */
function takeOff(toast: Toast): boolean {
  if (!toasts.state.includes(toast)) return false;
  toasts.state = toasts.state.filter((other) => other !== toast);
  return true;
}

function closeToast(toast: Toast) {
  if (takeOff(toast)) toast.onClose?.();
}

/** Returns what takes this toast off, and never one that has replaced it. */
NotificationSnackBar.showAsToast = (message: Text, type: NotificationType, options: Options = {}) => {
  for (const other of toasts.state) if (!other.isStanding) closeToast(other);
  const isTied = type === 'error' && !options.isStanding && !options.isOutcome;
  const attempt = isTied ? currentAttempt() : undefined;
  const toast = { ...options, id: ++lastId, message, type, attempt };
  toasts.state = [...toasts.state, toast];
  return () => closeToast(toast);
};

/** Says what went wrong and offers to try again; tells whether the user wants to. */
NotificationSnackBar.askToRetry = (message: Text) =>
  new Promise<boolean>((resolve) => {
    NotificationSnackBar.showAsToast(message, 'error', {
      ctaLabel: (s) => s.retry,
      onTap: () => resolve(true),
      onClose: () => resolve(false),
      onExpired: () => resolve(false),
    });
  });

NotificationSnackBar.clearToasts = () => toasts.state.forEach(closeToast);

function forgetFailures(control: Element) {
  for (const toast of toasts.state) if (toast.attempt?.(control)) closeToast(toast);
  if (bars.state?.attempt(control)) bars.state = undefined;
}

/** Where toasts appear; drawn once, over all layers. */
export function Toasts() {
  const toast = useShown(toasts).at(-1);
  const bar = useShown(bars);
  useEffect(() => onUse(forgetFailures), []);
  return (
    <>
      {toast && <NotificationSnackBar key={toast.id} toast={toast} />}
      {bar && <RetryBar key={bar.id} bar={bar} />}
    </>
  );
}

function RetryBar({ bar }: { bar: Bar }) {
  const s = useTexts();
  const remove = () => {
    if (bars.state === bar) bars.state = undefined;
  };
  useExpiry(10_000, remove);
  const tap = () => {
    remove();
    bar.retry();
  };
  return (
    <div className={styles.bar} role="alert">
      {s.queryErrorUnknown}
      <button type="button" onClick={tap}>
        {s.retry}
      </button>
    </div>
  );
}

/** Announces a failure; with an action it offers to try again. */
export function showSnackBarError(message: Text, { ctaCallBack }: { ctaCallBack?: () => void } = {}) {
  const retry = ctaCallBack && { ctaLabel: (s: S) => s.retry, onTap: ctaCallBack };
  return NotificationSnackBar.showAsToast(message, 'error', retry);
}

export function showSnackBarOnSuccess(title: Text, body: Text) {
  NotificationSnackBar.showAsToast(title, 'success', { bodyMessage: body });
}

const logger = new Logger('');

/** The same action, its failure announced instead of thrown. */
export function showSnackBarOnErrorCallback(
  action: () => Promise<unknown>,
  options: { ctaCallBack?: () => void } = {},
): () => Promise<void> {
  return async () => {
    try {
      await action();
    } catch (error) {
      logger.severe(String(error), error);
      showSnackBarError((s) => s.queryErrorUnknown, options);
    }
  };
}

/** The same action, announced as done when it gives true, and as failed when it throws. */
export function showSnackBarOnSuccessOrErrorCallback(
  action: () => Promise<boolean>,
  successTitle: Text,
  successBody: Text,
  onErrorTap?: () => void,
): () => Promise<void> {
  return async () => {
    try {
      if (await action()) showSnackBarOnSuccess(successTitle, successBody);
    } catch (error) {
      logger.severe(String(error), error);
      NotificationSnackBar.showAsToast((s) => s.queryErrorUnknown, 'error', { onTap: onErrorTap });
    }
  };
}

/** A bar at the bottom that offers to load again. */
export function showErrorSnackBarIfNeeded(retry: () => void) {
  bars.state = { id: ++lastId, attempt: currentAttempt(), retry };
}
