import type { PDFDocumentProxy } from 'pdfjs-dist';
import type { S } from '#l10n/s';
import { Logger } from '#platform/log';
import { onDemand } from '#platform/on-demand';
import { asyncFamily } from '#state/async';
import { cacheManagerProvider } from './pictures';

const logger = new Logger('documents');
const documentReader = onDemand(async () => {
  const reader = await import('./document-reader');
  await reader.fetchWorker().catch(reader.fetchWorker);
  return reader;
});

export type PdfType = 'cgu' | 'privacy' | 'faq';

export const PdfTypeX = {
  typeToString: (type: PdfType, s: S) => ({ cgu: s.cgu, privacy: s.privacyPolicy, faq: s.faq })[type],
  urlFromType: (type: PdfType, s: S) =>
    ({ cgu: s.cguLink, privacy: s.privacyPolicyLink, faq: s.faqLink })[type],
};

/** A document's bytes, once loaded there for as long as the app runs. */
export const remotePdfFutureProvider = asyncFamily(
  async (ref, address: string) => {
    try {
      const file = await ref.read(cacheManagerProvider('others')).getSingleFile(address);
      return new Uint8Array(await file.arrayBuffer());
    } catch (error) {
      logger.severe('A document could not be loaded', error);
      throw error;
    }
  },
  { keepAlive: true },
);

/** The opened document, for as long as a page shows it. */
export const remotePdfControllerFutureProvider = asyncFamily(
  async (ref, address: string): Promise<PDFDocumentProxy> => {
    const bytes = ref.watch(remotePdfFutureProvider.future(address));
    const { openDocument } = await documentReader();
    // The reader takes over the bytes that it is given.
    const opening = openDocument((await bytes).slice());
    ref.onDispose(() => void opening.destroy());
    try {
      return await opening.promise;
    } catch (error) {
      await ref.read(cacheManagerProvider('others')).drop(address);
      throw error;
    }
  },
);
