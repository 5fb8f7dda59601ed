/** What the device says of the app. Other windows and frames taking the focus is none of these. */
export type AppLifeCycleState = 'resumed' | 'hidden' | 'paused' | 'detached';

export function onLifeCycleChange(listener: (state: AppLifeCycleState) => void): () => void {
  const { document } = globalThis;
  if (!document) return () => {};
  const changed = () => {
    if (document.visibilityState === 'visible') listener('resumed');
    else {
      listener('hidden');
      listener('paused');
    }
  };
  const left = () => listener('detached');
  document.addEventListener('visibilitychange', changed);
  globalThis.addEventListener('pagehide', left);
  return () => {
    document.removeEventListener('visibilitychange', changed);
    globalThis.removeEventListener('pagehide', left);
  };
}

function isOpenedBy(way: NavigationTimingType): boolean {
  const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return start?.type === way;
}

/** The page had been there before: the user, the app or the phone has loaded it anew. */
export const isReloaded = () => isOpenedBy('reload');

/** The user has come back to the page, or to a tab that the phone had closed. */
export const isBack = () => isOpenedBy('back_forward');

/** Tells of each time the app is left, and of each return after that. */
export function onPauseAndResume(actions: { pause(): void; resume(): void }): () => void {
  let isPaused = false;
  return onLifeCycleChange((state) => {
    if (state === 'paused' && !isPaused) {
      isPaused = true;
      actions.pause();
    } else if (state === 'resumed' && isPaused) {
      isPaused = false;
      actions.resume();
    }
  });
}
