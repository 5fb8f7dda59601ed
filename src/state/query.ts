import type { GenericErrorReason } from './paginated';

/** A one-shot request. While it runs, a screen may already show what it will most likely answer. */
export type Query<T, E = GenericErrorReason> =
  | { readonly kind: 'loading'; readonly loadingState: QueryLoadingState<T> }
  | { readonly kind: 'success'; readonly data: T }
  | { readonly kind: 'error'; readonly error: E };

export type QueryLoadingState<T> =
  { readonly kind: 'notLoaded' } | { readonly kind: 'fetching'; readonly optimisticData?: T };

export const Query = {
  notLoaded: { kind: 'loading', loadingState: { kind: 'notLoaded' } },
  fetching: <T>(optimisticData?: T) =>
    ({ kind: 'loading', loadingState: { kind: 'fetching', optimisticData } }) as const,
  success: <T>(data: T) => ({ kind: 'success', data }) as const,
  error: <E>(error: E) => ({ kind: 'error', error }) as const,
} as const;
