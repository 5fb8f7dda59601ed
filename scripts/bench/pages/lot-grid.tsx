/*
 * Scrolls the real lot grid in the browser and compares its frames with those of a bare list. The
 * grid runs with its usual providers, but the configuration is fixed and every photo comes from
 * one file drawn in memory, so no network is involved. After each of three flings the bare list is
 * scrolled at the same speed over the same distance. The result is the difference between the
 * median longest gaps, together with the highest number of tiles seen at once.
 */
import { createRoot } from 'react-dom/client';
import {
  DozLotCard,
  DozLotCardSaleStatusEnum,
  DozLotCardSaleTypeEnum,
  DozLotCardTransportSizeEnum,
} from '../../../src/backend/api/lot';
import { Configuration, configurationSlot } from '../../../src/configuration/configuration';
import { loadTexts } from '../../../src/l10n/s';
import { StaggeredViewLot } from '../../../src/lots/lists/staggered-view-lot';
import { navigatorProvider } from '../../../src/navigation/react';
import { cacheManagerProvider } from '../../../src/services/pictures';
import { Container, override } from '../../../src/state/provider';
import { ContainerScope } from '../../../src/state/react';
import { LayerStack } from '../../../src/theme/layers/layer-stack';
import '../../../src/theme/theme';
import { scrollBareList } from '../../bare-list';
import { median } from '../../race';

const seconds = Math.floor(Date.now() / 1000);
const shapes = [
  [800, 600],
  [600, 800],
  [700, 700],
  [400, 1000],
] as const;

/** Every third lot is timed and counts down. */
const lots = Array.from({ length: 2000 }, (_, index) => {
  // Stepping by 7 through four shapes mixes the order: lots 0, 1, 2 and 3 take shapes 0, 3, 2 and
  // 1, then it repeats.
  const [w, h] = shapes[(index * 7) % shapes.length]!;
  return DozLotCard.build({
    auctioneerId: 1,
    id: index + 1,
    num_: index + 1,
    saleId: 1,
    slug: 'lot',
    description: 'Baluster vase in enamelled porcelain, late 19th century',
    saleStatus: DozLotCardSaleStatusEnum.CREATED,
    saleType: index % 3 ? DozLotCardSaleTypeEnum.LIVE : DozLotCardSaleTypeEnum.ONLINE,
    transportSize: DozLotCardTransportSizeEnum.S,
    date: seconds + 3600,
    bidEndDate: seconds + 600 + index,
    lowEstim: 100 + index * 10,
    saleFees: index % 10,
    photo: { path: `${index}.jpg`, w, h },
  });
});

/** In px: what a phone with fine pixels asks for in the place of a tile. */
const edge = 480;

/**
 * Draws 480 lines of changing hue and encodes them as a JPEG, so that the browser has a real
 * picture to decode for the tiles.
 */
async function photo(): Promise<Blob> {
  const canvas = new OffscreenCanvas(edge, edge);
  const brush = canvas.getContext('2d')!;
  for (let line = 0; line < edge; line++) {
    brush.fillStyle = `hsl(${line} 60% 50%)`;
    brush.fillRect(0, line, edge, 1);
  }
  return canvas.convertToBlob({ type: 'image/jpeg' });
}

/** In px, and in px a frame. */
const [distance, speed] = [15_000, 60];

const frame = () => new Promise<number>(requestAnimationFrame);

export default async function lotGrid() {
  await loadTexts();
  const file = await photo();
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    override(cacheManagerProvider, () => ({ getSingleFile: async () => file }) as never),
  ]);
  const page = document.createElement('div');
  page.style.cssText = 'position: fixed; inset: 0';
  document.body.append(page);
  createRoot(page).render(
    <ContainerScope container={container}>
      <LayerStack />
    </ContainerScope>,
  );
  void container
    .read(navigatorProvider)
    .push(<StaggeredViewLot lots={lots} onTap={() => {}} origin="search" showLabel />);
  // Gives React and the layers 60 frames to draw; the scroller looked up next must exist by then.
  for (let count = 0; count < 60; count++) await frame();

  const scroller = page.querySelector<HTMLElement>('[data-layer]')!;
  // The furthest `scrollTop` can go. The last fling starts one distance before it and so stays
  // within the list.
  const end = scroller.scrollHeight - scroller.clientHeight;
  const gaps: number[] = [];
  const bareGaps: number[] = [];
  let mostTiles = 0;
  // A thumb flings from the first lots on, from the middle, and to the last.
  for (const from of [0, end / 2, end - distance]) {
    scroller.scrollTop = from;
    // The jump to the start draws many new tiles. These 30 frames let that pass, and `last` is
    // taken after them, so the jump isn't counted as a gap.
    for (let count = 0; count < 30; count++) await frame();
    let longest = 0;
    let last = await frame();
    for (let passed = 0; passed < distance; passed += speed) {
      scroller.scrollTop = from + passed;
      const next = await frame();
      // Only the longest gap of a fling is kept: frames at 0, 17, 51 and 68 give 34.
      longest = Math.max(longest, next - last);
      last = next;
      mostTiles = Math.max(mostTiles, page.querySelectorAll('li').length);
    }
    gaps.push(longest);
    bareGaps.push(await scrollBareList({ speed, distance }));
  }
  // Medians over the three flings, so one stray hitch doesn't decide. Longest gaps of 30, 40 and
  // 90 beside bare ones of 20, 22 and 25 add 40 - 22 = 18 ms.
  return { added: median(gaps) - median(bareGaps), mostTiles };
}
