const nextFrame = globalThis.requestAnimationFrame ?? setTimeout;

interface Pace {
  /**
   * Draws without waiting for a frame, and what is asked for soon after it together. For what may change nothing that
   * is seen: whoever asks for a frame makes the browser paint one.
   */
  atOnce?: boolean;
}

/**
 * Lets a drawing wait for the next frame. When it is asked for again and again, the page keeps two thirds of its time
 * for other things, however slow the device is.
 */
export function paced(draw: () => void, { atOnce = false }: Pace = {}): () => void {
  let isWaiting = false;
  let restUntil = 0;
  const run = () => {
    const start = performance.now();
    isWaiting = false;
    restUntil = atOnce ? start + 16 : 0;
    draw();
    // Within a frame this comes after the browser has painted.
    setTimeout(() => {
      const end = performance.now();
      restUntil = Math.max(restUntil, end + 2 * (end - start));
    });
  };
  return () => {
    if (isWaiting) return;
    const rest = restUntil - performance.now();
    if (atOnce && rest <= 0) {
      run();
      return;
    }
    isWaiting = true;
    const next = atOnce ? run : () => nextFrame(run);
    if (rest > 0) setTimeout(next, rest);
    else next();
  };
}
