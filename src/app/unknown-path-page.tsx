import { S } from '#l10n/s';
import { useNavigator } from '#navigation/react';

export function UnknownPathPage() {
  const s = S.of();
  const navigator = useNavigator();
  return (
    <div>
      <p>{s.unknownPageTitle}</p>
      <button type="button" onClick={() => void navigator.goTo('/sales')}>
        {s.unknownPageCta}
      </button>
    </div>
  );
}
