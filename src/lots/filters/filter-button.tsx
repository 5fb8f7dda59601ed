/*
 * Draws the app bar button that leads to the filters. The visible label can be left out, but the
 * accessible name is set either way, so that the icon alone still has one.
 */
import { useTexts } from '#l10n/s';
import { VantorelAppBarButton } from '#theme/pages/app-bar-button';

interface Props {
  onPressed: () => void;
  /** Something is filtered. */
  isActive: boolean;
  showLabel: boolean;
}

/** Opens the filters of a list. */
export function VantorelFilterButton({ onPressed, isActive, showLabel }: Props) {
  const s = useTexts();
  return (
    <VantorelAppBarButton
      icon="fadersHorizontal"
      label={showLabel ? s.filterDetailsPage : undefined}
      aria-label={s.filterDetailsPage}
      showIndicator={isActive}
      onTap={onPressed}
    />
  );
}
