/*
 * Fills the calendar when a finished list has no items, with a message and a way out that depend
 * on the selected tab. Among the registrations, a signed-in user is led to the tab of all sales
 * and anybody else to the sign-in. On the other tabs the way out is to reset the filters.
 */
import { isAuthenticatedProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useContainer, useWatch } from '#state/react';
import { salesPlanningFilterProvider, salesPlanningProvider } from '#stores/catalogue/sales-planning';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { EmptyState } from '#theme/pages/empty-state';
import styles from './empty-calendar.module.css';

export function EmptyCalendar() {
  const isRegistrations = useWatch(
    salesPlanningProvider,
    ({ selectedTab }) => selectedTab === 'mySubscriptions',
  );
  return <div className={styles.empty}>{isRegistrations ? <EmptyRegistrations /> : <EmptySales />}</div>;
}

function EmptySales() {
  const s = useTexts();
  const planning = useContainer().read(salesPlanningProvider.notifier);
  // The reset depends on whether filters are available, not on whether one is selected, so it can
  // also appear under an unfiltered list.
  const canFilter = useWatch(salesPlanningFilterProvider, ({ available }) => available !== undefined);
  return (
    <>
      <EmptyState icon="cross" title={s.noResults} />
      {canFilter && (
        <Tap className={styles.reset} onTap={() => planning.resetFilters()}>
          <VantorelLabel text={s.resetFilterCta} size="paragraph400" />
        </Tap>
      )}
    </>
  );
}

function EmptyRegistrations() {
  const s = useTexts();
  const signIn = useDoor('signIn');
  const planning = useContainer().read(salesPlanningProvider.notifier);
  // Description, icon, label and action all follow this one flag, so the button cannot promise one
  // thing and do another. Once the user has signed in, the same button leads to the sales.
  const isSignedIn = useWatch(isAuthenticatedProvider);
  // Exhibitions are switched off before the tab changes, so that the user arrives at sales, as
  // when choosing a tab in the picker.
  const explore = () => {
    planning.setExposVisibility(false);
    void planning.selectTab('all');
  };
  return (
    <EmptyState
      icon="calendarBlank"
      title={s.emptySubscriptionsListTitle}
      description={
        isSignedIn ? s.emptySubscriptionsListDescription : s.emtpySubscriptionsListUnAuthenticatedDescription
      }
      action={
        <VantorelButton
          type="primary"
          size="scaledDown"
          leadingIcon={isSignedIn ? 'magnifyingGlass' : 'user'}
          label={isSignedIn ? s.exploreCta : s.signIn}
          onTap={isSignedIn ? explore : () => void signIn()}
        />
      }
    />
  );
}
