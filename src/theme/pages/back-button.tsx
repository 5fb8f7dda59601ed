import { useContext } from 'react';
import { extraText } from '#l10n/extra-texts';
import { LayerContext, useNavigator } from '#navigation/react';
import { VantorelAppBarButton } from './app-bar-button';

/** Without an action of its own it closes the page that it stands on; the only page there is leads home. */
export function VantorelBackButton({ onTap }: { onTap?: () => void }) {
  const navigator = useNavigator();
  const layer = useContext(LayerContext);
  const close = () => {
    // A second tap must not take the page below off as well.
    if (navigator.top?.id !== layer?.id) return;
    if (navigator.live.length > 1) navigator.pop();
    else void navigator.goTo('/');
  };
  return <VantorelAppBarButton icon="backArrow" aria-label={extraText('back')} onTap={onTap ?? close} />;
}
