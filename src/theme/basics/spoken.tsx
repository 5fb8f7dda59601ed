import styles from './spoken.module.css';

/** A text for the ear only; as a status it is read out whenever it changes. */
export function Spoken({ text, role }: { text: string; role?: 'status' }) {
  return (
    <span role={role} className={styles.spoken}>
      {text}
    </span>
  );
}
