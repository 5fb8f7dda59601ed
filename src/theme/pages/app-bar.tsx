import { type ReactNode, useContext } from 'react';
import type { Layer } from '#navigation/navigator';
import { LayerContext } from '#navigation/react';
import { VantorelLabel } from '../basics/label';
import { classNames } from '../class-names';
import look from './app-bar.module.css';
import { VantorelBackButton } from './back-button';

export interface VantorelAppBarProps {
  title?: string;
  /** Shown centred, when there is no `title`. */
  titleWidget?: ReactNode;
  leading?: ReactNode;
  showBackButton?: boolean;
  action?: ReactNode;
}

/** By which a page is named after its title. */
export const titleId = (layer: Layer) => `title-${layer.id}`;

/** The header of a page, 56 px high below the status bar. */
export function VantorelAppBar({
  title,
  titleWidget,
  leading,
  showBackButton = true,
  action,
}: VantorelAppBarProps) {
  const layer = useContext(LayerContext);
  const isCentred = title === undefined && titleWidget !== undefined;
  return (
    <header className={classNames(look.bar, isCentred && look.centred)}>
      <div>{leading ?? (showBackButton && <VantorelBackButton />)}</div>
      <div id={layer && titleId(layer)} className={look.title}>
        {title === undefined ? (
          titleWidget
        ) : (
          <VantorelLabel as="h1" size="button500" medium maxLines={1} overflow="ellipsis" text={title} />
        )}
      </div>
      <div className={look.action}>{action}</div>
    </header>
  );
}
