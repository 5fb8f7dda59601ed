/*
 * Renders SafeHtml in a browser while a stubbed fetch answers with an SVG, and checks that the
 * picture ends up with a data: address in place of its own.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { SafeHtml } from './safe-html';

test('a picture in a text gets no address that could run as the app', async () => {
  const drawing = new Response('<svg xmlns="http://www.w3.org/2000/svg"/>', {
    headers: { 'content-type': 'image/svg+xml' },
  });
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(drawing);
  const { container } = await render(
    <ContainerScope container={new Container()}>
      <SafeHtml text={`<p>Plan<img src="${window.origin}/test/plan.svg"></p>`} />
    </ContainerScope>,
  );
  // Polled, as the text is read and its picture filled in only after the first render.
  await expect.poll(() => container.querySelector('img')?.src).toMatch(/^data:image/);
  await caches.delete('CacheType.sale');
});
