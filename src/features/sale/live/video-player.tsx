/*
 * Shows a stream through a service's page in an iframe and covers it until there is a picture.
 * Mounting attaches a channel to the controller, the loaded page is sent its settings, and what it
 * answers changes the controller's state. Once that state is ready, the page is told to play.
 */
import { useEffect, useRef, useSyncExternalStore } from 'react';
import { configurationProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { openFrameChannel } from '#platform/frame-channel';
import { retryDelay } from '#platform/timer';
import { useWatch } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLoader } from '#theme/basics/loader';
import type { PlayerMessage } from './players/messages';
import styles from './video-player.module.css';
import type { VideoPlayerController } from './video-player-controller';
import { settingsOf, type VideoStream } from './video-stream';

export function useVideoState(controller: VideoPlayerController) {
  const state = useSyncExternalStore(
    (changed) => controller.addListener(changed),
    () => controller.state,
  );
  // Both are needed: canPlay stays true while a page waits for a new picture, and only the status
  // then brings the cover back.
  return { ...state, isReady: state.canPlay && state.status === 'succeeded' };
}

interface Props {
  stream: VideoStream;
  controller: VideoPlayerController;
}

/** The room's camera. Each service's player is a page of the app's own, which alone loads that service's code. */
export function VideoPlayer({ stream, controller }: Props) {
  const s = useTexts();
  const frame = useRef<HTMLIFrameElement>(null);
  // A ref and not state, because the delayed check below must read the latest value and nothing
  // drawn depends on it.
  const hasSpoken = useRef(false);
  const configuration = useWatch(configurationProvider);
  const { isReady, status } = useVideoState(controller);
  // Stands before the effect that plays, since effects run in order and a call needs the channel.
  useEffect(
    () =>
      controller.attach(
        openFrameChannel(frame.current!, window.origin, (message) => {
          hasSpoken.current = true;
          controller.hear(message as PlayerMessage);
        }),
      ),
    [controller],
  );
  // Runs again after each interruption: waiting makes isReady false, the next picture makes it
  // true, and the new picture is played.
  useEffect(() => {
    if (!isReady) return;
    // A fresh page starts with sound, so a kept mute is told before playing.
    if (controller.state.isMuted) controller.tell('mute');
    controller.tell('play');
  }, [controller, isReady]);
  const begin = () => {
    controller.tell('initialize', settingsOf(stream, configuration));
    if (hasSpoken.current) return;
    // Browsers tell nobody of a page that did not arrive, nor of its code.
    controller.update({ status: 'failed' });
    setTimeout(() => {
      // Replacing adds no history entry, and the new load calls begin again, so attempts go on
      // until the page speaks. After unmounting the ref is null and nothing happens.
      if (!hasSpoken.current) frame.current?.contentWindow?.location.replace(frame.current.src);
    }, retryDelay());
  };
  return (
    <div className={styles.player}>
      <iframe
        ref={frame}
        title={s.liveSaleMediaSwitchToVideo}
        tabIndex={-1}
        src={`/players/${stream.kind}.html`}
        allow="autoplay"
        onLoad={begin}
      />
      {!isReady && (
        <div className={styles.cover}>
          {status === 'failed' ? (
            <VantorelIcon icon="wifiSlash" size={24} />
          ) : (
            <VantorelLoader size="regular" />
          )}
        </div>
      )}
    </div>
  );
}
