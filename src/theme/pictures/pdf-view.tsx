/*
 * Shows a pdf.js document as a column of pages, each a canvas with the page's plain text in an
 * element next to it. A page waits until whenNear reports its frame; from then on a ResizeObserver
 * calls draw, first on observing and again when the size changes. draw renders to a separate
 * canvas, reads the text through textOf, then puts both in place together. Cleanup stops the
 * observing and makes a draw still under way drop its result.
 */
import type { PDFDocumentProxy, PDFPageProxy } from 'pdfjs-dist';
import type { TextContent } from 'pdfjs-dist/types/src/display/api';
import { useEffect, useRef } from 'react';
import { whenNear } from '../scrolling/near';
import styles from './pdf-view.module.css';

/** The document's pages one below the other; each is drawn when it comes near. */
export function PdfView({ document }: { document: PDFDocumentProxy }) {
  const pages = Array.from({ length: document.numPages }, (_, index) => index + 1);
  return (
    <div className={styles.pages}>
      {pages.map((number) => (
        <PdfPageView key={number} document={document} number={number} />
      ))}
    </div>
  );
}

/** Safari can't iterate over a stream, as the page's own `getTextContent` does. */
async function textOf(page: PDFPageProxy): Promise<string> {
  const reader: ReadableStreamDefaultReader<TextContent> = page.streamTextContent().getReader();
  let text = '';
  for (;;) {
    const { done, value } = await reader.read();
    if (done) return text;
    for (const item of value.items) if ('str' in item) text += `${item.str}${item.hasEOL ? '\n' : ''}`;
  }
}

function PdfPageView({ document, number }: { document: PDFDocumentProxy; number: number }) {
  const frame = useRef<HTMLDivElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const text = useRef<HTMLDivElement>(null);

  useEffect(() => {
    let isCurrent = true;
    let drawn = 0;
    const draw = async () => {
      const page = await document.getPage(number);
      const width = frame.current?.clientWidth ?? 0;
      // Setting aspectRatio below can change the frame's height and wake the observer again; the
      // unchanged width ends that round here.
      if (!isCurrent || width === 0 || width === drawn) return;
      drawn = width;
      const natural = page.getViewport({ scale: 1 });
      // A frame 400 wide, a page 600 wide and a pixel ratio of 2 give 400 / 600 * 2 = 1.33, so a
      // sheet 800 pixels wide.
      const scale = (width / natural.width) * Math.min(window.devicePixelRatio, 3);
      const viewport = page.getViewport({ scale });
      // Drawn aside, so that turning the phone doesn't blank the page.
      const sheet = window.document.createElement('canvas');
      sheet.width = viewport.width;
      sheet.height = viewport.height;
      await page.render({ canvas: sheet, viewport }).promise;
      const words = await textOf(page);
      if (!isCurrent || !canvas.current || !text.current) return;
      // Setting its size clears a canvas, so the copy follows with no await between.
      canvas.current.width = sheet.width;
      canvas.current.height = sheet.height;
      canvas.current.getContext('2d')!.drawImage(sheet, 0, 0);
      frame.current!.style.aspectRatio = `${natural.width} / ${natural.height}`;
      text.current.textContent = words;
    };
    const size = new ResizeObserver(() => void draw().catch(() => {}));
    const stop = whenNear(frame.current!, () => size.observe(frame.current!));
    return () => {
      isCurrent = false;
      stop();
      size.disconnect();
    };
  }, [document, number]);

  return (
    <div ref={frame} className={styles.page}>
      <canvas ref={canvas} className={styles.canvas} aria-hidden />
      <div ref={text} className={styles.spoken} />
    </div>
  );
}
