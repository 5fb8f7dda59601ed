const touch = globalThis.matchMedia?.('(any-pointer: coarse)');
const tallest = new Map<number, number>();
/** A finger is on the screen, or its tap may still have to count. */
let isTouched = false;
let lifted: ReturnType<typeof setTimeout>;

export const isKeyboardOpen = () => document.documentElement.hasAttribute('data-keyboard');

const measure = (): boolean => {
  const { visualViewport: visible, innerHeight, innerWidth } = window;
  if (!visible || visible.scale > 1.01) return false;
  tallest.set(innerWidth, Math.max(tallest.get(innerWidth) ?? 0, innerHeight));
  const covered = Math.max(0, Math.round(innerHeight - visible.height - visible.offsetTop));
  // Some web views shrink the whole window instead of covering its lower part.
  const lost = covered + tallest.get(innerWidth)! - innerHeight;
  const types = document.activeElement?.matches('input, textarea, [contenteditable]') ?? false;
  const isOpen = lost > 120 && types && touch.matches;
  // What gives way to the keyboard would come back under the finger.
  if (isTouched && !isOpen && isKeyboardOpen()) return false;
  const { documentElement: root } = document;
  root.style.setProperty('--keyboard', `${covered}px`);
  root.toggleAttribute('data-keyboard', isOpen);
  return isOpen;
};

/** The keyboard has taken room: what is being typed in must not lie under it. */
const measureAndReveal = () => {
  if (measure()) document.activeElement?.scrollIntoView({ block: 'nearest' });
};

/** A tap takes the focus before it counts: nothing may move away under it. */
const measureAfterTap = () => void setTimeout(measure, 150);

const holdStill = () => {
  clearTimeout(lifted);
  isTouched = true;
};

const letMove = () => {
  clearTimeout(lifted);
  lifted = setTimeout(() => {
    isTouched = false;
    if (isKeyboardOpen()) measure();
  }, 150);
};

/** Tells when the on-screen keyboard has come or gone. */
export function watchKeyboard(tell: () => void): () => void {
  const observer = new MutationObserver(tell);
  observer.observe(document.documentElement, { attributeFilter: ['data-keyboard'] });
  return () => observer.disconnect();
}

/**
 * Keeps `--keyboard` (how much of the page the on-screen keyboard covers) and the attribute `data-keyboard`
 * (it is shown) on the root element.
 */
export function followKeyboard(): () => void {
  const { visualViewport } = window;
  visualViewport?.addEventListener('resize', measureAndReveal);
  visualViewport?.addEventListener('scroll', measure);
  document.addEventListener('focusin', measureAfterTap);
  document.addEventListener('focusout', measureAfterTap);
  window.addEventListener('pointerdown', holdStill, true);
  window.addEventListener('pointerup', letMove, true);
  window.addEventListener('pointercancel', letMove, true);
  measure();
  return () => {
    visualViewport?.removeEventListener('resize', measureAndReveal);
    visualViewport?.removeEventListener('scroll', measure);
    document.removeEventListener('focusin', measureAfterTap);
    document.removeEventListener('focusout', measureAfterTap);
    window.removeEventListener('pointerdown', holdStill, true);
    window.removeEventListener('pointerup', letMove, true);
    window.removeEventListener('pointercancel', letMove, true);
  };
}
