import { useEffect, useRef } from 'react';
import look from './confetti.module.css';

/** Made and disposed by whoever lets the confetti fall. */
export class ConfettiController {
  private readonly listeners = new Set<() => void>();
  private until = 0;

  /** How long one play throws new pieces, in milliseconds. */
  constructor(readonly duration = 1000) {}

  get isPlaying(): boolean {
    return performance.now() < this.until;
  }

  play() {
    this.until = performance.now() + this.duration;
    for (const listener of [...this.listeners]) listener();
  }

  stop() {
    this.until = 0;
  }

  dispose() {
    this.stop();
    this.listeners.clear();
  }

  onPlay(listener: () => void) {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }
}

interface Piece {
  x: number;
  y: number;
  speedX: number;
  speedY: number;
  width: number;
  height: number;
  turn: number;
  spin: number;
  color: string;
}

const frame = 1000 / 60;
const frequency = 0.01;
const gravity = 0.05;
const drag = 0.02;
const between = (low: number, high: number) => low + Math.random() * (high - low);

function burst(x: number, sizes: readonly [number, number], colors: readonly string[]): Piece[] {
  return Array.from({ length: 10 }, () => ({
    x,
    y: 0,
    speedX: between(-4, 4),
    speedY: between(5, 20),
    width: between(...sizes),
    height: between(...sizes),
    turn: between(0, Math.PI * 2),
    spin: between(-0.15, 0.15),
    color: colors[Math.floor(Math.random() * colors.length)]!,
  }));
}

function step(piece: Piece) {
  piece.speedX *= 1 - drag;
  piece.speedY = piece.speedY * (1 - drag) + gravity;
  piece.x += piece.speedX;
  piece.y += piece.speedY;
  piece.turn += piece.spin;
}

function draw(context: CanvasRenderingContext2D, piece: Piece) {
  context.save();
  context.translate(piece.x, piece.y);
  context.rotate(piece.turn);
  context.scale(1, Math.cos(piece.turn * 2));
  context.fillStyle = piece.color;
  context.fillRect(-piece.width / 2, -piece.height / 2, piece.width, piece.height);
  context.restore();
}

/** Lets confetti in the house's colours fall over everything below it, from the middle of its top edge. */
export function VantorelConfetti({ controller }: { controller: ConfettiController }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const element = canvas.current!;
    const context = element.getContext('2d')!;
    let pieces: Piece[] = [];
    let request = 0;
    let last = 0;

    const play = () => {
      const style = getComputedStyle(element);
      const token = (name: string) => style.getPropertyValue(name);
      const colors = [token('--color-accent'), token('--color-brand'), '#3fca90'];
      const sizes = [Number.parseFloat(token('--size100')), Number.parseFloat(token('--size200'))] as const;
      const throwPieces = () => pieces.push(...burst(element.clientWidth / 2, sizes, colors));

      const next = (now: number) => {
        const steps = Math.min(Math.round((now - last) / frame), 6);
        last = now;
        const ratio = window.devicePixelRatio;
        const [width, height] = [element.clientWidth, element.clientHeight];
        element.width = width * ratio;
        element.height = height * ratio;
        context.scale(ratio, ratio);
        for (let count = 0; count < steps; count++) {
          // A screen that can't keep up gets no new pieces.
          if (steps < 4 && controller.isPlaying && Math.random() < frequency) throwPieces();
          pieces.forEach(step);
        }
        pieces = pieces.filter((piece) => piece.y < height + 20);
        for (const piece of pieces) draw(context, piece);
        request = pieces.length > 0 || controller.isPlaying ? requestAnimationFrame(next) : 0;
      };

      throwPieces();
      if (request) return;
      last = performance.now();
      request = requestAnimationFrame(next);
    };

    const release = controller.onPlay(play);
    return () => {
      release();
      cancelAnimationFrame(request);
    };
  }, [controller]);
  return <canvas ref={canvas} aria-hidden className={look.confetti} />;
}
