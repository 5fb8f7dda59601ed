/*
 * Offers the rooms in a native select and hands the sale behind the chosen one to the caller. The
 * shown sale is the caller's to keep.
 */
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { salesPlanningProvider } from '#stores/catalogue/sales-planning';
import { roomChoices } from './room-choices';
import styles from './swap-room-drop-down.module.css';

interface Props {
  saleId: string;
  /** Also when the shown room is chosen again. */
  onChosen: (saleId: string) => void;
}

/** Leads to the rooms of the other exhibitions. */
export function SwapRoomDropDown({ saleId, onChosen }: Props) {
  const s = useTexts();
  // While the map lacks the shown sale, an empty hidden option is selected, so no wrong room is
  // named.
  const rooms = useWatch(salesPlanningProvider, (state) => state.exposSaleIdsByRoom);
  // A select fires no change event for the value it already has, hence the click handler on the
  // options.
  const choices = roomChoices(rooms, saleId);
  return (
    <select
      className={styles.rooms}
      aria-label={s.room}
      disabled={choices.length === 0}
      value={rooms.has(saleId) ? saleId : ''}
      onChange={(event) => onChosen(event.currentTarget.value)}
    >
      {!rooms.has(saleId) && <option value="" disabled hidden />}
      {choices.map(([id, room]) => (
        <option key={id} value={id} onClick={() => id === saleId && onChosen(id)}>
          {`${s.room} ${room}`}
        </option>
      ))}
    </select>
  );
}
