/*
 * Gives its content a tap surface in one of three shapes: a plain div when there is nothing to
 * call, a button around the content, or a button beside it for content with buttons of its own.
 * Both button shapes share the same click and ripple handlers. Colours and the point of the ripple
 * reach the style sheet as custom properties.
 */
import type { ComponentPropsWithRef, CSSProperties, PointerEvent, ReactNode } from 'react';
import { useRef } from 'react';
import { classNames } from '../class-names';
import look from './tap.module.css';

export interface TapProps extends Omit<ComponentPropsWithRef<'button'>, 'onClick' | 'onDoubleClick'> {
  children?: ReactNode;
  onTap?: () => void;
  onDoubleTap?: () => void;
  padding?: string;
  hoverColor?: string;
  highlightColor?: string;
  splashColor?: string;
  borderRadius?: string;
  /**
   * For content that has buttons of its own, as a tile with a heart: the tap surface lies under it.
   * It needs an `aria-label`, as it holds no text.
   */
  holdsTaps?: boolean;
}

/**
 * In milliseconds. With `onDoubleTap` set, a single tap is reported this much later.
 */
const doubleTapTime = 300;

/** The touch surface of everything that can be tapped: a native button with highlight and ripple. */
export function Tap({
  children,
  onTap,
  onDoubleTap,
  padding,
  hoverColor,
  highlightColor,
  splashColor,
  borderRadius,
  holdsTaps = false,
  className,
  style,
  ref,
  ...attributes
}: TapProps) {
  // Holds the timer of a first tap that waits for a second; undefined means that none waits. It is
  // a ref, as a change needs no render.
  const firstTap = useRef<ReturnType<typeof setTimeout>>(undefined);
  const colours = {
    '--tap-hover': hoverColor,
    '--tap-highlight': highlightColor,
    '--tap-splash': splashColor,
  } as CSSProperties;
  const shape: CSSProperties = { padding, borderRadius, ...style };

  // Without a handler there must be no button to focus or press, and `type` and `disabled` mean
  // nothing on a div.
  if (!onTap && !onDoubleTap) {
    const { type: _type, disabled: _disabled, ...rest } = attributes;
    return (
      <div
        {...(rest as ComponentPropsWithRef<'div'>)}
        className={classNames(look.tap, className)}
        style={shape}
      >
        {children}
      </div>
    );
  }

  const click = () => {
    // Without a double tap to wait for, the tap is reported at once.
    if (!onDoubleTap) return onTap?.();
    if (firstTap.current === undefined) {
      firstTap.current = setTimeout(() => {
        firstTap.current = undefined;
        onTap?.();
      }, doubleTapTime);
      return;
    }
    // A second tap in time cancels the first: taps at 0 and 200 ms call `onDoubleTap` once and
    // `onTap` not at all.
    clearTimeout(firstTap.current);
    firstTap.current = undefined;
    onDoubleTap();
  };
  const startRipple = (event: PointerEvent<HTMLButtonElement>) => {
    // The handlers are spread after the attributes and replace the caller's `onPointerDown`, so it
    // is called from here.
    attributes.onPointerDown?.(event);
    const { currentTarget, clientX, clientY } = event;
    const { left, top } = currentTarget.getBoundingClientRect();
    // The ripple starts under the finger, measured from the button's corner: clientX 130 on a
    // button at left 100 gives 30px.
    currentTarget.style.setProperty('--tap-x', `${clientX - left}px`);
    currentTarget.style.setProperty('--tap-y', `${clientY - top}px`);
  };
  const handlers = { onClick: click, onPointerDown: startRipple };

  if (holdsTaps) {
    return (
      <div className={classNames(look.tap, look.holder, className)} style={shape}>
        <button
          type="button"
          {...attributes}
          {...handlers}
          ref={ref}
          className={classNames(look.surface, look.live)}
          style={colours}
        />
        {children}
      </div>
    );
  }
  return (
    <button
      type="button"
      {...attributes}
      {...handlers}
      ref={ref}
      className={classNames(look.tap, look.live, className)}
      style={{ ...colours, ...shape }}
    >
      {children}
    </button>
  );
}
