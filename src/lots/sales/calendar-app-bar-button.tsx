import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { VantorelAppBarButton } from '#theme/pages/app-bar-button';

/** The way to the calendar of sales, from every tab. */
export function VantorelCalendarAppBarButton() {
  const s = useTexts();
  const navigator = useNavigator();
  return (
    <VantorelAppBarButton
      icon="calendarBlank"
      aria-label={s.salesCalendarTitle}
      onTap={() => void navigator.pushWith('SalesPlanningLayout')}
    />
  );
}
