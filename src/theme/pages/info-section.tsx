/*
 * Puts one text into a paragraph inside a styled block, with no state of its own.
 */
import { VantorelLabel } from '../basics/label';
import styles from './info-section.module.css';

/** A hint between two lines. */
export function VantorelInfoSection({ text }: { text: string }) {
  return (
    <div className={styles.section}>
      <VantorelLabel as="p" text={text} size="paragraph500" />
    </div>
  );
}
