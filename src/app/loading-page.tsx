/*
 * Fills the page with a loader and tells screen readers that it is busy.
 */
import { VantorelLoader } from '#theme/basics/loader';
import styles from './message-page.module.css';

export function LoadingPage() {
  return (
    <div className={`${styles.page} ${styles.loading}`} role="status" aria-busy="true">
      <VantorelLoader size="regular" />
    </div>
  );
}
