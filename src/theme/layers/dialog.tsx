import type { ReactNode } from 'react';
import { useLayer, useNavigator } from '#navigation/react';
import { VantorelLabel } from '../basics/label';
import { CloseButton } from '../controls/close-button';
import styles from './dialog.module.css';

interface Props {
  title?: string;
  children: ReactNode;
  /** Called before the cross closes the popup that the dialog lies in. */
  onClose?: () => void;
}

/** The inner layout of a confirmation card. */
export function VantorelDialog({ title, children, onClose }: Props) {
  const navigator = useNavigator();
  const { id } = useLayer();
  const close = () => {
    onClose?.();
    navigator.close(id);
  };
  return (
    <div className={styles.dialog}>
      <div className={styles.header}>
        <span className={styles.side} />
        {title && (
          <VantorelLabel as="h2" text={title} size="titleEdito" medium letterSpacing={1} textAlign="center" />
        )}
        <CloseButton onTap={close} />
      </div>
      <div className={styles.body}>{children}</div>
    </div>
  );
}
