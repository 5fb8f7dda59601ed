/*
 * Draws shimmering bars and a 91 by 91 square in the frame of a sale card, marked busy for
 * assistive technology. It borrows the stylesheet of the real card, so a change to those classes
 * moves both.
 */
import { ShimmerContainer, ShimmerText } from '#theme/basics/shimmer';
import { CardContainer } from '../tiles/card-container';
import styles from './sale-card.module.css';

/**
 * A CSS variable, so the bars follow the text size.
 */
const lineHeight = 'var(--font-size-paragraph500)';

/** The shape of a sale's card while sales load. */
export function LoadingSaleCard() {
  return (
    <CardContainer>
      <div className={styles.card} aria-busy>
        <ShimmerText height="var(--font-size-paragraph600)" />
        <div className={styles.body}>
          <ShimmerContainer width={91} height={91} />
          <div className={styles.information}>
            <ShimmerText height={lineHeight} />
            <ShimmerText height={lineHeight} />
            <ShimmerText height={lineHeight} />
          </div>
        </div>
      </div>
    </CardContainer>
  );
}
