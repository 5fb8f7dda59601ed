import { useContext } from 'react';
import { useTexts } from '#l10n/s';
import { LayerContext, useNavigator } from '#navigation/react';
import { VantorelAppBarButton } from './app-bar-button';

/** Without an action of its own it closes the page that it stands on; the only page there is leads home. */
export function VantorelBackButton({ onTap }: { onTap?: () => void }) {
  const s = useTexts();
  const navigator = useNavigator();
  const layer = useContext(LayerContext);
  const close = () => {
    // A second tap must not take the page below off as well.
    if (navigator.top?.id !== layer?.id) return;
    if (navigator.live.length > 1) navigator.pop();
    else void navigator.goTo('SalesLayout');
  };
  return <VantorelAppBarButton icon="backArrow" aria-label={s.back} onTap={onTap ?? close} />;
}
