/** Tells whether who uses a control tries the same thing again. */
export type Attempt = (control: Element) => boolean;

let lastUsed: Element | undefined;

/** What the user is at: the control that they used last, and the buttons that still wait for an answer. */
export function currentAttempt(): Attempt {
  const waiting = 'document' in globalThis ? document.querySelectorAll('button[aria-busy=true]') : [];
  const controls = [...(lastUsed ? [lastUsed] : []), ...waiting];
  // A dialog that is opened anew has new buttons, of the same names.
  const isLike = (one: Element, other: Element) =>
    one === other || (!one.isConnected && one.textContent !== '' && one.textContent === other.textContent);
  return (control) => controls.some((one) => isLike(one, control));
}

/** Hears of each button that is tapped and each field that is confirmed, before they do. */
export function onUse(hear: (control: Element) => void): () => void {
  const use = (event: Event) => {
    if (event instanceof KeyboardEvent && event.key !== 'Enter') return;
    const { type, target } = event;
    if (!(target instanceof Element)) return;
    const control = type === 'click' ? target.closest('button') : target;
    // What a message offers itself stands for what has failed.
    if (!control || control.closest('[role=alert]')) return;
    // Who types may not have read yet what they have been told.
    if (type !== 'input') hear(control);
    lastUsed = control;
  };
  const events = ['click', 'input', 'keydown'];
  for (const event of events) window.addEventListener(event, use, true);
  return () => {
    for (const event of events) window.removeEventListener(event, use, true);
  };
}
