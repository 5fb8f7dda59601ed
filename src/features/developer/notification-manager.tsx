/*
 * Shows the device's push token once the button is tapped. The tap copies the token that the
 * service holds at that moment into local state, so a later token appears only after another tap.
 * Without a token, nothing is shown above the button.
 */
import { useState } from 'react';
import { notificationsServiceProvider } from '#services/notifications';
import { useWatch } from '#state/react';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import styles from './developer-page.module.css';

/** Shows where pushes reach this device. */
export function NotificationManager() {
  const service = useWatch(notificationsServiceProvider);
  const [token, setToken] = useState<string>();
  return (
    <PageFrame bar={<VantorelAppBar />}>
      <div className={styles.centred}>
        {token && <span className={styles.selectable}>{token}</span>}
        <button type="button" className={styles.plain} onClick={() => setToken(service.token)}>
          Génerer le token
        </button>
      </div>
    </PageFrame>
  );
}
