/*
 * Ties the tab bar to the stack of layers. The lowest layer that is not closing decides which tab
 * is marked, and a tap goes to the root page of its tab. The flags for unseen things set both the
 * badges and the inner tab to open.
 */
import { useState } from 'react';
import { isAuthenticatedProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useLayers, useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { hasUnseenAlertsProvider, hasUnseenWonLotsProvider } from '#stores/user/unseen-flags';
import { VantorelTabBar } from '#theme/pages/tab-bar';

/**
 * The order must match `innerTabs` and the `items` of the bar: one index serves all three.
 */
const roots = ['SalesLayout', 'FollowedLotsPage', 'MyBidsPage'] as const;

/** The three ways into the app. A badge leads to the inner tab that holds what is new. */
export function TabBar() {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const signIn = useDoor('signIn');
  // The tab on whose page all others lie; one that belongs to no tab leaves it as it was seen last.
  const live = useLayers().filter((layer) => !layer.closing);
  // This is -1 when the lowest page is no root, and also when no layer is left.
  const bottom = roots.indexOf(live[0]?.page as (typeof roots)[number]);
  const isSeen = !live.at(-1)?.frame?.hidesTabBar;
  const [selected, setSelected] = useState(Math.max(bottom, 0));
  // With `MyBidsPage` lowest, `bottom` is 2 and so is the tab. With a page of no tab lowest, 2
  // stays while the bar is seen, and falls back to 0 once the top layer hides it.
  const current = bottom >= 0 ? bottom : isSeen ? selected : 0;
  if (current !== selected) setSelected(current);
  const hasAlerts = useWatch(hasUnseenAlertsProvider, (state) => dataOf(state) ?? false);
  const hasWonLots = useWatch(hasUnseenWonLotsProvider, (state) => dataOf(state) ?? false);
  const innerTabs = [undefined, hasAlerts ? 2 : 0, hasWonLots ? 1 : 0];

  const select = (index: number) => void navigator.goTo(roots[index]!, { defaultTab: innerTabs[index] });
  const tap = async (index: number, requiresAuthentication: boolean) => {
    // The sign-in is started only for a tab that needs it and a user who is not signed in; if it
    // yields nothing, the page stays.
    if (!requiresAuthentication || container.read(isAuthenticatedProvider) || (await signIn())) select(index);
  };
  return (
    <VantorelTabBar
      selectedIndex={selected}
      onTap={tap}
      items={[
        { label: s.homepageTrade, icon: 'search', showBadge: false, requiresAuthentication: false },
        { label: s.followedLots, icon: 'heartEmpty', showBadge: hasAlerts, requiresAuthentication: true },
        { label: s.myBids, icon: 'hammer', showBadge: hasWonLots, requiresAuthentication: true },
      ]}
    />
  );
}
