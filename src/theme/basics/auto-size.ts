import { type RefObject, useEffect } from 'react';

const smallest = 12;

function shrink(element: HTMLElement) {
  element.style.fontSize = '';
  element.removeAttribute('data-tight');
  const text = document.createRange();
  text.selectNodeContents(element);
  // A fraction of a pixel is enough to cut the text off; `scrollWidth` is rounded.
  const widthOf = (box: Range | Element) => box.getBoundingClientRect().width;
  const overflows = () =>
    widthOf(text) > widthOf(element) + 0.01 || element.scrollHeight > element.clientHeight + 1;
  if (!overflows()) return;
  let size = Number.parseFloat(getComputedStyle(element).fontSize);
  while (size > smallest && overflows()) {
    size = Math.max(size - 1, smallest);
    element.style.fontSize = `${size}px`;
  }
  // For owners that would rather cut something else.
  element.toggleAttribute('data-tight', overflows());
}

const settled = new WeakMap<HTMLElement, number>();

function refit(label: HTMLElement) {
  shrink(label);
  settled.set(label, label.offsetWidth);
}

// Observed sizes arrive after layout and before paint, so nothing is drawn too large first.
let observer: ResizeObserver | undefined;
const labels = new Map<Element, Set<HTMLElement>>();

function fitIn(spaces: Iterable<Element>) {
  for (const space of spaces) labels.get(space)?.forEach(refit);
}

/** A neighbour that grew took room from the label. Shrinking here would change what is just being observed. */
function fitAgain(label: HTMLElement) {
  if (settled.has(label) && label.offsetWidth !== settled.get(label))
    requestAnimationFrame(() => refit(label));
}

function observe(label: HTMLElement) {
  if (!observer) {
    observer = new ResizeObserver((entries) => {
      const targets = new Set(entries.map(({ target }) => target as HTMLElement));
      fitIn(targets);
      targets.forEach(fitAgain);
    });
    document.fonts.addEventListener('loadingdone', () => fitIn(labels.keys()));
  }
  const space = label.parentElement ?? label;
  const group = labels.get(space) ?? new Set();
  labels.set(space, group.add(label));
  observer.unobserve(space);
  observer.observe(space);
  observer.observe(label);
  return () => {
    group.delete(label);
    observer?.unobserve(label);
    if (group.size > 0) return;
    labels.delete(space);
    observer?.unobserve(space);
  };
}

/** Shrinks the element's text in steps of 1 px, down to 12, until it fits. */
export function useAutoSize(ref: RefObject<HTMLElement | null>, enabled: boolean, text: string) {
  useEffect(() => {
    void text;
    return enabled && ref.current ? observe(ref.current) : undefined;
  }, [ref, enabled, text]);
}
