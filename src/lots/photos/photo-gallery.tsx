/*
 * Opens PhotoSwipe inside an overlay of the app and leaves it the zooming and swiping, while
 * pictures, page state and closing stay with the app. The library is loaded on first use, then
 * gets the photos without addresses; its events are intercepted to fetch them through the picture
 * cache. Turning a photo updates the dots here and the carousel beneath. Closing goes through the
 * navigator, and the cleanup of the effect then destroys the gallery.
 */
import type PhotoSwipe from 'photoswipe';
import type { PhotoSwipeOptions } from 'photoswipe';
import { useEffect, useRef, useState } from 'react';
import type { DozPhoto } from '#backend/api/photo';
import { sProvider } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { Logger } from '#platform/log';
import { onDemand } from '#platform/on-demand';
import { addressAtHand, addressOf, noteFailed } from '#services/picture-addresses';
import { type CacheType, cacheManagerProvider, imageUrlProvider } from '#services/pictures';
import { useContainer } from '#state/react';
import { CloseButton } from '#theme/controls/close-button';
import { fetchAsking } from '#theme/layers/fetch-asking';
import { Overlay } from '#theme/layers/overlay';
import { VantorelPageIndicator } from '#theme/scrolling/carousel';
import { PageController } from '#theme/scrolling/page-controller';
import styles from './photo-gallery.module.css';

const logger = new Logger('photos');

/**
 * The styles are awaited along with the code, so that the gallery isn't built before they have
 * come.
 */
const loadGallery = onDemand(async () => {
  const [{ default: PhotoSwipe }] = await Promise.all([import('photoswipe'), import('photoswipe/style.css')]);
  return PhotoSwipe;
});

export interface Gallery {
  /** What a screen reader calls it. */
  label: string;
  photos: readonly DozPhoto[];
  /** Of the carousel below, which follows. */
  controller: PageController;
  cacheType: CacheType;
}

/**
 * Kept free above and below the photo, for the bar and the dots.
 */
const barHeight = 56;
/**
 * Both are multiples of the zoom at which the photo fits the screen, not of its natural size.
 */
const [doubleTapZoom, mostZoom] = [2.5, 4];

const options: PhotoSwipeOptions = {
  bgOpacity: 1,
  showHideAnimationType: 'none',
  loop: false,
  initialZoomLevel: 'fit',
  // A photo given as 5000 wide fits a screen of 400 at 0.08; a double tap then zooms to 0.2, and
  // pinching ends at 0.32.
  secondaryZoomLevel: ({ fit }) => fit * doubleTapZoom,
  maxZoomLevel: ({ fit }) => fit * mostZoom,
  padding: { top: barHeight, bottom: barHeight, left: 0, right: 0 },
  // Only the close button and the ways back close it.
  pinchToClose: false,
  closeOnVerticalDrag: false,
  clickToCloseNonZoomable: false,
  bgClickAction: false,
  imageClickAction: false,
  tapAction: false,
  doubleTapAction: 'zoom',
  escKey: false,
  trapFocus: false,
  returnFocus: false,
  arrowPrev: false,
  arrowNext: false,
  close: false,
  counter: false,
  zoom: false,
};

/** In px; larger than any screen, so that every photo fills it when it isn't zoomed. */
const longEdge = 5000;

