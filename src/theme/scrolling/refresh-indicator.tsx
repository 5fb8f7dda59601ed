import { type CSSProperties, type ReactNode, type TouchEvent, useRef, useState } from 'react';
import { classNames } from '../class-names';
import look from './refresh-indicator.module.css';

export interface VantorelRefreshIndicatorProps {
  children: ReactNode;
  onRefresh: () => Promise<unknown>;
  /** `onEdge`: a pull starts only when the list is already at its top. */
  triggerMode?: 'onEdge' | 'anywhere';
}

/** How far to pull until letting go refreshes. */
const distance = 100;

/** The list that a touch would scroll. */
function scrollerOf(target: Element): Element | undefined {
  for (let element: Element | null = target; element; element = element.parentElement) {
    const { overflowY } = getComputedStyle(element);
    if (overflowY === 'auto' || overflowY === 'scroll') return element;
  }
  return undefined;
}

/** Pulling its scrollable child down at the top refreshes it; the spinner stays until that is done. */
export function VantorelRefreshIndicator({
  children,
  onRefresh,
  triggerMode = 'onEdge',
}: VantorelRefreshIndicatorProps) {
  const touch = useRef<{ x: number; y: number; scroller: Element | undefined; isPull: boolean }>(undefined);
  const pulled = useRef(0);
  const [pull, setPull] = useState(0);
  const [refreshing, setRefreshing] = useState(false);
  const follow = (next: number) => {
    pulled.current = next;
    setPull(next);
  };

  const start = (event: TouchEvent) => {
    touch.current = undefined;
    if (refreshing || event.touches.length > 1) return;
    const scroller = scrollerOf(event.target as Element);
    const isAtTop = !scroller || scroller.scrollTop <= 0;
    if (triggerMode === 'onEdge' && !isAtTop) return;
    const { clientX: x, clientY: y } = event.touches[0]!;
    touch.current = { x, y, scroller, isPull: false };
  };
  const move = (event: TouchEvent) => {
    const from = touch.current;
    if (!from) return;
    const { clientX: x, clientY: y } = event.touches[0]!;
    // A list on its way to the top, or a finger on its way up, pulls nothing yet.
    if ((from.scroller && from.scroller.scrollTop > 0) || y < from.y) {
      Object.assign(from, { x, y });
      if (pulled.current) follow(0);
      return;
    }
    if (!from.isPull) {
      const isSideways = Math.abs(x - from.x) > y - from.y;
      if (isSideways && Math.abs(x - from.x) > 10) touch.current = undefined;
      if (isSideways || y - from.y < 10) return;
      from.isPull = true;
    }
    follow(Math.min((y - from.y) / distance, 1.5));
  };
  const end = async () => {
    touch.current = undefined;
    const isFar = pulled.current >= 1;
    follow(0);
    if (!isFar) return;
    setRefreshing(true);
    try {
      await onRefresh();
    } finally {
      setRefreshing(false);
    }
  };

  return (
    <div
      className={look.area}
      aria-busy={refreshing || undefined}
      onTouchStart={start}
      onTouchMove={move}
      onTouchEnd={end}
      onTouchCancel={() => {
        touch.current = undefined;
        follow(0);
      }}
    >
      {children}
      <div
        aria-hidden
        className={classNames(look.disc, pull > 0 && look.pulled, refreshing && look.refreshing)}
        style={{ '--pull': pull } as CSSProperties}
      >
        <svg viewBox="0 0 20 20" className={look.ring}>
          <circle cx="10" cy="10" r="8.75" />
        </svg>
      </div>
    </div>
  );
}
