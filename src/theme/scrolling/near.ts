const callbacks = new WeakMap<Element, () => void>();
const observers = new WeakMap<Element | Document, IntersectionObserver>();

/** Pages cut off what lies beyond them, so that nothing there is near for the window. */
function observerFor(root: Element | Document): IntersectionObserver {
  const known = observers.get(root);
  if (known) return known;
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { isIntersecting, target } of entries) {
        if (!isIntersecting) continue;
        observer.unobserve(target);
        callbacks.get(target)?.();
      }
    },
    { root, rootMargin: '400px', scrollMargin: '400px' },
  );
  observers.set(root, observer);
  return observer;
}

/** Calls back once, when the element is on screen or about to be. */
export function whenNear(element: Element, callback: () => void): () => void {
  const observer = observerFor(element.closest('[data-layer]') ?? document);
  callbacks.set(element, callback);
  observer.observe(element);
  return () => observer.unobserve(element);
}
