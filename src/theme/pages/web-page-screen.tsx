import { useTexts } from '#l10n/s';
import { openOutside } from '#platform/outside';
import { VantorelAppBar } from './app-bar';
import { VantorelAppBarButton } from './app-bar-button';
import { PageFrame } from './page-frame';
import { WebviewWrapper, webAddress } from './webview-wrapper';

/** A page of the web with the app's own header, and a way out for sites that refuse to be framed. */
export function WebPageScreen({ url, title }: { url: string; title: string }) {
  const s = useTexts();
  const address = webAddress(url);
  return (
    <PageFrame
      bar={
        <VantorelAppBar
          title={title}
          action={
            address && (
              <VantorelAppBarButton
                icon="arrowForward"
                aria-label={s.openOutside}
                onTap={() => openOutside(address.href)}
              />
            )
          }
        />
      }
    >
      <WebviewWrapper url={url} title={title} />
    </PageFrame>
  );
}
