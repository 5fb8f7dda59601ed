/*
 * Draws an icon, a title and, when given, a description and an action, all from its props. The
 * same items go into one of two frames: with onRefresh into EmptyRefresh, which can be pulled,
 * without it into a plain block.
 */
import type { ReactNode } from 'react';
import { VantorelIcon, type VantorelIconsType } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { classNames } from '../class-names';
import { colors } from '../colors';
import { EmptyRefresh } from './empty-refresh';
import look from './empty-state.module.css';

export interface EmptyStateProps {
  icon: VantorelIconsType;
  title: string;
  description?: string;
  action?: ReactNode;
  onRefresh?: () => Promise<unknown>;
}

export function EmptyState({ icon, title, description, action, onRefresh }: EmptyStateProps) {
  // An empty description counts as none, so no empty paragraph is drawn for it.
  const items = (
    <>
      <VantorelIcon icon={icon} size={32} color={colors.grey200} />
      <VantorelLabel as="h2" size="titleEdito" medium letterSpacing={1} textAlign="center" text={title} />
      {description && <VantorelLabel as="p" size="paragraph500" textAlign="center" text={description} />}
      {action}
    </>
  );
  if (onRefresh) {
    return (
      <EmptyRefresh insets="0 48px" onRefresh={onRefresh}>
        {items}
      </EmptyRefresh>
    );
  }
  return <div className={classNames(look.items, look.still)}>{items}</div>;
}
