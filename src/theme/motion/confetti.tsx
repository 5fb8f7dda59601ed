/*
 * Throws confetti on a canvas whenever a controller is told to play. The component subscribes to
 * the controller while it is mounted; each play loads the package, makes a thrower for the canvas
 * if there is none yet, and fires it with colours and size from the theme's CSS variables.
 */
import type { CreateTypes } from 'canvas-confetti';
import { useEffect, useRef } from 'react';
import { Logger } from '#platform/log';
import { onDemand } from '#platform/on-demand';
import look from './confetti.module.css';

const logger = new Logger('confetti');
const loadConfetti = onDemand(async () => (await import('canvas-confetti')).default);

/** Made by whoever lets the confetti fall. */
export class ConfettiController {
  private readonly listeners = new Set<() => void>();

  /**
   * An arrow function, so that it keeps its `this` when handed on as a callback. Without a mounted
   * listener it does nothing.
   */
  readonly play = () => {
    for (const listener of this.listeners) listener();
  };

  onPlay(listener: () => void) {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }
}

/** Lets confetti in the house's colours fall over everything below it, from the middle of its top edge. */
export function VantorelConfetti({ controller }: { controller: ConfettiController }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const element = canvas.current!;
    let throwPieces: CreateTypes | undefined;
    let isShown = true;
    const play = async () => {
      const { create } = await loadConfetti();
      // The canvas can be unmounted while the package still loads.
      if (!isShown) return;
      // The content policy refuses the package's worker.
      throwPieces ??= create(element, { resize: true, useWorker: false, disableForReducedMotion: true });
      // Read at each throw, so that a changed theme counts. A `--size100` of 8px would give a
      // scale of 1.
      const style = getComputedStyle(element);
      const token = (name: string) => style.getPropertyValue(name);
      void throwPieces({
        colors: [token('--color-accent'), token('--color-brand'), '#3fca90'],
        scalar: Number.parseFloat(token('--size100')) / 8,
        origin: { x: 0.5, y: 0 },
        shapes: ['square'],
        angle: 270,
        particleCount: 10,
        startVelocity: 12,
        decay: 0.98,
        gravity: 0.5,
        ticks: 300,
      });
    };
    const release = controller.onPlay(() => {
      play().catch((error) => logger.warning('No confetti', error));
    });
    // The flag stops a play that still waits for the package; the reset ends pieces already
    // falling.
    return () => {
      isShown = false;
      release();
      throwPieces?.reset();
    };
  }, [controller]);
  return <canvas ref={canvas} aria-hidden className={look.confetti} />;
}
