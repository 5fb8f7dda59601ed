/*
 * Opens a page of the house's own web site inside the app. The door turns the requested page into
 * a flag: 'privacy' shows the privacy policy and any other value the terms, with the address built
 * on the configured main site.
 */
import { configurationProvider } from '#configuration/configuration';
import type { Behind } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { navigatorProvider } from '#navigation/react';
import { useWatch } from '#state/react';
import { WebPageScreen } from '#theme/pages/web-page-screen';

export const openPolicy: Behind<'policy'> = async (ref, page) => {
  await ref.read(navigatorProvider).push(<PolicyPage isPrivacy={page === 'privacy'} />);
};

/** What the house's web site says about privacy, or its terms of service. */
function PolicyPage({ isPrivacy }: { isPrivacy: boolean }) {
  const s = useTexts();
  const site = useWatch(configurationProvider, ({ mainSiteUrl }) => mainSiteUrl);
  return (
    <WebPageScreen
      url={`${site}/${isPrivacy ? 'privacy-policy' : 'cgu'}`}
      title={isPrivacy ? s.privacyPolicy : s.cgu}
    />
  );
}
