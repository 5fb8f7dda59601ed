/*
 * Builds the top bar of the home page from a profile button, the logo of the brand and a calendar
 * button. The profile button leads to the profile or to the sign-in, depending on the session. The
 * logo follows the flavour, and in the development environment a double click on it opens another
 * page.
 */
import { isAuthenticatedProvider } from '#backend/session';
import { Environment, environmentProvider, Flavor, flavorProvider } from '#configuration/configuration';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { VantorelCalendarAppBarButton } from '#lots/sales/calendar-app-bar-button';
import { useNavigator } from '#navigation/react';
import { useContainer, useWatch } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { VantorelAppBarButton } from '#theme/pages/app-bar-button';

export function SalesHeader() {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const signIn = useDoor('signIn');
  const openProfile = () => {
    // Read at the moment of the tap and not watched: the header looks the same either way, so it
    // need not render again when the session changes.
    if (container.read(isAuthenticatedProvider)) void navigator.goTo('UserProfileLayout');
    else void signIn();
  };
  return (
    <VantorelAppBar
      leading={<VantorelAppBarButton icon="user" aria-label={s.identifiant} onTap={openProfile} />}
      titleWidget={<BriselLogo />}
      action={<VantorelCalendarAppBarButton />}
    />
  );
}

function BriselLogo() {
  const navigator = useNavigator();
  // Any flavour but `corvaletLive` gets the Brisel logo.
  const isSecondBrand = useWatch(flavorProvider) === Flavor.corvaletLive;
  const isDevelopment = useWatch(environmentProvider) === Environment.dev;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the way to the developer tools is hidden on purpose
    <span onDoubleClick={isDevelopment ? () => void navigator.goTo('CheatCodeLayout') : undefined}>
      {isSecondBrand ? (
        <VantorelIcon icon="corvalet" size={32} blendMode="dstIn" label="Corvalet" />
      ) : (
        <VantorelIcon icon="brisel" size={26} blendMode="dstIn" label="Brisel Online" />
      )}
    </span>
  );
}
