/*
 * Catches errors thrown while the pages below are drawn, reports them and shows a message with a
 * way to retry instead. The `failure` in the state decides which of the two is drawn.
 */
import { Component, type ReactNode } from 'react';
import { useTexts } from '#l10n/s';
import { CodeNotLoaded, fetchAgain } from '#platform/on-demand';
import { ErrorMonitoringService } from '#services/monitoring';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { MessagePage } from './message-page';
import { WayBack } from './way-back';

interface Props {
  children: ReactNode;
}

/** Shows an error in place of a page that can't be drawn, and reports it. */
export class PageBoundary extends Component<Props, { failure?: { error: unknown } }> {
  /**
   * The error is wrapped in an object so that even a thrown `undefined` counts as a failure.
   */
  override state: { failure?: { error: unknown } } = {};

  static getDerivedStateFromError(error: unknown) {
    return { failure: { error } };
  }

  /**
   * Reporting is a side effect, which React allows here but not in `getDerivedStateFromError`.
   */
  override componentDidCatch(error: unknown) {
    void new ErrorMonitoringService().captureException(error);
  }

  override render() {
    const { failure } = this.state;
    if (!failure) return this.props.children;
    // Code that didn't load is fetched again first; if that fails, the message stays and a toast
    // tells why. Any other error just has the children drawn anew, and a second throw ends up here
    // again.
    const retry = async () => {
      const { error } = failure;
      if (error instanceof CodeNotLoaded && !(await fetchAgain(error))) {
        NotificationSnackBar.showAsToast((s) => s.queryErrorNetwork, 'error');
      } else this.setState({ failure: undefined });
    };
    return <FailedPage retry={() => void retry()} />;
  }
}

function FailedPage({ retry }: { retry: () => void }) {
  const s = useTexts();
  return (
    <>
      <WayBack />
      <MessagePage text={s.genericError} action={s.retry} onAction={retry} />
    </>
  );
}
