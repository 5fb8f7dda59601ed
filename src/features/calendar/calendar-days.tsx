/*
 * Shows the calendar's entries day by day, as sales or as exhibitions depending on one flag in the
 * planning state. Both views take the items of their pages, let groupByDay gather neighbours and
 * draw a titled section for each group. The exhibitions also offer a way back to the sales, which
 * clears the flag and loads the sales anew.
 */
import type { ReactNode } from 'react';
import type { SaleContext } from '#domain/sale-context';
import { fromUtcTimestamp, localDay, toLabel } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { ExpoCard } from '#lots/sales/expo-card';
import { SaleCard } from '#lots/sales/sale-card';
import { useNavigator } from '#navigation/react';
import { itemsOf } from '#state/paginated';
import { useContainer, useWatch } from '#state/react';
import { salesPlanningProvider, selectedSalePages } from '#stores/catalogue/sales-planning';
import { GroupTitle } from '#theme/basics/group-title';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import styles from './calendar-days.module.css';
import { groupByDay } from './day-groups';

/** The sales or the exhibitions, whichever the calendar shows, under the title of their day. */
export function CalendarDays() {
  return useWatch(salesPlanningProvider, (state) => state.showExpos) ? <ExposByDay /> : <SalesByDay />;
}

const ActiveTitle = ({ title }: { title: string }) => (
  <GroupTitle title={title} backgroundColor={colors.grey700} textColor={colors.textPrimary} />
);

function Day({ title, children }: { title: ReactNode; children: ReactNode }) {
  return (
    <section>
      <h2 className={styles.title}>{title}</h2>
      <div className={styles.cards}>{children}</div>
    </section>
  );
}

function SalesByDay() {
  const s = useTexts();
  const navigator = useNavigator();
  const sales = itemsOf(useWatch(salesPlanningProvider, selectedSalePages));
  // Whether the sale is live is read from the tapped sale and passed on as forceLive, so the page
  // that opens gets it as a parameter.
  const open = ({ id, isLiveInProgress }: SaleContext) =>
    void navigator.goTo('SaleDetailsPage', { saleId: id, forceLive: isLiveInProgress });
  // A day can head two groups when its sales are not neighbours, so the day would not do as a key;
  // the id of the first sale tells the sections apart. That first item exists because groupByDay
  // opens a group only together with an item.
  return groupByDay(sales, ({ date }) => fromUtcTimestamp(date)).map(({ day, items }) => (
    <Day
      key={items[0]!.id}
      title={<ActiveTitle title={s.textOnSale(toLabel(day, s, { withDayName: true, withYear: true }))} />}
    >
      {items.map((sale) => (
        <SaleCard
          key={sale.id}
          sale={sale}
          displayFullDate={false}
          displayRegistrationCta
          backgroundColor={colors.grey700}
          onTap={() => open(sale)}
        />
      ))}
    </Day>
  ));
}

function ExposByDay() {
  const s = useTexts();
  const navigator = useNavigator();
  const planning = useContainer().read(salesPlanningProvider.notifier);
  const expos = itemsOf(useWatch(salesPlanningProvider, (state) => state.paginatedExpos));
  const showSales = () => {
    // The flag is cleared first and the sales are then loaded with reset.
    planning.setExposVisibility(false);
    void planning.loadSales({ reset: true });
  };
  // Sections and cards are keyed by the id of the exhibition's sale, and a tap opens that sale.
  // Every exhibition listed here must therefore carry a sale with an id.
  return groupByDay(expos, ({ timeDate }) => localDay(timeDate)).map(({ day, items }) => (
    <Day
      key={items[0]!.sale!.id}
      title={
        <>
          <Tap onTap={showSales}>
            <GroupTitle title={s.sales} backgroundColor={colors.grey800} textColor={colors.grey200} />
          </Tap>
          <ActiveTitle
            title={s.textOnExhibition(toLabel(day, s, { relative: true, withDayName: true, withYear: true }))}
          />
        </>
      }
    >
      {items.map((expo) => (
        <ExpoCard
          key={expo.sale!.id}
          expo={expo}
          onTap={() => void navigator.goTo('SaleDetailsPage', { saleId: expo.sale!.id! })}
        />
      ))}
    </Day>
  ));
}