/** A lot's photos over the whole screen, to zoom into. */
export function PhotoViewGaleryDialog({ label, photos, controller, cacheType }: Gallery) {
  const navigator = useNavigator();
  const { id } = useLayer();
  const container = useContainer();
  const surface = useRef<HTMLDivElement>(null);
  // Videos stand after the photos in the carousel, and nowhere here.
  const [pages] = useState(() => new PageController(Math.min(controller.state, photos.length - 1)));

  useEffect(() => {
    const cache = container.read(cacheManagerProvider(cacheType));
    // Out here so that the cleanup can reach what open builds later; it stays undefined until the
    // library has come.
    let gallery: PhotoSwipe | undefined;
    let isOpen = true;
    const open = async () => {
      const PhotoSwipe = await fetchAsking(loadGallery);
      // Without the library there is nothing to show, so the empty layer closes itself.
      if (!PhotoSwipe) navigator.close(id);
      // The dialog may have gone during the wait. Its cleanup has then already run, and a gallery
      // built now would never be destroyed.
      if (!PhotoSwipe || !isOpen) return;
      const s = container.read(sProvider);
      const urlOf = (path: string) =>
        container.read(imageUrlProvider({ source: 'lot', type: 'fullHD', path }));
      // Looks for the sharp photo first and then for the tile's, to have something to show while
      // the full one loads.
      const atHand = (path: string | undefined) =>
        path &&
        (['fullHD', 'phare'] as const)
          .map((type) => addressAtHand(container.read(imageUrlProvider({ source: 'lot', type, path }))))
          .find((address) => address !== undefined);
      gallery = new PhotoSwipe({
        ...options,
        errorMsg: s.imagePlaceholder,
        appendToEl: surface.current!,
        index: pages.state,
        dataSource: photos.map(({ w, h, path }) => ({ type: 'image', msrc: atHand(path), ...sizeOf(w, h) })),
      });
      // Runs twice for a photo. The first time there is no src: PhotoSwipe's own loading is held
      // back until the address is known, then loadImage is called again. That raises the event
      // anew, and with the src now set it passes through.
      gallery.on('contentLoadImage', (event) => {
        const { content } = event;
        const { path } = photos[content.index]!;
        if (content.data.src || !path) return;
        event.preventDefault();
        void addressOf(cache, urlOf(path)).then((address) => {
          content.data.src = address;
          content.loadImage(false);
        });
      });
      // A photo of unknown size starts as a square. Once loaded, its natural size replaces that,
      // so 80 by 60 becomes 5000 by 3750, and the slide is rebuilt. The rebuilding loads the
      // picture again and leads back here, where isMeasured ends the round.
      gallery.on('loadComplete', ({ content }) => {
        const { w, h } = photos[content.index]!;
        const image = content.element as HTMLImageElement;
        if ((w && h) || !image.naturalWidth || content.data.isMeasured) return;
        const size = sizeOf(image.naturalWidth, image.naturalHeight);
        Object.assign(content.data, size, { isMeasured: true });
        gallery?.refreshSlideContent(content.index);
      });
      gallery.on('loadError', ({ content }) => void noteFailed(cache, urlOf(photos[content.index]!.path!)));
      // Adds a retry button to the error message of the photo that failed.
      gallery.addFilter('contentErrorElement', (message, { data, index }) => {
        const retry = document.createElement('button');
        retry.className = styles.retry!;
        retry.textContent = s.retry;
        retry.onclick = () => {
          // With the old address left in place, the load handler would return early and the same
          // failed address would be tried again.
          data.src = undefined;
          gallery!.refreshSlideContent(index);
        };
        message.append(retry);
        return message;
      });
      // The dots follow pages, the carousel follows controller. The comparison spares the carousel
      // a jump to the page it is already on.
      gallery.on('change', () => {
        pages.state = gallery!.currIndex;
        if (controller.state !== gallery!.currIndex) controller.jumpToPage(gallery!.currIndex);
      });
      // Comes after the handlers and the filter, because init already starts loading the first
      // slides.
      gallery.init();
      // It lies in the dialog that has a name.
      gallery.element!.removeAttribute('role');
    };
    // Covers the loading as well as the building: the user is not left with an empty dark layer.
    open().catch((error) => {
      logger.severe('The gallery could not be opened', error);
      navigator.close(id);
    });
    // Stops an open that is still waiting, and removes the gallery if it was built. This also runs
    // when a dependency changes, after which the effect builds a new one from the page kept in
    // pages.
    return () => {
      isOpen = false;
      gallery?.destroy();
    };
  }, [photos, controller, cacheType, container, navigator, id, pages]);

  return (
    <Overlay motion="appear" barrier="dark" label={label}>
      <div ref={surface} className={styles.surface}>
        <header className={styles.bar}>
          <CloseButton onTap={() => navigator.close(id)} />
        </header>
        {photos.length > 1 && (
          <div className={styles.dots}>
            <VantorelPageIndicator controller={pages} count={photos.length} />
          </div>
        )}
      </div>
    </Overlay>
  );
}

/**
 * Scales the longer edge to 5000 and keeps the shape: 80 by 60 is multiplied by 62.5 to 5000 by
 * 3750. With both sides undefined it gives a square of 5000.
 */
function sizeOf(w = 1, h = 1) {
  const scale = longEdge / Math.max(w, h);
  return { width: w * scale, height: h * scale };
}
