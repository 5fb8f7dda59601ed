import { Component, type ReactNode } from 'react';
import { S } from '#l10n/s';
import { ErrorMonitoringService } from '#services/monitoring';
import { MessagePage } from './message-page';
import { PageNotLoaded } from './pages';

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
      if (failure.error instanceof PageNotLoaded) window.location.reload();
      else this.setState({ failure: undefined });
    };
    return <FailedPage retry={retry} />;
  }
}

function FailedPage({ retry }: { retry: () => void }) {
  const s = S.of();
  return <MessagePage text={s.genericError} action={s.retry} onAction={retry} />;
}
