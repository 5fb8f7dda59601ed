/*
 * Draws a recommended lot as a tappable tile: its first photo, its label and, if it has any, its
 * estimates. The photo is a component of its own, so the address of a picture is watched only when
 * there is a path to ask for.
 */
import { shortApiLangProvider } from '#configuration/configuration';
import type { LotContext } from '#domain/lot-context';
import { S } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { imageUrlProvider } from '#services/pictures';
import { useWatch } from '#state/react';
import { ColorFadingImage } from '#theme/color-fading-image';
import { VantorelLabel } from '#theme/label';
import { Tap } from '#theme/tap';
import styles from './lot-tile.module.css';

export function LotTile({ lot }: { lot: LotContext }) {
  const s = S.of();
  const navigator = useNavigator();
  // A lot without photos gives undefined here; the tile then keeps its picture frame and leaves it
  // empty.
  const photo = lot.getPhotos({ showsMature: false, language: useWatch(shortApiLangProvider) })[0];
  const open = () => void navigator.goTo(`lot/${lot.id}`, { origin: 'recommended', selected: lot.id });
  return (
    <Tap className={styles.tile} onTap={open}>
      <span className={styles.picture}>{photo?.path && <Photo path={photo.path} />}</span>
      <VantorelLabel text={lot.label(s)} size="paragraph500" maxLines={2} />
      {lot.estimates && <VantorelLabel text={lot.estimates} size="paragraph500" medium />}
    </Tap>
  );
}

function Photo({ path }: { path: string }) {
  const url = useWatch(imageUrlProvider({ source: 'lot', type: 'phare', path }));
  return <ColorFadingImage url={url} cacheType="lot" />;
}
