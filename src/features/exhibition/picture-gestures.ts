/*
 * Turns pointer events on the scroller into scrolling and, when magnified, a transform. The
 * handlers share the map of touching fingers by pointer id and the view, which holds the present
 * scale and shift. Dragging and zooming both end in show, which limits the shift, while the
 * notifier is told the number of fingers and decides whether one may scroll. The returned function
 * stops a glide and removes the listeners.
 */
import { canScroll, type ExpoNotifier } from './expo-notifier';

interface Point {
  readonly x: number;
  readonly y: number;
}

const leastScale = 1;
const mostScale = 4;
const doubleTapScale = 2.5;
const doubleTapTime = 300;
/** A finger that moved less has tapped. */
const tapSlop = 10;
const sameSpot = 60;
/** What a frame leaves of the speed at which the picture was let go. */
const friction = 0.95;

const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);

const between = (a: Point, b: Point) => ({
  distance: Math.hypot(a.x - b.x, a.y - b.y),
  x: (a.x + b.x) / 2,
  y: (a.y + b.y) / 2,
});

/**
 * Moves a wide picture in its scroller: one finger scrolls, two zoom around the point between them, a double
 * tap zooms in and out. Browsers leave that to the page, as their own scrolling would take the fingers away.
 */
export function followGestures(scroller: HTMLElement, notifier: ExpoNotifier): () => void {
  const fingers = new Map<number, Point>();
  const tapped = { time: Number.NEGATIVE_INFINITY, x: 0, y: 0 };
  let start: Point = tapped;
  let isTap = false;
  let view = { scale: 1, x: 0, y: 0 };
  let speed = 0;
  let lastMove = 0;
  let frame = 0;

  const show = (scale: number, x: number, y: number) => {
    const { clientWidth, clientHeight } = scroller;
    // At scale 2 and a width of 400, x stays between -400 and 0; at scale 1 both bounds are 0, so
    // no shift is left over.
    view = {
      scale,
      x: clamp(x, clientWidth * (1 - scale), 0),
      y: clamp(y, clientHeight * (1 - scale), 0),
    };
    scroller.style.transform = scale === 1 ? '' : `translate(${view.x}px, ${view.y}px) scale(${scale})`;
  };
  /** Scrolls first; at the end of the picture a magnified view still has its own edge to reach. */
  const drag = (x: number, y: number) => {
    // Screen pixels become scroll pixels by the division, and what scrolling cannot take is turned
    // back. At scale 2 and scrollLeft 10, a drag of 60 wants -20, reaches 0 and adds 40 to the
    // shift.
    const wanted = scroller.scrollLeft - x / view.scale;
    const most = scroller.scrollWidth - scroller.clientWidth;
    const reached = clamp(wanted, 0, most);
    scroller.scrollLeft = reached;
    show(view.scale, view.x + (reached - wanted) * view.scale, view.y + y);
  };
  const glide = () => {
    speed *= friction;
    drag(speed, 0);
    // Let go at 10 pixels a move, the picture takes 59 steps until it rests.
    if (Math.abs(speed) > 0.5) frame = requestAnimationFrame(glide);
  };
  const pointOf = ({ clientX, clientY }: PointerEvent): Point => {
    // Measured from the parent, as the scroller's own rectangle changes with its transform.
    const { left, top } = scroller.parentElement!.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  };
  const zoomAtTap = ({ x, y }: Point) => {
    // The tapped point stays in place: for x = 100 the shift is -150, and 100 * 2.5 - 150 is 100
    // again.
    if (view.scale === 1) show(doubleTapScale, -x * (doubleTapScale - 1), -y * (doubleTapScale - 1));
    else show(1, 0, 0);
  };

  const down = (event: PointerEvent) => {
    if (event.button !== 0) return;
    cancelAnimationFrame(frame);
    speed = 0;
    start = pointOf(event);
    // A second finger rules out a tap until all are lifted.
    isTap = fingers.size === 0;
    fingers.set(event.pointerId, start);
    scroller.setPointerCapture(event.pointerId);
    notifier.updatePointerCount(fingers.size);
  };
  const move = (event: PointerEvent) => {
    const before = fingers.get(event.pointerId);
    if (!before) return;
    const now = pointOf(event);
    if (between(start, now).distance > tapSlop) isTap = false;
    const other = [...fingers].find(([id]) => id !== event.pointerId)?.[1];
    // Stored even while the gyroscope is active, so that a finger still down does not make the
    // picture jump when it is switched off.
    fingers.set(event.pointerId, now);
    if (notifier.state.isGyroscopeActive) return;
    if (other) {
      const from = between(before, other);
      const to = between(now, other);
      const scale = clamp(view.scale * (to.distance / Math.max(from.distance, 1)), leastScale, mostScale);
      const ratio = scale / view.scale;
      // Keeps the spot between the fingers under them: with no shift, a middle going from 100 to
      // 110 and the scale from 1 to 2, x becomes 110 - 100 * 2 = -90.
      show(scale, to.x - (from.x - view.x) * ratio, to.y - (from.y - view.y) * ratio);
    } else if (canScroll(notifier.state)) {
      speed = now.x - before.x;
      lastMove = event.timeStamp;
      drag(speed, now.y - before.y);
    }
  };
  const up = (event: PointerEvent) => {
    if (!fingers.delete(event.pointerId)) return;
    notifier.updatePointerCount(fingers.size);
    if (notifier.state.isGyroscopeActive || event.type === 'pointercancel' || fingers.size > 0) return;
    if (!isTap) {
      // A finger that rested for 50 ms before lifting leaves the picture where it is.
      if (event.timeStamp - lastMove < 50) glide();
      return;
    }
    const isSecond =
      event.timeStamp - tapped.time < doubleTapTime && between(tapped, start).distance < sameSpot;
    // After a double tap the time is reset, so a quick third tap starts a new pair instead of
    // zooming back.
    Object.assign(tapped, start, { time: isSecond ? Number.NEGATIVE_INFINITY : event.timeStamp });
    if (isSecond) zoomAtTap(start);
  };

  const listeners = { pointerdown: down, pointermove: move, pointerup: up, pointercancel: up };
  for (const [type, listener] of Object.entries(listeners)) {
    scroller.addEventListener(type, listener as EventListener);
  }
  return () => {
    cancelAnimationFrame(frame);
    for (const [type, listener] of Object.entries(listeners)) {
      scroller.removeEventListener(type, listener as EventListener);
    }
  };
}
