/*
 * Lays out an icon, a title and a text, one after the other, and places whatever the caller passes
 * as children below them.
 */
import type { ReactNode } from 'react';
import { VantorelCircleIcon } from '#theme/basics/circle-icon';
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import styles from './step-message.module.css';

interface Props {
  /**
   * Has to be a name that both icon components take, as inCircle decides which of them gets it.
   */
  icon: VantorelIconsType;
  /** For how something ended. */
  inCircle?: boolean;
  title: string;
  text: string;
  children?: ReactNode;
}

/** A step's page that has more to say than to ask. */
export function StepMessage({ icon, inCircle = false, title, text, children }: Props) {
  return (
    <div className={styles.message}>
      {inCircle ? (
        <VantorelCircleIcon radius={6} icon={icon} iconSize={6} />
      ) : (
        <VantorelIcon icon={icon} size={48} />
      )}
      <VantorelLabel as="h2" text={title} size="titleEdito" medium textAlign="center" />
      <VantorelLabel as="p" text={text} size="paragraph500" textAlign="center" />
      {children}
    </div>
  );
}
