import { classNames } from '../class-names';
import { VantorelIcon } from './icon';
import look from './shimmer.module.css';

export interface ShimmerProps {
  height?: number | string;
  width?: number | string;
  radius?: number | string;
}

/** A grey box with a light running over it, where content is still on its way. */
export function ShimmerContainer({ height, width, radius }: ShimmerProps) {
  return <div aria-hidden className={look.container} style={{ height, width, borderRadius: radius }} />;
}

export function ShimmerText({ height, width, radius }: ShimmerProps) {
  const pill = typeof height === 'number' ? height / 2 : height && `calc(${height} / 2)`;
  return <ShimmerContainer height={height} width={width} radius={radius ?? pill ?? 'var(--size800)'} />;
}

/** Where the card of a lot or a sale will be. */
export function ShimmerCard({ height, width }: { height: number | string; width?: number | string }) {
  return (
    <div aria-hidden className={look.card} style={{ height, width }}>
      <ShimmerText width={32} height={16} />
      <div className={look.foot}>
        <div className={look.texts}>
          <ShimmerText width={90} height={8} />
          <ShimmerText width={62} height={12} />
        </div>
        <VantorelIcon icon="heartEmpty" className={look.icon} />
      </div>
    </div>
  );
}

/** Where the row of a section picker will be. */
export function ShimmerPicker() {
  return (
    <div aria-hidden className={look.picker}>
      <ShimmerText width={150} height={12} />
      <VantorelIcon icon="arrowRight" className={classNames(look.icon, look.down)} />
    </div>
  );
}
