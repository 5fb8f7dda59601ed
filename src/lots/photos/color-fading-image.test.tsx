/*
 * Checks in a real browser how ColorFadingImage loads, fades, fails and recovers. Fetch is
 * replaced in each test, and the outcome is read from the img itself: its computed opacity tells
 * whether the picture shows, its src what kind of address it was given. Polling is used where a
 * fade or a request has to finish, a plain expect where the state must hold at once.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { ColorFadingImage } from './color-fading-image';
import '#theme/theme';

const dot =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
/**
 * Built anew for each call, because the body of a Response can be read just once.
 */
const picture = () =>
  new Response(
    Uint8Array.from(atob(dot), (letter) => letter.charCodeAt(0)),
    { headers: { 'content-type': 'image/png' } },
  );

// Both the fetch mock and the stored pictures outlive a test, and a stored picture would spare the
// next one its request.
afterEach(async () => {
  vi.restoreAllMocks();
  await caches.delete('CacheType.categs');
});

test('a picture is fetched when it comes near, fades in, and stays a box when there is none', async () => {
  const fetched = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async (url) =>
      String(url).endsWith('none') ? new Response('', { status: 404 }) : picture(),
    );
  const { container } = await render(
    <ContainerScope container={new Container()}>
      {['/test/seen', '/test/none', '/test/far'].map((url) => (
        <div key={url} style={{ height: 300, marginTop: url.endsWith('far') ? 3000 : 0 }}>
          <ColorFadingImage url={url} cacheType="categs" />
        </div>
      ))}
    </ContainerScope>,
  );
  // In the order of the urls above; the far one has a margin of 3000 pixels over it.
  const [seen, none, far] = container.querySelectorAll('img');
  await expect.poll(() => getComputedStyle(seen!).opacity).toBe('1');
  expect(seen!.src).toMatch(/^blob:/);
  expect(far!.src).toBe('');
  // One request for the picture seen and one for the missing one: the 404 was not asked for again,
  // and the far picture has not been asked for yet.
  expect(fetched).toHaveBeenCalledTimes(2);
  far!.scrollIntoView();
  await expect.poll(() => getComputedStyle(far!).opacity).toBe('1');
  expect(getComputedStyle(none!).opacity).toBe('0');
});

test('a picture at hand is there at once, and none fades out', async () => {
  const lost = new TypeError('Failed to fetch');
  // The first request brings the picture and all later ones fail, so what shows after the first
  // render can't come from a new request.
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(lost).mockResolvedValueOnce(picture());
  const container = new Container();
  const show = (key: string, url: string) => (
    <ContainerScope container={container}>
      <ColorFadingImage key={key} url={url} cacheType="categs" />
    </ContainerScope>
  );
  const { container: page, rerender } = await render(show('first', '/test/known'));
  const opacity = () => getComputedStyle(page.querySelector('img')!).opacity;
  await expect.poll(opacity).toBe('1');
  // Another key mounts a new img. Its opacity is read without polling, since a fade would still be
  // near 0 here.
  await rerender(show('second', '/test/known'));
  expect(opacity()).toBe('1');
  // The same key keeps the img and changes its url. The old picture has to go at once, not fade
  // out under the new address.
  await rerender(show('second', '/test/unknown'));
  expect(opacity()).toBe('0');
});

test('a picture comes after a lost request', async () => {
  const lost = new TypeError('Failed to fetch');
  // One failure, then pictures. The test sends no window event, so the second request has to come
  // without one.
  vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(lost).mockResolvedValue(picture());
  const { container } = await render(
    <ContainerScope container={new Container()}>
      <ColorFadingImage url="/test/lost" cacheType="categs" />
    </ContainerScope>,
  );
  await expect.poll(() => getComputedStyle(container.querySelector('img')!).opacity).toBe('1');
});

// Runs once for each event. The url holds the event's name, so the two runs don't share a picture.
test.for(['online', 'pageshow'])('a picture that failed to come is fetched again on %s', async (event) => {
  const fetched = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
  const settled = vi.fn();
  const { container } = await render(
    <ContainerScope container={new Container()}>
      <ColorFadingImage url={`/test/${event}`} cacheType="categs" onSettled={settled} />
    </ContainerScope>,
  );
  const image = container.querySelector('img')!;
  // Waits until the failure is reported, exactly once. The component loads again only if its img
  // has a src and is not marked as loaded, so an earlier event would do nothing.
  await expect.poll(() => settled.mock.calls).toEqual([[false]]);
  fetched.mockImplementation(async () => picture());
  window.dispatchEvent(new Event(event));
  await expect.poll(() => getComputedStyle(image).opacity).toBe('1');
});

test('a drawing, which can hold a script, gets no address of the app’s own', async () => {
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>';
  const isDrawn = { headers: { 'content-type': 'image/svg+xml' } };
  // First a page of text in place of the picture, then the drawing for each later request.
  vi.spyOn(globalThis, 'fetch')
    .mockResolvedValueOnce(new Response('<p>Busy</p>', { headers: { 'content-type': 'text/html' } }))
    .mockImplementation(async () => new Response(drawing, isDrawn));
  const settled = vi.fn();
  const { container } = await render(
    <ContainerScope container={new Container()}>
      <ColorFadingImage url="/test/drawing" cacheType="categs" onSettled={settled} />
    </ContainerScope>,
  );
  const image = container.querySelector('img')!;
  await expect.poll(() => settled.mock.calls).toEqual([[false]]);
  // The text became a data address, which the img could not show; that is what reported false.
  expect(image.src).toMatch(/^data:text/);
  window.dispatchEvent(new Event('online'));
  await expect.poll(() => getComputedStyle(image).opacity).toBe('1');
  // A blob address would belong to the app's origin, whereas a data address has an opaque one. So
  // the drawing shows, but under data:image.
  expect(image.src).toMatch(/^data:image/);
});

test('pictures that are gone leave nothing in memory', async () => {
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => picture());
  const { container, rerender } = await render(<i />);
  // Each round has its own url and key, so the img before it is unmounted. The counts of both runs
  // are comparable because one picture stays mounted at the end of each.
  const show = async (times: number) => {
    for (let time = 0; time < times; time++) {
      const url = `/test/${times}-${time}`;
      await rerender(
        <ContainerScope container={new Container()}>
          <ColorFadingImage key={url} url={url} cacheType="categs" />
        </ContainerScope>,
      );
      // Waits for the address, so that pictures are replaced after they were given one and not
      // before they began to load.
      await expect.poll(() => container.querySelector('img')?.src, { interval: 5 }).toMatch(/^blob:/);
    }
    // Nodes that are merely waiting to be collected would otherwise count as kept.
    await cdp().send('HeapProfiler.collectGarbage');
    return (await cdp().send('Memory.getDOMCounters')).nodes;
  };
  // The first five pictures take up what is allocated once. If each of the next 30 left even one
  // node behind, the difference would be about 30 and break the limit of 20.
  const before = await show(5);
  expect((await show(30)) - before).toBeLessThan(20);
});
