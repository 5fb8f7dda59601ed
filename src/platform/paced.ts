const nextFrame = globalThis.requestAnimationFrame ?? setTimeout;

/**
 * Lets a drawing wait for the next frame. When it is asked for again and again, the page keeps two thirds of its time
 * for other things, however slow the device is.
 */
export function paced(draw: () => void): () => void {
  let isWaiting = false;
  let restUntil = 0;
  const frame = () => {
    const start = performance.now();
    isWaiting = false;
    draw();
    // This comes after the browser has painted.
    setTimeout(() => {
      const end = performance.now();
      restUntil = end + 2 * (end - start);
    });
  };
  return () => {
    if (isWaiting) return;
    isWaiting = true;
    const rest = restUntil - performance.now();
    if (rest > 0) setTimeout(() => nextFrame(frame), rest);
    else nextFrame(frame);
  };
}
