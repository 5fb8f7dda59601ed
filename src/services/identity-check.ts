import { onDemand } from '#platform/on-demand';

export interface IdentityCheck {
  /** Opens the check for one user, for a while. */
  accessToken: string;
  renewToken: () => Promise<string>;
  language: string;
  /** The user has handed in papers. */
  onSubmitted: () => void;
  /** The check itself has nothing more to show. */
  onClosed: () => void;
}

/** Shows the check in an element; what it returns takes it off again. */
export type LaunchIdentityCheck = (element: HTMLElement, check: IdentityCheck) => () => void;

export const launchIdentityCheck = onDemand(async (): Promise<LaunchIdentityCheck> => {
  const standIn = import.meta.env.VITE_IDENTITY_STAND_IN;
  if (standIn) return (await import('./identity-check-stand-in')).launchFrom(standIn);
  return (await import('./identity-check-client')).launch;
});
