/*
 * Shows a turning icon as a loader, sharing its sizes and props with the loader of dots. Its size
 * follows a font size variable: `regular` is 1.5 times and `big` 3 times
 * `--font-size-paragraph600`.
 */
import { colors } from '../colors';
import look from './circular-loader.module.css';
import { VantorelIcon } from './icon';
import { loaderFactors, type VantorelLoaderProps } from './loader';

export function VantorelCircularLoader({ size, color = colors.accent }: VantorelLoaderProps) {
  return (
    <VantorelIcon
      icon="circularProgess"
      size={`calc(${loaderFactors[size]} * var(--font-size-paragraph600))`}
      color={color}
      className={look.turning}
    />
  );
}
