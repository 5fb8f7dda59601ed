/*
 * Draws lots as rows, each with a small photo and one line of label. The list works out its keys
 * in one go, then hands each row its own lot and the shared tap handler. Rows are memoised on
 * those two, so a list that grows at its end only draws its new rows. The photo depends on who is
 * looking, which a row watches for itself.
 */
import { memo } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { toCensorship } from '#domain/censorship';
import { DozLotCardExtension } from '#domain/lot';
import { imageUrlProvider } from '#services/pictures';
import { useWatch } from '#state/react';
import { viewerProvider } from '#stores/user/viewer';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { BatchTileImage } from '../photos/lot-image';
import { lotKeys } from './lot-keys';
import styles from './lot-list-view.module.css';

interface Props {
  lots: readonly DozLotCard[];
  /** Keep the same function between drawings. */
  onTap: (lot: DozLotCard) => void;
}

/** Lots as narrow lines. */
export function LotListView({ lots, onTap }: Props) {
  // Ids 7, 9, 7 give the keys "7", "9" and "7 1", so a repeated lot does not clash with its first
  // copy.
  const keys = lotKeys(lots.map(({ id }) => id));
  return (
    <ul>
      {lots.map((lot, index) => (
        <li key={keys[index]} className={styles.row}>
          <LotLine lot={lot} onTap={onTap} />
        </li>
      ))}
    </ul>
  );
}

/**
 * Compares both props by reference: a new `onTap` function redraws all rows, while a change of
 * viewer still reaches a row through its own watch.
 */
const LotLine = memo(function LotLine({ lot, onTap }: { lot: DozLotCard; onTap: Props['onTap'] }) {
  const photo = DozLotCardExtension.getPhoto(lot, useWatch(viewerProvider));
  return (
    <Tap className={styles.line} borderRadius="0" onTap={() => onTap(lot)}>
      <span className={styles.photo}>
        {photo?.path && (
          <Thumbnail path={photo.path} withdrawn={toCensorship(lot.censorship) === 'withdrawn'} />
        )}
      </span>
      <VantorelLabel
        text={DozLotCardExtension.label(lot)}
        size="paragraph500"
        maxLines={1}
        overflow="ellipsis"
        className={styles.label}
      />
    </Tap>
  );
});

/**
 * A component of its own because hooks may not run conditionally, and there is a path to watch
 * only when the lot has a photo.
 */
function Thumbnail({ path, withdrawn }: { path: string; withdrawn: boolean }) {
  const url = useWatch(imageUrlProvider({ source: 'lot', type: 'phare', path }));
  return <BatchTileImage url={url} fit="cover" withdrawn={withdrawn} cacheType="lot" />;
}
