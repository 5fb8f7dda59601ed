import { useEffect } from 'react';
import { firstOpenAppDateProvider, inAppReviewDateStateNotifier } from '#services/in-app-review';
import { useContainer, useWatch } from '#state/react';

/** Remembers when the app was first opened: reviews are asked for only some days later. */
export function useOpenAppDate() {
  const container = useContainer();
  const date = useWatch(firstOpenAppDateProvider);
  const isFirst = date.kind === 'data' && date.value === undefined;
  useEffect(() => {
    if (isFirst) void container.read(inAppReviewDateStateNotifier).saveFirstOpenAppDate();
  }, [container, isFirst]);
}
