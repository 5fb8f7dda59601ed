/*
 * Tests the carousel together with the full-screen gallery it opens, in a real browser. The shared
 * open function builds a container whose picture cache returns a drawing, pushes the carousel as a
 * page and hands back its controller and navigator. The tests then tap and type as a user would
 * and compare the page state with what is on the screen.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { DozPhoto } from '#backend/api/photo';
import { Configuration, configurationSlot } from '#configuration/configuration';
import type { Censorship } from '#domain/censorship';
import { LotContext } from '#domain/lot-context';
import { navigatorProvider } from '#navigation/react';
import { addressOf } from '#services/picture-addresses';
import { cacheManagerProvider, imageUrlProvider } from '#services/pictures';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { LayerStack } from '#theme/layers/layer-stack';
import { PageController } from '#theme/scrolling/page-controller';
import '#theme/theme';
import { PhotoCaroussel } from './photo-caroussel';

/**
 * Four to three, which gives the height expected of the full-screen photo below.
 */
const svg =
  '<svg xmlns="http://www.w3.org/2000/svg" width="80" height="60"><rect width="80" height="60"/></svg>';
const picture = new Blob([svg], { type: 'image/svg+xml' });

/**
 * The number and the description make up the label the tests look for, "Lot 12 - Chair". The
 * photos carry no width or height, so the gallery has to measure them.
 */
const lot = (censorship: Censorship, paths = ['1.jpg', '2.jpg', '3.jpg']) =>
  new LotContext({
    id: 7,
    num: '12',
    description: 'Chair',
    photos: paths.map((path) => DozPhoto.build({ path })),
    censorship,
    attributes: [],
  } as never);

async function open(censorship: Censorship) {
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    override(cacheManagerProvider, () => ({ getSingleFile: async () => picture }) as never),
  ]);
  // Loads the tile's size of the second photo beforehand, as if a list had shown it, so that the
  // carousel finds it at hand as a preview.
  const tilePhoto = container.read(imageUrlProvider({ source: 'lot', type: 'phare', path: '2.jpg' }));
  await addressOf(container.read(cacheManagerProvider('lot')), tilePhoto);
  // Pages count from 0, so 1 is the photo labelled (2/3).
  const controller = new PageController(1);
  const navigator = container.read(navigatorProvider);
  // Pushed before the render, so the layer stack starts with the carousel in it. The gallery needs
  // this navigator to open over it.
  void navigator.push(
    <PhotoCaroussel lot={lot(censorship)} cacheType="lot" height={300} controller={controller} />,
  );
  await render(
    <ContainerScope container={container}>
      <LayerStack />
    </ContainerScope>,
  );
  return { controller, navigator };
}

test('the photos open full-screen where the carousel was, and it follows', async () => {
  const { controller, navigator } = await open('none');
  await page.getByRole('button', { name: 'Lot 12 - Chair (2/3)' }).click();
  await expect.element(page.getByRole('dialog', { name: 'Lot 12 - Chair' })).toBeVisible();
  // The img of the slide in view; its neighbours are marked aria-hidden and a spent placeholder is
  // hidden.
  const seen = () => document.querySelector('.pswp__item[aria-hidden="false"] .pswp__img:not([hidden])');
  await expect.poll(seen).not.toBeNull();
  // PhotoSwipe's own root gives up its dialog role, which leaves the named overlay.
  expect(page.getByRole('dialog').elements()).toHaveLength(1);
  // As wide as the screen, though the house did not tell the photo's size.
  await expect.poll(() => seen()!.getBoundingClientRect().width).toBeCloseTo(window.innerWidth, 0);
  // 60 / 80 is 0.75: a screen 400 wide shows the photo 300 high.
  await expect.poll(() => seen()!.getBoundingClientRect().height).toBe(Math.round(window.innerWidth * 0.75));
  await userEvent.keyboard('{ArrowRight}');
  // The key turned the gallery, and the carousel beneath went along from 1 to 2.
  await expect.poll(() => controller.state).toBe(2);
  // PhotoSwipe has its own Escape key switched off, so the gallery must go by way of its layer.
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => document.querySelector('.pswp')).toBeNull();
  // One layer is left, the carousel's page, and it stays at the photo last seen.
  expect([navigator.live.length, controller.state]).toEqual([1, 2]);
});

test('the photo of the tile stays beneath the sharp one, which fades in over it', async () => {
  await open('none');
  const photo = page.getByRole('button', { name: 'Lot 12 - Chair (2/3)' });
  await expect.element(photo).toBeVisible();
  // The preview comes first in the markup, so the sharp photo is painted over it.
  const [small, sharp] = photo.element().querySelectorAll('img');
  await expect.poll(() => getComputedStyle(sharp!).opacity).toBe('1');
  // Equal heights, or the edge of the preview would show around the sharp photo.
  expect(small!.clientHeight).toBe(sharp!.clientHeight);
});

test('a photo that is still to come is not called missing after one that was', async () => {
  // The lost photo fails at once, and the other's promise never settles, so it is still pending
  // when the notice is checked.
  const getSingleFile = (url: string) =>
    url.includes('lost') ? Promise.reject(new TypeError('Failed to fetch')) : new Promise(() => {});
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    override(cacheManagerProvider, () => ({ getSingleFile }) as never),
  ]);
  const show = (path: string) => (
    <ContainerScope container={container}>
      <PhotoCaroussel lot={lot('none', [path])} cacheType="lot" height={300} />
    </ContainerScope>
  );
  const { rerender } = await render(show('lost.jpg'));
  const notice = page.getByText('No photo available');
  await expect.element(notice).toBeVisible();
  await rerender(show('late.jpg'));
  // Checked without polling: the notice has to be gone with the very render that brings the new
  // path.
  expect(notice.elements()).toEqual([]);
});

test('a withdrawn lot stays veiled', async () => {
  await open('withdrawn');
  await expect.element(page.getByText('Withdrawn').first()).toBeInTheDocument();
  // A withdrawn photo gets no tap handler, so there is no button that could open it full-screen.
  expect(document.querySelector('[data-layer] button')).toBeNull();
});
