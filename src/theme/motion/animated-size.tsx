import {
  isValidElement,
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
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

/** How late a busy phone may begin to move what leaves, in milliseconds. */
const longestDelay = 1000;

interface Shown {
  id: number;
  node: ReactNode;
}

const isSame = (one: ReactNode, other: ReactNode) =>
  isValidElement(one) && isValidElement(other)
    ? one.type === other.type && one.key === other.key
    : typeof one === typeof other && isValidElement(one) === isValidElement(other);

interface SwitcherProps extends Motion {
  /** The upper edge stays in its place meanwhile, in place of the middle. */
  align?: 'start';
  children: ReactNode;
}

/** Cross-fades to its child when that is of another type or key, while the box takes the new size. */
export function AnimatedSizeSwitcher({ children, duration = 300, align }: SwitcherProps) {
  const box = useRef<HTMLDivElement>(null);
  const [content, setContent] = useState<HTMLDivElement | null>(null);
  const [shown, setShown] = useState<Shown>({ id: 0, node: children });
  const [leaving, setLeaving] = useState<readonly Shown[]>([]);
  useAnimatedSize(box, content, { duration });
  if (shown.node !== children) {
    const isNew = !isSame(shown.node, children);
    if (isNew) setLeaving([...leaving, shown]);
    setShown({ id: isNew ? shown.id + 1 : shown.id, node: children });
  }
  const remove = (id: number) => setLeaving((all) => all.filter((one) => one.id !== id));
  // Below another page nothing moves, and no end of it is told.
  const isLeaving = leaving.length > 0;
  useEffect(() => {
    if (!isLeaving) return;
    const timer = setTimeout(() => setLeaving([]), duration + longestDelay);
    return () => clearTimeout(timer);
  }, [isLeaving, duration]);
  return (
    <div ref={box} className={styles.box} style={{ alignContent: align }}>
      {/* One list, so that what leaves keeps its state. */}
      {[...leaving, shown].map(({ id, node }) => {
        const isCurrent = id === shown.id;
        return (
          <div
            key={id}
            ref={isCurrent ? setContent : undefined}
            className={isCurrent ? (id > 0 ? styles.entering : undefined) : styles.leaving}
            style={{ animationDuration: `${duration}ms` }}
            inert={!isCurrent}
            data-current={isCurrent || undefined}
            onAnimationEnd={({ target, currentTarget }) => {
              if (!isCurrent && target === currentTarget) remove(id);
            }}
          >
            {node}
          </div>
        );
      })}
    </div>
  );
}
