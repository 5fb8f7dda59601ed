/*
 * Shows the unknown-path page with a way back above it.
 */
import { UnknownPathPage } from './unknown-path-page';
import { WayBack } from './way-back';

export function ComingPage() {
  return (
    <>
      <WayBack />
      <UnknownPathPage />
    </>
  );
}
