/*
 * Keeps the app's picture of a player that runs in a frame. Calls go out through the attached
 * channel, and the page's messages come back through hear, which turns them into changes of one
 * state that listeners watch. A channel has to be attached before a call can reach the page.
 */
import type { FrameChannel } from '#platform/frame-channel';
import { BaseNotifier } from '#state/notifier';
import { equals } from '#values/equality';
import type { PlayerCall, PlayerMessage } from './players/messages';

export interface VideoPlayerState {
  readonly isPlaying: boolean;
  readonly isMuted: boolean;
  readonly canPlay: boolean;
  /** The room's camera is on. */
  readonly available: boolean;
  readonly status: 'initializing' | 'succeeded' | 'failed';
}

/**
 * Leaves out isMuted, so that a reset keeps the user's choice of sound.
 */
const unheard = { isPlaying: false, canPlay: false, available: true, status: 'initializing' } as const;

/** What the player's page has told, and the way to tell it something. The sound stays off for the next page, too. */
export class VideoPlayerController extends BaseNotifier<VideoPlayerState> {
  private channel: FrameChannel | undefined;

  constructor() {
    super({ ...unheard, isMuted: false });
  }

  attach(channel: FrameChannel): () => void {
    this.channel = channel;
    return () => {
      this.tell('stop');
      channel.close();
      // If another channel has been attached meanwhile, the state belongs to its page and must not
      // be reset.
      if (this.channel !== channel) return;
      this.channel = undefined;
      this.update(unheard);
    };
  }

  tell(call: PlayerCall['call'], settings?: object) {
    // Without a channel the call is dropped, not kept for later.
    this.channel?.send({ call, settings } satisfies PlayerCall);
  }

  hear(message: PlayerMessage) {
    switch (message.type) {
      case 'status':
        // A paused player still counts as available: pausing says nothing about the camera.
        this.update({
          isPlaying: message.value === 'playing',
          available: message.value !== 'unavailable',
        });
        break;
      case 'canplay':
        this.update({ canPlay: message.value === 'true', available: message.value === 'true' });
        break;
      case 'muted':
        this.update({ isMuted: message.value });
        break;
      case 'initialization':
        this.update({ status: message.status });
    }
  }

  update(changes: Partial<VideoPlayerState>) {
    const next = { ...this.state, ...changes };
    // Equal values keep the old object, so a message that repeats what is known gives React the
    // same snapshot and no new render.
    if (!equals(next, this.state)) this.state = next;
  }
}
