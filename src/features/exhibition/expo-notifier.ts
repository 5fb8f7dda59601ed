import { BaseNotifier, notifierFamily } from '#state/notifier';

export interface ExpoState {
  /** The picture follows the device's rotation instead of the fingers. */
  readonly isGyroscopeActive: boolean;
  readonly pointerCount: number;
  /** How far the tilting has shifted the picture; positive to the right. */
  readonly currentOffset: number;
  readonly scrollPosition: number;
  /** How much of the picture lies to the right of what is seen; absent until it is there. */
  readonly upperOffset?: number;
}

/** One finger scrolls, two zoom. */
export const canScroll = ({ isGyroscopeActive, pointerCount }: ExpoState) =>
  !isGyroscopeActive && pointerCount < 2;

/** How far one radian per second moves the picture between two readings. */
const pixelsPerRate = 20;

/** Settles what moves the picture of a room: fingers or the device's rotation. */
export class ExpoNotifier extends BaseNotifier<ExpoState> {
  constructor() {
    super({ isGyroscopeActive: false, pointerCount: 0, currentOffset: 0, scrollPosition: 0 });
  }

  updatePointerCount(pointerCount: number) {
    this.state = { ...this.state, pointerCount };
  }

  toggleGyroscopeStatus() {
    const { state } = this;
    this.state = { ...state, isGyroscopeActive: !state.isGyroscopeActive, currentOffset: 0 };
  }

  updateScrollPosition(scrollPosition: number, maximum: number) {
    this.state = { ...this.state, scrollPosition, upperOffset: maximum - scrollPosition };
  }

  /** Goes on with the rotation, never beyond either end of the picture. */
  updateCurrentOffset(rate: number) {
    const { currentOffset, isGyroscopeActive, scrollPosition, upperOffset } = this.state;
    if (!isGyroscopeActive || upperOffset === undefined) return;
    const next = Math.min(Math.max(currentOffset + rate * pixelsPerRate, -upperOffset), scrollPosition);
    if (next !== currentOffset) this.state = { ...this.state, currentOffset: next };
  }
}

/** One for each page, by its layer's id: the next visit begins anew, however the last one ended. */
export const expoNotifierProvider = notifierFamily((_, _page: number) => new ExpoNotifier());
