import { requestAsBrowser } from '#platform/frame-requests';
import { retryDelay, wait } from '#platform/timer';
import type { PlayerCall, PlayerMessage } from './messages';

export interface Player {
  readonly video: HTMLVideoElement;
  /** The camera is off, or on again. */
  tellAvailable(isAvailable: boolean): void;
  /** Nothing moves until the next picture comes. */
  tellWaiting(): void;
}

/** In milliseconds. */
export const longestSilence = 30_000;

/** Fails also when a service neither takes nor refuses the page. */
export const answerOf = <Answer>(service: Promise<Answer>) =>
  Promise.race([
    service,
    wait(longestSilence).then((): never => {
      throw new Error('The video service says nothing');
    }),
  ]);

/**
 * The page of a video service's player, in a frame of the app. `watch` shows the stream; it returns when the
 * stream has to be asked for again.
 */
export function servePlayer<Settings>(watch: (settings: Settings, player: Player) => Promise<void>) {
  requestAsBrowser();
  const { parent, origin } = window;
  // Nothing is returned: WebKit would leave the function first, and then name the app itself as the sender.
  const tell = (message: PlayerMessage) => {
    parent.postMessage(message, origin);
  };
  const video = document.createElement('video');
  // Some services look for it by its name.
  video.id = 'video';
  video.playsInline = true;
  document.body.append(video);
  const player: Player = {
    video,
    tellAvailable: (isAvailable) => tell({ type: 'canplay', value: `${isAvailable}` }),
    tellWaiting: () => tell({ type: 'initialization', status: 'initializing' }),
  };

  const play = async () => {
    try {
      await video.play();
    } catch {
      // Some browsers let nothing be heard before the user has touched the page.
      video.muted = true;
      await video.play().catch(() => {});
    }
  };
  const initialize = async (settings: Settings) => {
    for (;;) {
      try {
        await watch(settings, player);
        player.tellAvailable(false);
      } catch {
        tell({ type: 'initialization', status: 'failed' });
      }
      await wait(retryDelay());
    }
  };
  const calls: Record<PlayerCall['call'], (settings: never) => void> = {
    initialize: (settings: Settings) => void initialize(settings),
    play: () => void play(),
    stop: () => video.pause(),
    mute: () => {
      video.muted = true;
    },
    unmute: () => {
      video.muted = false;
    },
  };

  video.addEventListener('canplay', () => {
    tell({ type: 'initialization', status: 'succeeded' });
    player.tellAvailable(true);
  });
  video.addEventListener('playing', () => tell({ type: 'status', value: 'playing' }));
  video.addEventListener('pause', () => tell({ type: 'status', value: 'paused' }));
  video.addEventListener('volumechange', () => tell({ type: 'muted', value: video.muted }));
  window.addEventListener('message', ({ source, origin: sender, data }: MessageEvent<PlayerCall>) => {
    if (source === parent && sender === origin) calls[data.call]?.(data.settings as never);
  });
  player.tellWaiting();
}
