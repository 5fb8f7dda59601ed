/*
 * Takes PdfPage in a browser through a failed fetch, a retry, the drawn document and a second
 * visit. A mock answers for addresses that end in .pdf, and its count of calls shows whether a
 * visit needed the network.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { loadTexts } from '#l10n/s';
import type { Layer } from '#navigation/navigator';
import { LayerContext } from '#navigation/react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { PdfPage } from './pdf-page';
import '../theme';

const text = 'BT /F1 24 Tf 20 100 Td (How do I bid?) Tj ET';
/**
 * One page of 200 by 150 with a single line of text; the ratio is checked below. The stream's
 * length is taken from the text, so the text can be changed freely.
 */
const document = `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count 1>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 200 150]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>endobj
4 0 obj<</Length ${text.length}>>stream
${text}
endstream endobj
5 0 obj<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>endobj
trailer<</Root 1 0 R>>`;

// The reader of documents is a large package.
const patient = { timeout: 40_000 };

// Cache storage outlasts a test, and a document left in it could spare the next run the fetch that
// has to fail.
afterEach(async () => {
  vi.restoreAllMocks();
  await caches.delete('CacheType.others');
});

test('a document that could not be fetched is fetched again on request, then shown and kept', async () => {
  await loadTexts(['en']);
  // The first call rejects. Later ones each build a new Response, because a body can be read only
  // once.
  const answer = vi
    .fn(async () => new Response(document, { headers: { 'content-type': 'application/pdf' } }))
    .mockRejectedValueOnce(new TypeError('offline'));
  // The reader's own worker comes from the app.
  const { fetch } = globalThis;
  vi.spyOn(globalThis, 'fetch').mockImplementation((address, options) =>
    String(address).endsWith('.pdf') ? answer() : fetch(address, options),
  );
  // Each visit has a new container, so the second can't draw on state held by the first.
  const show = () =>
    render(
      <ContainerScope container={new Container()}>
        <LayerContext value={{ id: 1 } as Layer}>
          <PdfPage type="faq" />
        </LayerContext>
      </ContainerScope>,
    );
  const first = await show();
  await userEvent.click(page.getByText('Try again'));
  await expect.element(page.getByText('How do I bid?'), patient).toBeInTheDocument();
  const canvas = first.container.querySelector('canvas')!;
  // Finding the text in the page doesn't prove that the canvas was painted. Of each four bytes the
  // last is alpha and is skipped; one colour byte below 100 counts as ink.
  const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height);
  expect(data.some((value, index) => index % 4 !== 3 && value < 100)).toBe(true);
  expect(canvas.clientWidth / canvas.clientHeight).toBeCloseTo(200 / 150, 1);
  expect(answer).toHaveBeenCalledTimes(2);
  await first.unmount();
  await show();
  await expect.element(page.getByText('How do I bid?')).toBeInTheDocument();
  // Still two, the failed fetch and the good one: the second visit added none.
  expect(answer).toHaveBeenCalledTimes(2);
}, 60_000);
