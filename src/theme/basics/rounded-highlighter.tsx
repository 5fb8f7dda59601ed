/*
 * Sets a short text in medium weight inside a highlighted shape from the style sheet.
 */
import { VantorelLabel } from './label';
import styles from './rounded-highlighter.module.css';

export function RoundedHighlighter({ text }: { text: string }) {
  return (
    <span className={styles.highlighter}>
      <VantorelLabel text={text} size="paragraph600" medium />
    </span>
  );
}
