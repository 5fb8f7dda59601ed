import { useState } from 'react';
import { useNavigator } from '#navigation/react';
import { VantorelAppBar } from '#theme/app-bar';
import styles from './message-page.module.css';
import { UnknownPathPage } from './unknown-path-page';

export function ComingPage() {
  const navigator = useNavigator();
  const [leadsBack] = useState(() => navigator.live.length > 1);
  return (
    <>
      <div className={styles.bar}>
        <VantorelAppBar showBackButton={leadsBack} />
      </div>
      <UnknownPathPage />
    </>
  );
}
