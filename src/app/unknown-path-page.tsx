import { S } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { MessagePage } from './message-page';

export function UnknownPathPage() {
  const s = S.of();
  const navigator = useNavigator();
  return (
    <MessagePage
      text={s.unknownPageTitle}
      action={s.unknownPageCta}
      onAction={() => void navigator.goTo('/sales')}
    />
  );
}
