import { type MouseEvent, useEffect, useRef } from 'react';
import { sanitise, sanitiseMarkdown } from '#services/sanitiser';
import { classNames } from '../class-names';
import styles from './safe-html.module.css';

interface Props {
  text: string;
  className?: string;
  /** Links do nothing without it: they must not lead out of the app by themselves. */
  onLink?: (address: string) => void;
}

/** HTML from outside, in the app's light text. */
export function SafeHtml(props: Props) {
  return <SafeText {...props} read={sanitise} />;
}

/** Markdown from outside. Emphasis is bold, not italic. */
export function VantorelMarkdown({ className, ...props }: Props) {
  return <SafeText {...props} className={classNames(styles.markdown, className)} read={sanitiseMarkdown} />;
}

function SafeText({
  text,
  className,
  onLink,
  read,
}: Props & { read: (text: string) => Promise<DocumentFragment> }) {
  const element = useRef<HTMLDivElement>(null);
  useEffect(() => {
    let isCurrent = true;
    void read(text).then((fragment) => {
      if (isCurrent) element.current?.replaceChildren(fragment);
    });
    return () => {
      isCurrent = false;
    };
  }, [text, read]);

  const followLink = (event: MouseEvent) => {
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    if (link.href) onLink?.(link.href);
  };
  return <div ref={element} className={classNames(styles.text, className)} onClickCapture={followLink} />;
}
