/*
 * Reads a text into a document fragment through an asynchronous sanitiser and puts the result into
 * a div by hand, outside React's own rendering. Both exported components only choose the reader
 * and the classes; the rest is shared. Pictures are parted from their addresses before the
 * fragment enters the page. If the reader's code is not loaded, a replacement is shown until its
 * fetch clears the error, and that runs the effect again.
 */
import { type MouseEvent, useEffect, useRef, useState } from 'react';
import { CodeNotLoaded } from '#platform/on-demand';
import { showPicture } from '#services/picture-addresses';
import { cacheManagerProvider } from '#services/pictures';
import { sanitise, sanitiseMarkdown } from '#services/sanitiser';
import { useContainer } from '#state/react';
import { classNames } from '../class-names';
import { MissingCode } from './missing-code';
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
  const cache = useContainer().read(cacheManagerProvider('sale'));
  const element = useRef<HTMLDivElement>(null);
  const [missing, setMissing] = useState<CodeNotLoaded>();
  useEffect(() => {
    // A slow read may end after the text has changed or the component is gone; its result is then
    // dropped.
    let isCurrent = true;
    const show = async () => {
      try {
        const fragment = await read(text);
        if (!isCurrent) return;
        for (const picture of fragment.querySelectorAll('img')) {
          // The address is read before it is removed, as showPicture needs it and the element must
          // not keep it.
          const { src } = picture;
          picture.removeAttribute('src');
          if (src) void showPicture(picture, cache, src);
        }
        element.current?.replaceChildren(fragment);
      } catch (error) {
        if (!(error instanceof CodeNotLoaded)) throw error;
        if (isCurrent) setMissing(error);
      }
    };
    if (!missing) void show();
    return () => {
      isCurrent = false;
    };
  }, [text, read, missing, cache]);

  const followLink = (event: MouseEvent) => {
    // A tap may land on an element inside the link, such as bold text, so the link is looked for
    // upwards.
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    if (link.href) onLink?.(link.href);
  };
  if (missing) return <MissingCode code={missing} onFetched={() => setMissing(undefined)} />;
  return <div ref={element} className={classNames(styles.text, className)} onClickCapture={followLink} />;
}
