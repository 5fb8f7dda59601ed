/*
 * Lays a lot's photos and then its videos out as pages of one carousel. A PageController holds the
 * current page and is shared with whoever needs it: the caller, the video pages, which exist while
 * theirs is the current page, and the full-screen gallery, which starts from it and moves it. The
 * page numbers therefore have to mean the same thing in all of them.
 */
import { type ReactNode, useEffect, useRef, useState, useSyncExternalStore } from 'react';
import type { LotContext } from '#domain/lot-context';
import { useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { useNavigator } from '#navigation/react';
import { addressAtHand } from '#services/picture-addresses';
import { type CacheType, imageUrlProvider } from '#services/pictures';
import { useWatch } from '#state/react';
import { viewerProvider } from '#stores/user/viewer';
import { Tap } from '#theme/basics/tap';
import { YoutubeVideoPlayer } from '#theme/pictures/youtube-video-player';
import { VantorelCarousel } from '#theme/scrolling/carousel';
import { PageController } from '#theme/scrolling/page-controller';
import { equals } from '#values/equality';
import { ColorFadingImage } from './color-fading-image';
import { VantorelImagePlaceholder } from './lot-image';
import styles from './photo-caroussel.module.css';
import { type Gallery, PhotoViewGaleryDialog } from './photo-gallery';

interface Props {
  lot: LotContext;
  cacheType: CacheType;
  clip?: boolean;
  height?: number | string;
  /** For a caller that turns the pages too. */
  controller?: PageController;
  /** Instead of opening the photos full-screen. */
  onTap?: () => void;
}

/** The photos of a lot to swipe through, its videos after them. */
export function PhotoCaroussel({ lot, cacheType, clip = true, height, controller: given, onTap }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  // Kept in state so that it is made once and the page survives a new render; a controller from
  // the caller takes precedence.
  const [own] = useState(() => new PageController());
  const controller = given ?? own;
  const photos = lot.getPhotos(useWatch(viewerProvider));
  const isWithdrawn = lot.censorship === 'withdrawn';

  // Remembers the lot of the last effect. Lots are compared by value, so a reloaded but equal lot
  // leaves the user on the page. The first run finds the same lot, which keeps the page that a
  // given controller starts on.
  const shownLot = useRef(lot);
  useEffect(() => {
    if (!equals(shownLot.current, lot)) controller.jumpToPage(0);
    shownLot.current = lot;
  }, [controller, lot]);

  const label = lot.label(s);
  const open =
    onTap ?? (() => PhotoCaroussel.openFullscreen(navigator, { label, photos, controller, cacheType }));
  // A photo without a path gives an empty page but keeps its place, so page 2 here is also photo 2
  // in the gallery. The path as a key gives a new photo a fresh PhotoPage, without the failure
  // noted for the last one.
  const pages: ReactNode[] = photos.map(
    ({ path }, index) =>
      path && (
        <Tap
          className={styles.page}
          aria-label={`${label} (${index + 1}/${photos.length})`}
          onTap={isWithdrawn ? undefined : open}
        >
          <PhotoPage key={path} path={path} withdrawn={isWithdrawn} cacheType={cacheType} />
        </Tap>
      ),
  );
  // Videos are numbered on from the photos: after three photos, on pages 0 to 2, the first video
  // is page 3.
  const videos = lot.youtubeVideoIds.map((id, index) => (
    <VideoPage key={id} id={id} page={photos.length + index} controller={controller} />
  ));
  return (
    <div className={clip ? styles.clipped : undefined}>
      <VantorelCarousel pages={[...pages, ...videos]} controller={controller} height={height} holdsSwipes />
    </div>
  );
}

// Hangs on the component so that a caller with a navigator and a gallery can open the photos
// without drawing the carousel.
PhotoCaroussel.openFullscreen = (navigator: Navigator, gallery: Gallery) => {
  navigator.show(<PhotoViewGaleryDialog {...gallery} />, { modal: true });
};

function PhotoPage({ path, ...image }: { path: string; withdrawn: boolean; cacheType: CacheType }) {
  const url = useWatch(imageUrlProvider({ source: 'lot', type: 'fullHD', path }));
  const small = useWatch(imageUrlProvider({ source: 'lot', type: 'phare', path }));
  // The placeholder needs a failure and no preview: with the tile's photo at hand, that one simply
  // stays. A withdrawn lot gets no preview, so its small photo doesn't lie there as a plain image.
  const [isMissing, setIsMissing] = useState(false);
  // The tile's photo stands in for the sharp one, which fades in over it.
  const preview = !image.withdrawn && addressAtHand(small);
  return (
    <span className={styles.photo}>
      {preview && <img alt="" src={preview} className={styles.preview} />}
      <ColorFadingImage
        {...image}
        url={url}
        fit="contain"
        backgroundColor="transparent"
        onSettled={(isLoaded) => setIsMissing(!isLoaded)}
      />
      {isMissing && !preview && <VantorelImagePlaceholder />}
    </span>
  );
}

/** A player starts by itself, so it is only there while it is seen. */
function VideoPage({ id, page, controller }: { id: string; page: number; controller: PageController }) {
  // The snapshot is a boolean, so turning between other pages doesn't render this one again; it
  // changes when this page is reached or left.
  const isSeen = useSyncExternalStore(
    (changed) => controller.addListener(changed),
    () => controller.state === page,
  );
  return isSeen && <YoutubeVideoPlayer videoId={id} />;
}
