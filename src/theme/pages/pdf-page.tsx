/*
 * Shows the document that belongs to a type, at an address that is looked up with the current
 * texts. The watched controller provider decides between a loader, the document and an error with
 * two ways on: load it again or open it outside the app. Pulling and the retry button share one
 * load function, whose outcome reaches the page through that provider and not through its return
 * value.
 */
import { useTexts } from '#l10n/s';
import { CodeNotLoaded, fetchAgain } from '#platform/on-demand';
import { openOutside } from '#platform/outside';
import {
  type PdfType,
  PdfTypeX,
  remotePdfControllerFutureProvider,
  remotePdfFutureProvider,
} from '#services/documents';
import { useContainer, useWatch } from '#state/react';
import { VantorelLabel } from '../basics/label';
import { VantorelLoader } from '../basics/loader';
import { colors } from '../colors';
import { VantorelButton } from '../controls/button';
import { PdfView } from '../pictures/pdf-view';
import { VantorelAppBar } from './app-bar';
import { EmptyRefresh } from './empty-refresh';
import { PageFrame } from './page-frame';
import styles from './pdf-page.module.css';

/** One of the house's documents: the terms of use, the privacy policy or the answers to frequent questions. */
export function PdfPage({ type }: { type: PdfType }) {
  const s = useTexts();
  const container = useContainer();
  const address = PdfTypeX.urlFromType(type, s);
  const document = useWatch(remotePdfControllerFutureProvider(address));
  // The promise ends when the new attempt has ended, so a pull can wait for it. A failure is
  // swallowed here because the watched provider already brings it to the page.
  const load = async () => {
    // When the error is code that did not load, that code is fetched first. If this fails too,
    // nothing is invalidated and the error stays as it is.
    const isMissing = document.kind === 'error' && document.error instanceof CodeNotLoaded;
    if (isMissing && !(await fetchAgain(document.error))) return;
    // The file is invalidated but the controller is awaited, which works only while the second is
    // built on the first.
    container.invalidate(remotePdfFutureProvider.future(address));
    await container.read(remotePdfControllerFutureProvider.future(address)).catch(() => {});
  };
  // A retry may still carry the old error while it runs, so isLoading is asked as well as the
  // kind. It is checked first below, and the loader then replaces the error.
  const isLoading = document.kind === 'loading' || document.isLoading;
  return (
    <PageFrame bar={<VantorelAppBar title={PdfTypeX.typeToString(type, s).toUpperCase()} showBackButton />}>
      {isLoading ? (
        <div className={styles.loader} aria-busy>
          <VantorelLoader size="regular" color={colors.textPrimary} />
        </div>
      ) : document.kind === 'data' ? (
        <div className={styles.document}>
          <PdfView document={document.value} />
        </div>
      ) : (
        <EmptyRefresh insets="0 var(--edge-horizontal)" onRefresh={load}>
          <VantorelLabel text={s.pdfError} size="paragraph500" color={colors.grey200} textAlign="center" />
          <VantorelButton type="outlined" size="expanded" label={s.retry} onTap={load} />
          <VantorelButton
            type="outlined"
            size="expanded"
            label={s.openOutside}
            onTap={() => void openOutside(address)}
          />
        </EmptyRefresh>
      )}
    </PageFrame>
  );
}
