import { useContext, useState } from 'react';
import { LayerContext, useNavigator } from '#navigation/react';
import { VantorelBackButton } from '#theme/pages/back-button';
import styles from './message-page.module.css';

/** For pages that have nothing else to show; there is none from the only page. */
export function WayBack() {
  const navigator = useNavigator();
  const layer = useContext(LayerContext);
  const [leadsBack] = useState(() => layer !== undefined && navigator.live.length > 1);
  if (!leadsBack) return null;
  return (
    <div className={styles.back}>
      <VantorelBackButton />
    </div>
  );
}
