/*
 * Lays out two sections, bids and purchases, under one app bar. The auth guard wraps the sections
 * but not the bar, so the bar is drawn outside it. PageSections hands each section a scroll
 * controller, which the tab passes on to its own list.
 */
import { AuthGuardWrapperLayout } from '#flows/auth-guard';
import { useTexts } from '#l10n/s';
import { TabAppBar } from '#lots/tab-app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import { PageSections } from '#theme/pages/page-sections';
import { OrdersTabLayout } from './bids-tab';
import { WonBidsTabLayout } from './purchases-tab';

/** The lots that the user bids on, and those that the user has won. */
export function MyBidsPage() {
  const s = useTexts();
  return (
    <PageFrame bar={<TabAppBar title={s.myBids} />}>
      <AuthGuardWrapperLayout>
        <PageSections
          page="MyBidsPage"
          sections={[
            { title: s.myBidsOrders, content: (scroll) => <OrdersTabLayout scroll={scroll} /> },
            { title: s.myBidsAdjucations, content: (scroll) => <WonBidsTabLayout scroll={scroll} /> },
          ]}
        />
      </AuthGuardWrapperLayout>
    </PageFrame>
  );
}
