import type { ReactNode } from 'react';
import { unauthenticatedMiscApiProvider } from '#backend/anonymous-repository';
import { configurationProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { openStorePage } from '#platform/app-store';
import { asyncProvider } from '#state/async';
import { useWatch } from '#state/react';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import styles from './check-upgrade.module.css';

/** Asked once a run. */
export const shouldUpdateProvider = asyncProvider(
  async (ref) => {
    const api = await ref.watch(unauthenticatedMiscApiProvider.future);
    return (await api.vantorelCheckUpgradeGet()).data;
  },
  { keepAlive: true },
);

/** Puts the way to the store in place of all pages when the house no longer serves this version. */
export function CheckUpgradeWrapper({ children }: { children: ReactNode }) {
  const mustUpdate = useWatch(
    shouldUpdateProvider,
    (answer) => answer.kind === 'data' && answer.value?.shouldUpgrade === true,
  );
  return mustUpdate ? <UpdateRequiredLayout /> : children;
}

function UpdateRequiredLayout() {
  const s = useTexts();
  const configuration = useWatch(configurationProvider);
  return (
    <main className={styles.page}>
      <VantorelLabel as="h1" text={s.appUpdateRequired} size="paragraph400" />
      <VantorelGap spacing={3} />
      <VantorelLabel as="p" text={s.appUpdateText} size="paragraph500" />
      <VantorelGap spacing={4} />
      <VantorelButton
        type="primary"
        size="expanded"
        labelSize="button500"
        label={s.appUpdateCta}
        onTap={() => {
          // Without a store the app comes from the web: loading it again brings the newest version.
          if (!openStorePage(configuration)) window.location.reload();
        }}
      />
    </main>
  );
}
