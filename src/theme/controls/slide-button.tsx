import { type CSSProperties, type PointerEvent, type ReactNode, useRef, useState } from 'react';
import { classNames } from '../class-names';
import look from './slide-button.module.css';

export type SlideDirection = 'right';

export interface SlideButtonProps {
  label: ReactNode;
  knobChild: ReactNode;
  /** Shown in the knob once the action is confirmed, never before. */
  completedChild: ReactNode;
  height: string;
  radius: string;
  backgroundColor: string;
  knobColor: string;
  completedColor: string;
  /** The part of the track that the knob covers at rest. */
  restPosition: number;
  direction?: SlideDirection;
  onConfirm: () => void;
  'aria-label': string;
}

/** How far a finger moves before it drags: less is a tap. */
const slop = 8;
/** The knob ends this far beyond the finger: nobody hits a track's last pixel. */
const reach = 24;
const returnTime = 300;
/** What one press of a key moves at most. */
const step = 0.1;

/** A knob that goes with the finger along the track: the action is confirmed by letting go at the end. */
export function SlideButton({
  label,
  knobChild,
  completedChild,
  height,
  radius,
  backgroundColor,
  knobColor,
  completedColor,
  restPosition,
  onConfirm,
  'aria-label': name,
}: SlideButtonProps) {
  const start = useRef<number>(undefined);
  // The release reads where the finger is, not where the last drawing had it.
  const current = useRef<number>(undefined);
  const [position, setPosition] = useState<number>();
  const [confirmed, setConfirmed] = useState(false);

  const move = (next: number | undefined) => {
    current.current = next;
    setPosition(next);
  };
  const rest = () => {
    start.current = undefined;
    move(undefined);
  };
  const release = () => {
    const complete = current.current === 1;
    rest();
    if (!complete) return;
    setConfirmed(true);
    setTimeout(() => setConfirmed(false), returnTime);
    onConfirm();
  };
  const press = (event: PointerEvent<HTMLDivElement>) => {
    if (!event.isPrimary || event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    start.current = event.clientX;
  };
  const drag = ({ currentTarget, clientX }: PointerEvent<HTMLDivElement>) => {
    if (start.current === undefined) return;
    if (current.current === undefined && Math.abs(clientX - start.current) < slop) return;
    const { left, width } = currentTarget.getBoundingClientRect();
    move(Math.min(Math.max((clientX + reach - left) / width, 0), 1));
  };

  const style = {
    '--slide-height': height,
    '--slide-radius': radius,
    '--slide-track': backgroundColor,
    '--slide-knob': knobColor,
    '--slide-completed': completedColor,
    '--slide-rest': restPosition,
    '--slide': position,
  } as CSSProperties;
  return (
    <div
      className={classNames(look.track, position !== undefined && look.dragged, confirmed && look.confirmed)}
      style={style}
      onPointerDown={press}
      onPointerMove={drag}
      onPointerUp={release}
      onPointerCancel={rest}
    >
      <div aria-hidden className={look.label}>
        {label}
      </div>
      <div aria-hidden className={look.knob}>
        <div className={look.content}>{knobChild}</div>
        <div className={classNames(look.content, look.completed)}>{completedChild}</div>
      </div>
      <input
        type="range"
        className={look.keys}
        aria-label={name}
        min={0}
        max={100}
        step={step * 100}
        value={Math.round((position ?? restPosition) * 100)}
        onChange={(event) => {
          const most = Math.round(((position ?? restPosition) + step) * 100);
          move(Math.min(event.currentTarget.valueAsNumber, most) / 100);
          if (current.current === 1) release();
        }}
        onBlur={rest}
      />
    </div>
  );
}
