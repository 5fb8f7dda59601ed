import look from '../basics/placeholder.module.css';
import { ShimmerContainer } from '../basics/shimmer';
import { classNames } from '../class-names';

export type ImagePlaceholderMode = 'loading' | 'error';

/** Stands in for a picture that is loading or failed, in all the space there is. */
export function ImagePlaceholder({ mode }: { mode: ImagePlaceholderMode }) {
  if (mode === 'loading') {
    return (
      <div className={look.image}>
        <ShimmerContainer />
      </div>
    );
  }
  return (
    <div className={classNames(look.image, look.error)}>
      <svg aria-hidden viewBox="0 0 24 24" className={look.mark}>
        <path fillRule="evenodd" d="M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zm-1 5h2v6h-2zm0 8h2v2h-2z" />
      </svg>
    </div>
  );
}
