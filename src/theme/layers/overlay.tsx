import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { type S, useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import styles from './overlay.module.css';

interface Props {
  /** How what lies on the barrier comes and goes. */
  motion: 'rise' | 'appear' | 'lift';
  barrier?: 'light' | 'dark';
  /** What a screen reader calls it; the first heading in it unless given. */
  label?: string | ((s: S) => string);
  /** Whether a tap beside it or Escape closes it; Back always does. */
  dismissible?: boolean;
  children: ReactNode;
}

/** What sheets, popups and dialogs share: the barrier, the motion and the ways of closing. */
export function Overlay({ motion, barrier = 'light', label, dismissible = true, children }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id, closing } = useLayer();
  const content = useRef<HTMLDivElement>(null);

  useLayoutEffect(() => {
    const element = content.current!;
    element.ariaLabel ??= element.querySelector('h1, h2')?.textContent ?? null;
    if (!element.contains(document.activeElement)) element.focus({ preventScroll: true });
  }, []);

  useEffect(() => {
    if (!dismissible) return;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.defaultPrevented || navigator.top?.id !== id) return;
      event.preventDefault();
      navigator.close(id);
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [dismissible, id, navigator]);

  return (
    <div className={styles.overlay} data-motion={motion} data-closing={closing || undefined}>
      <button
        type="button"
        tabIndex={-1}
        aria-label={s.close}
        className={styles.barrier}
        data-barrier={barrier}
        disabled={!dismissible}
        onClick={() => navigator.close(id)}
      />
      <div
        ref={content}
        className={styles.content}
        // What lies below is inert. As a modal dialog it would also silence the messages above it in WebKit.
        role="dialog"
        aria-label={typeof label === 'function' ? label(s) : label}
        tabIndex={-1}
      >
        {children}
      </div>
    </div>
  );
}
