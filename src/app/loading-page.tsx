import styles from './loading-page.module.css';

export function LoadingPage() {
  return (
    <div className={styles.page} role="status" aria-busy="true">
      <div className={styles.loader} />
    </div>
  );
}
