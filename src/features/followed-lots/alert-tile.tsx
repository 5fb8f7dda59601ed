/*
 * Draws one saved search as a tappable row, with an optional category line and its count of hits.
 * A swipe opens the delete sheet, and what the sheet answers decides whether the row goes. A tap
 * leads to the found lots or to the settings, while the pencil inside the row goes to the settings
 * in either case.
 */
import { useRef } from 'react';
import type { MobileAlert } from '#backend/api/alert';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { useDragAway } from '#theme/motion/drag-away';
import { categOf, getBriselCategs } from './alert-categories';
import { HitCount } from './alert-counts';
import styles from './alert-tile.module.css';
import { confirmDeleteAlert } from './delete-alert';

/** A saved search as a row, which a swipe towards its start deletes. */
export function AlertTile({ alert }: { alert: MobileAlert }) {
  const s = useTexts();
  const navigator = useNavigator();
  const openSettings = useDoor('alertSettings');
  const tile = useRef<HTMLDivElement>(null);
  // The sheet gives true, false or undefined, the last when it was merely closed; comparing with
  // true turns both of the others into a plain no.
  useDragAway(tile, 'start', async () => (await confirmDeleteAlert(navigator, alert)) === true);
  const { id: alertId, query, hitCount = 0, categs = [] } = alert;
  const categ = categOf(getBriselCategs(s), categs);
  const settings = () => void openSettings(alertId);
  // A search without hits goes to its settings, since LotPerAlertPage leaves at once for an alert
  // whose hitCount is 0. A missing count was set to 0 above and takes the same way.
  const open = () => (hitCount > 0 ? void navigator.goTo('LotPerAlertPage', { alertId }) : settings());
  return (
    <div className={styles.row}>
      <span className={styles.trash}>
        <VantorelIcon icon="trash" />
      </span>
      <div ref={tile} className={styles.tile}>
        <Tap holdsTaps aria-label={query} borderRadius="0" onTap={open} className={styles.content}>
          <div className={styles.texts}>
            <VantorelLabel text={query} size="paragraph400" maxLines={1} overflow="ellipsis" />
            {categ && (
              <VantorelLabel
                text={categ.label}
                size="paragraph600"
                color={colors.grey200}
                maxLines={1}
                overflow="ellipsis"
              />
            )}
          </div>
          <HitCount alert={alert} />
          <Tap aria-label={`${s.alertSettings}: ${query}`} padding="14px" onTap={settings}>
            <VantorelIcon icon="pencilUpdate" size={20} />
          </Tap>
        </Tap>
      </div>
    </div>
  );
}
