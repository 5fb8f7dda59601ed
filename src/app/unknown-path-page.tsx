/*
 * Shows a message page for an unknown path; its one action sends the navigator to SalesLayout.
 */
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { MessagePage } from './message-page';

export function UnknownPathPage() {
  const s = useTexts();
  const navigator = useNavigator();
  return (
    <MessagePage
      text={s.unknownPageTitle}
      action={s.unknownPageCta}
      onAction={() => void navigator.goTo('SalesLayout')}
    />
  );
}
