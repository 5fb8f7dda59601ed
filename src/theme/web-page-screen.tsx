import { useNavigator } from '#navigation/react';
import { VantorelAppBar } from './app-bar';
import { VantorelAppBarButton } from './app-bar-button';
import { spoken } from './spoken';
import styles from './web-page-screen.module.css';
import { WebviewWrapper, webAddress } from './webview-wrapper';

/** A page of the web with the app's own header, and a way out for sites that refuse to be framed. */
export function WebPageScreen({ url, title }: { url: string; title: string }) {
  const navigator = useNavigator();
  const openOutside = () => window.open(webAddress(url), '_blank', 'noopener,noreferrer');
  return (
    <div className={styles.page}>
      <VantorelAppBar
        title={title}
        leading={
          <VantorelAppBarButton icon="backArrow" aria-label={spoken('back')} onTap={() => navigator.pop()} />
        }
        action={
          <VantorelAppBarButton icon="arrowForward" aria-label={spoken('openOutside')} onTap={openOutside} />
        }
      />
      <WebviewWrapper url={url} title={title} />
    </div>
  );
}
