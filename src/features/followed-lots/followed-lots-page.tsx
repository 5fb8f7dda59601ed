/*
 * Lays out three sections under one app bar, inside the auth guard. The content of a section is a
 * function that takes a scroll controller from PageSections and passes it to the tab. Their order
 * matters: LotPerAlertPage comes back here with defaultTab 2, the place of the saved searches
 * counted from 0.
 */
import { AuthGuardWrapperLayout } from '#flows/auth-guard';
import { useTexts } from '#l10n/s';
import { TabAppBar } from '#lots/tab-app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import { PageSections } from '#theme/pages/page-sections';
import { AlertsTabLayout } from './alerts-tab';
import { FavoritesTabLayout } from './favorites-tab';

/** What the user follows: lots to come and of past sales, and saved searches. */
export function FollowedLotsPage() {
  const s = useTexts();
  return (
    <PageFrame bar={<TabAppBar title={s.followedLots} />}>
      <AuthGuardWrapperLayout>
        <PageSections
          page="FollowedLotsPage"
          sections={[
            {
              title: s.favorisFutur,
              content: (scroll) => <FavoritesTabLayout type="future" scroll={scroll} />,
            },
            { title: s.favorisPast, content: (scroll) => <FavoritesTabLayout type="past" scroll={scroll} /> },
            { title: s.alerts, content: (scroll) => <AlertsTabLayout scroll={scroll} /> },
          ]}
        />
      </AuthGuardWrapperLayout>
    </PageFrame>
  );
}
