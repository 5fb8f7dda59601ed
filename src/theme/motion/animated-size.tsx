import { isValidElement, type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import styles from './animated-size.module.css';

interface Motion {
  /** In milliseconds. */
  duration?: number;
  axis?: 'height' | 'width';
}

/** Lets a box follow the size of what lies in it. */
function useAnimatedSize(
  box: RefObject<HTMLElement | null>,
  content: HTMLElement | null,
  { duration = 300, axis = 'height' }: Motion,
) {
  const size = useRef<number>(undefined);
  useLayoutEffect(() => {
    if (!content) return;
    let animation: Animation | undefined;
    const observer = new ResizeObserver(() => {
      const element = box.current!;
      const isMoving = animation?.playState === 'running';
      const from = isMoving ? element.getBoundingClientRect()[axis] : size.current;
      const to = content.getBoundingClientRect()[axis];
      if (to === size.current) return;
      size.current = to;
      if (from === undefined) return;
      animation?.cancel();
      animation = element.animate(
        { [axis]: [`${from}px`, `${to}px`], overflow: ['clip', 'clip'] },
        { duration, easing: 'ease-in-out' },
      );
    });
    observer.observe(content);
    return () => observer.disconnect();
  }, [box, content, duration, axis]);
}

export function VantorelAnimatedSize({ children, ...motion }: Motion & { children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null);
  const [content, setContent] = useState<HTMLDivElement | null>(null);
  useAnimatedSize(box, content, motion);
  return (
    <div ref={box} className={styles.box} data-axis={motion.axis}>
      <div ref={setContent}>{children}</div>
    </div>
  );
}

interface Shown {
  id: number;
  node: ReactNode;
}

const isSame = (one: ReactNode, other: ReactNode) =>
  isValidElement(one) && isValidElement(other)
    ? one.type === other.type && one.key === other.key
    : typeof one === typeof other && isValidElement(one) === isValidElement(other);

/** Cross-fades to its child when that is of another type or key, while the box takes the new size. */
export function AnimatedSizeSwitcher({ children, duration = 300 }: Motion & { children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null);
  const [content, setContent] = useState<HTMLDivElement | null>(null);
  const [shown, setShown] = useState<Shown>({ id: 0, node: children });
  const [leaving, setLeaving] = useState<readonly Shown[]>([]);
  const latest = useRef(children);
  useAnimatedSize(box, content, { duration });
  if (!isSame(shown.node, children)) {
    setLeaving([...leaving, { id: shown.id, node: latest.current }]);
    setShown({ id: shown.id + 1, node: children });
  }
  useLayoutEffect(() => {
    latest.current = children;
  }, [children]);
  return (
    <div ref={box} className={styles.box}>
      {leaving.map(({ id, node }) => (
        <div
          key={id}
          className={styles.leaving}
          inert
          style={{ animationDuration: `${duration}ms` }}
          onAnimationEnd={({ target, currentTarget }) => {
            if (target === currentTarget) setLeaving((all) => all.filter((one) => one.id !== id));
          }}
        >
          {node}
        </div>
      ))}
      <div
        key={shown.id}
        ref={setContent}
        className={shown.id > 0 ? styles.entering : undefined}
        style={{ animationDuration: `${duration}ms` }}
        data-current
      >
        {children}
      </div>
    </div>
  );
}
