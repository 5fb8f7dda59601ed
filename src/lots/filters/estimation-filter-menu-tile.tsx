/*
 * Filters a list by a lowest and a highest estimate. The tile puts the range into words and opens
 * a page where it is changed; the new range is merged into the current selection and passed to
 * onSelected.
 */
import { type S, useTexts } from '#l10n/s';
import { useContainer, useWatch } from '#state/react';
import type { SelectedFiltersState } from '#stores/catalogue/lot-filters';
import { MinMaxFilter, RangeValue } from '#theme/filters/min-max-filter';
import { FilterMenuTile, type FilterOwner } from './filter-menu-tile';

/**
 * Either end can be missing. The checks are against undefined, so 0 is a limit like others: a min
 * of 0 without a max takes the wording for a minimum, not the default.
 */
function formatRange({ min, max }: SelectedFiltersState['minMaxEstimation'], s: S): string {
  if (min !== undefined && max !== undefined) return s.filtersEstimationFormatMinMax(min, max);
  if (min !== undefined) return s.filtersEstimationFormatMin(min);
  return max === undefined ? s.filtersEstimationDefault : s.filtersEstimationFormatMax(max);
}

export function MinMaxEstimationFilterMenuTile(owner: FilterOwner) {
  const s = useTexts();
  const range = useWatch(owner.filtersProvider, ({ selected }) => selected.minMaxEstimation);
  return (
    <FilterMenuTile
      title={s.filtersEstimationTitle}
      value={formatRange(range, s)}
      page={<EstimationPage {...owner} />}
    />
  );
}

function EstimationPage({ filtersProvider, onSelected }: FilterOwner) {
  const s = useTexts();
  // Lets onChanged read the whole selection at that moment. This page watches only the range,
  // while onSelected takes a complete selection, so the other filters have to be carried over from
  // there.
  const container = useContainer();
  const { min, max } = useWatch(filtersProvider, ({ selected }) => selected.minMaxEstimation);
  return (
    <MinMaxFilter
      title={s.filtersEstimationTitle}
      resetLabel={s.filtersReset}
      initialValue={new RangeValue(min, max)}
      minLabel={s.filtersEstimationMin}
      maxLabel={s.filtersEstimationMax}
      errorText={s.filtersEstimationInvalid}
      confirmLabel={s.apply}
      onChanged={({ min, max }) =>
        onSelected({ ...container.read(filtersProvider).selected, minMaxEstimation: { min, max } })
      }
    />
  );
}
