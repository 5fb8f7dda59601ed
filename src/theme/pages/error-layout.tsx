/*
 * Shows an alert with a cross, a heading that is the same for every error, a message and, only
 * when onRetry is given, a button that calls it.
 */
import { useTexts } from '#l10n/s';
import { VantorelIcon } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { classNames } from '../class-names';
import { VantorelButton } from '../controls/button';
import styles from './error-layout.module.css';

interface Props {
  message?: string;
  onRetry?: () => void;
  /** Takes the whole height around it. */
  expanded?: boolean;
}

/** Stands where something should be that did not load. */
export function ErrorLayout({ message, onRetry, expanded = false }: Props) {
  const s = useTexts();
  // Only a message that is null or undefined gives way to the generic text; an empty string is
  // kept and leaves the paragraph blank.
  return (
    <div role="alert" className={classNames(styles.panel, expanded && styles.expanded)}>
      <VantorelIcon icon="cross" size={40} />
      <VantorelLabel text={s.errorWhileLoading} size="title50" medium as="h2" textAlign="center" />
      <VantorelLabel text={message ?? s.genericError} size="paragraph500" as="p" textAlign="center" />
      {onRetry && <VantorelButton type="primary" size="expanded" label={s.retry} onTap={onRetry} />}
    </div>
  );
}
