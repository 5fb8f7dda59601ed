/*
 * Lays the current lot's photos and the camera stream over each other and lets the user swap which
 * is large. The lot and the stream come from providers, while the camera controller is handed in
 * and reports whether video is available, ready, playing or muted. From these the component
 * derives which medium is the main one, and that decides what a tap on either does. With one
 * medium missing there is nothing to swap, so the tap surfaces and the controls are left out.
 */
import { useEffect, useState } from 'react';
import { useTexts } from '#l10n/s';
import { PhotoCaroussel } from '#lots/photos/photo-caroussel';
import { useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { viewerProvider } from '#stores/user/viewer';
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { PageController } from '#theme/scrolling/page-controller';
import styles from './live-lot-media.module.css';
import { currentLiveLotProvider, liveLotContextProvider } from './live-providers';
import { useVideoState, VideoPlayer } from './video-player';
import type { VideoPlayerController } from './video-player-controller';
import { currentLiveVideoTokenProvider } from './video-stream';

type LiveLotMediaMode = 'photos' | 'video';

interface Props {
  saleId: number;
  isExpanded: boolean;
  camera: VideoPlayerController;
}

/**
 * The photos of the current lot and the room's camera, the one large and the other small upon it. Both stay the same
 * elements throughout: a frame that moves in the page would load again.
 */
export function LiveLotMedia({ saleId, isExpanded, camera }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  // What the user asked for, not what is shown. It stays on video while the camera is unavailable,
  // so the video becomes large again by itself once it returns.
  const [mode, setMode] = useState<LiveLotMediaMode>('photos');
  // Created once and shared by the carousel and the full screen view, so both work with the same
  // page position.
  const [pages] = useState(() => new PageController());
  const { available, isMuted, isPlaying, isReady } = useVideoState(camera);
  const [hasLayer, setLayer] = useState(true);
  // The controls appear when the camera becomes available and go when it stops being so. Between
  // these changes, taps decide.
  useEffect(() => setLayer(available), [available]);

  const lotId = useWatch(currentLiveLotProvider(saleId), (lot) => lot?.lot.id);
  const lot = useWatch(liveLotContextProvider({ saleId, lotId }));
  const photos = lot?.getPhotos(useWatch(viewerProvider)) ?? [];
  const answer = dataOf(useWatch(currentLiveVideoTokenProvider(saleId)));
  // Undefined both while the answer is pending and when there is no stream, so the photos stand
  // alone in either case.
  const stream = answer?.kind === 'unavailable' ? undefined : answer;
  const hasBoth = stream !== undefined && photos.length > 0;
  // With both media present, a wish for video counts only while the camera is available; otherwise
  // the photos are large. Undefined means that there is no choice to make.
  const main = hasBoth ? (mode === 'video' && available ? 'video' : 'photos') : undefined;
  const isLayerShown = isExpanded && hasLayer;

  // Does nothing until the player is ready. A paused stream is told to play before it becomes
  // large.
  const showVideo = () => {
    if (!isReady) return;
    if (!isPlaying) camera.tell('play');
    setMode('video');
  };
  // The tap area over one medium. On the small one it is a labelled button that makes it large; on
  // the large one it shows or hides the controls. Large photos without controls get none, so the
  // carousel receives the gestures, and its own onTap brings the controls back.
  const surface = (own: LiveLotMediaMode) => {
    if (main !== own) {
      const label = own === 'video' ? s.liveSaleMediaSwitchToVideo : s.liveSaleMediaSwitchToDetails;
      const show = own === 'video' ? showVideo : () => setMode('photos');
      return <Tap className={styles.surface} aria-label={label} onTap={show} />;
    }
    // Photos without the layer are there to be swiped.
    if (own === 'photos' && !isLayerShown) return null;
    // Hidden from screen readers and from the tab order, since it only toggles the layer for a
    // pointer.
    return <Tap className={styles.surface} aria-hidden tabIndex={-1} onTap={() => setLayer(!hasLayer)} />;
  };
  return (
    <div className={styles.media} data-main={main} data-controlled={isLayerShown || undefined}>
      {stream && (
        <div key="video" className={styles.video}>
          <VideoPlayer key={stream.kind} stream={stream} controller={camera} />
          {hasBoth && surface('video')}
          {isReady && !isPlaying && <VantorelIcon icon="playCircle" size={24} className={styles.play} />}
        </div>
      )}
      {lot && photos.length > 0 && (
        <div key="photos" className={styles.photos}>
          <PhotoCaroussel
            lot={lot}
            cacheType="lot"
            controller={pages}
            onTap={stream && (() => setLayer(true))}
          />
          {hasBoth && surface('photos')}
        </div>
      )}
      {lot && hasBoth && (
        <div key="controls" className={styles.controls} inert={!isLayerShown}>
          <VantorelLabel
            text={main === 'photos' ? s.liveSaleMediaSwitchToVideo : s.liveSaleMediaSwitchToDetails}
            size="paragraph500"
            maxLines={1}
            overflow="ellipsis"
            className={styles.caption}
          />
          <Control
            icon={isMuted ? 'soundOff' : 'soundOn'}
            label={s.sound}
            isOn={!isMuted}
            onTap={() => camera.tell(isMuted ? 'unmute' : 'mute')}
          />
          {main === 'photos' && (
            <Control
              icon="fullScreen"
              label={s.fullScreen}
              onTap={() =>
                PhotoCaroussel.openFullscreen(navigator, {
                  label: lot.label(s),
                  photos,
                  controller: pages,
                  cacheType: 'lot',
                })
              }
            />
          )}
        </div>
      )}
    </div>
  );
}

interface ControlProps {
  icon: VantorelIconsType;
  label: string;
  /**
   * Left out for an action such as full screen: aria-pressed is then absent and the button is not
   * announced as a toggle.
   */
  isOn?: boolean;
  onTap: () => void;
}

function Control({ icon, label, isOn, onTap }: ControlProps) {
  return (
    <Tap className={styles.control} aria-label={label} aria-pressed={isOn} onTap={onTap}>
      <VantorelIcon icon={icon} size={24} />
    </Tap>
  );
}
