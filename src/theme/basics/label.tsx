import { type CSSProperties, useRef } from 'react';
import { classNames } from '../class-names';
import type { VantorelLabelSize } from '../theme';
import { useAutoSize } from './auto-size';
import { cleanHtmlTags } from './clean-html';
import look from './label.module.css';

export interface VantorelLabelProps {
  /** May hold HTML: it is shown as plain text. */
  text: string;
  size: VantorelLabelSize;
  color?: string;
  underline?: boolean;
  underlineColor?: string;
  overflow?: 'ellipsis' | 'clip' | 'visible';
  textAlign?: 'start' | 'center' | 'end' | 'justify';
  maxLines?: number;
  /** Shrinks the text, down to 12 px, until it fits. */
  autoSize?: boolean;
  /** Weight 500 instead of 400. */
  medium?: boolean;
  italic?: boolean;
  letterSpacing?: number;
  /** What the text is to a screen reader: a heading, a paragraph, the label of a field. */
  as?: 'span' | 'p' | 'h1' | 'h2' | 'h3' | 'label';
  htmlFor?: string;
  id?: string;
  'aria-hidden'?: boolean;
  className?: string;
}

export function VantorelLabel({
  text,
  size,
  color,
  underline = false,
  underlineColor,
  overflow,
  textAlign,
  maxLines,
  autoSize = false,
  medium = false,
  italic = false,
  letterSpacing = 0,
  as: Element = 'span',
  className,
  ...attributes
}: VantorelLabelProps) {
  const ref = useRef<HTMLElement>(null);
  useAutoSize(ref, autoSize, text);
  const lines = maxLines ?? (overflow === 'ellipsis' ? 1 : undefined);
  const style: CSSProperties = {};
  if (color) style.color = color;
  if (textAlign) style.textAlign = textAlign;
  if (underline && underlineColor) style.textDecorationColor = underlineColor;
  if (letterSpacing && !autoSize) style.letterSpacing = letterSpacing;
  if (lines && lines > 1) style.WebkitLineClamp = lines;
  return (
    <Element
      {...attributes}
      ref={ref as never}
      style={style}
      className={classNames(
        look.label,
        look[size],
        medium && look.medium,
        italic && look.italic,
        underline && look.underline,
        lines === 1 && look.oneLine,
        lines !== undefined && lines > 1 && look.lines,
        overflow === 'ellipsis' && look.ellipsis,
        className,
      )}
    >
      {/* Browsers draw the line separator as a glyph instead of breaking the line. */}
      {cleanHtmlTags(text).replaceAll('\u2028', '\n')}
    </Element>
  );
}
