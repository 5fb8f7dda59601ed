import { Component, type ReactNode } from 'react';
import { S } from '#l10n/s';
import { ErrorMonitoringService } from '#services/monitoring';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { MessagePage } from './message-page';
import { PageNotLoaded } from './pages';
import { WayBack } from './way-back';

interface Props {
  children: ReactNode;
}

/** Shows an error in place of a page that can't be drawn, and reports it. */
export class PageBoundary extends Component<Props, { failure?: { error: unknown } }> {
  override state: { failure?: { error: unknown } } = {};

  static getDerivedStateFromError(error: unknown) {
    return { failure: { error } };
  }

  override componentDidCatch(error: unknown) {
    void new ErrorMonitoringService().captureException(error);
  }

  override render() {
    const { failure } = this.state;
    if (!failure) return this.props.children;
    const retry = () => {
      if (failure.error instanceof PageNotLoaded) void reload();
      else this.setState({ failure: undefined });
    };
    return <FailedPage retry={retry} />;
  }
}

/** Without a network the browser would put an error of its own in place of the whole app. */
async function reload() {
  try {
    await fetch('/', { method: 'HEAD', cache: 'no-store' });
    window.location.reload();
  } catch {
    NotificationSnackBar.showAsToast((s) => s.queryErrorNetwork, 'error');
  }
}

function FailedPage({ retry }: { retry: () => void }) {
  const s = S.of();
  return (
    <>
      <WayBack />
      <MessagePage text={s.genericError} action={s.retry} onAction={retry} />
    </>
  );
}
