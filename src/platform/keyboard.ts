const touch = globalThis.matchMedia?.('(any-pointer: coarse)');
const tallest = new Map<number, number>();

const measure = () => {
  const { visualViewport: visible, innerHeight, innerWidth } = window;
  if (!visible || visible.scale > 1.01) return;
  tallest.set(innerWidth, Math.max(tallest.get(innerWidth) ?? 0, innerHeight));
  const covered = Math.max(0, Math.round(innerHeight - visible.height - visible.offsetTop));
  // Some web views shrink the whole window instead of covering its lower part.
  const lost = covered + tallest.get(innerWidth)! - innerHeight;
  const types = document.activeElement?.matches('input, textarea, [contenteditable]') ?? false;
  const { documentElement: root } = document;
  root.style.setProperty('--keyboard', `${covered}px`);
  root.toggleAttribute('data-keyboard', lost > 120 && types && touch.matches);
};

/** The keyboard has taken room: what is being typed in must not lie under it. */
const measureAndReveal = () => {
  measure();
  if (document.documentElement.hasAttribute('data-keyboard'))
    document.activeElement?.scrollIntoView({ block: 'nearest' });
};

/** A tap takes the focus before it counts: nothing may move away under it. */
const measureAfterTap = () => void setTimeout(measure, 150);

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
  measure();
  return () => {
    visualViewport?.removeEventListener('resize', measureAndReveal);
    visualViewport?.removeEventListener('scroll', measure);
    document.removeEventListener('focusin', measureAfterTap);
    document.removeEventListener('focusout', measureAfterTap);
  };
}
