/*
 * Shows an error with a retry button. A network error and missing data have texts of their own,
 * and each other reason gets the unknown one. Loading again is left to onRetry, as the view keeps
 * no state.
 */
import { useTexts } from '#l10n/s';
import { GenericErrorReason } from '#state/paginated';
import { VantorelButton } from '#theme/controls/button';
import { VantorelTooltip } from '#theme/layers/tooltip';

interface Props {
  reason: GenericErrorReason;
  onRetry: () => void;
  /**
   * Off unless the caller asks for it, so the error is not closable by default.
   */
  dismissible?: boolean;
}

/** Where a list should be that did not load. */
export function GenericErrorView({ reason, onRetry, dismissible = false }: Props) {
  const s = useTexts();
  const text = () => {
    if (reason === GenericErrorReason.netwokError) return s.queryErrorNetwork;
    return reason === GenericErrorReason.noData ? s.queryErrorNoData : s.queryErrorUnknown;
  };
  return (
    <VantorelTooltip mode="error" text={text()} closable={dismissible}>
      <VantorelButton
        type="outlined"
        size="scaledDown"
        label={s.salesPlanningErrorRetryButton}
        labelSize="button500"
        onTap={onRetry}
      />
    </VantorelTooltip>
  );
}
