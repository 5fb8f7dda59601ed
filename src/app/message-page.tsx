/*
 * Draws a text with one button below it, both worded by the caller. It keeps no state: a tap goes
 * straight to `onAction`.
 */
import { VantorelGap } from '#theme/basics/gap';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import styles from './message-page.module.css';

/** A page with nothing but a message and the way on. */
export function MessagePage(props: { text: string; action: string; onAction: () => void }) {
  // The `alert` role lets screen readers announce the text when it appears, without moving the
  // focus.
  return (
    <div className={styles.page} role="alert">
      <VantorelLabel text={props.text} size="paragraph400" textAlign="center" as="p" />
      <VantorelGap spacing={5} />
      <VantorelButton
        type="primary"
        size="expanded"
        labelSize="button500"
        label={props.action}
        onTap={props.onAction}
      />
    </div>
  );
}
