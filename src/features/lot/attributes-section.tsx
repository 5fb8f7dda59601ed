/*
 * Lists the attributes of a lot as pairs of label and value. Those of the type `YTVIDEO` come
 * after the others and are shown as a link that opens outside the app.
 */
import type { DozLot, LabeledAttribute } from '#backend/api/lot';
import { useTexts } from '#l10n/s';
import { openOutside } from '#platform/outside';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { videoAddress } from '#theme/pictures/youtube-video-player';
import styles from './lot-content.module.css';

/**
 * An attribute without a type counts as an ordinary one.
 */
const isVideo = ({ type }: LabeledAttribute) => type?.name === 'YTVIDEO';

/** What is known about the lot, its videos last. */
export function AttributesSection({ lot }: { lot: DozLot }) {
  const attributes = lot.attributes ?? [];
  // Leaves out the list altogether, so that no empty element stays in the page.
  if (attributes.length === 0) return null;
  // Filtering twice keeps the given order within both groups: text A, video B, text C become A, C,
  // B.
  const sorted = [...attributes.filter((one) => !isVideo(one)), ...attributes.filter(isVideo)];
  return (
    <ul>
      {sorted.map((attribute, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a property can come twice
        <li key={index} className={styles.attribute}>
          {isVideo(attribute) ? (
            <YoutubeVideoAttribute attribute={attribute} />
          ) : (
            <>
              <VantorelLabel
                text={attribute.propertyLabel ?? ''}
                size="paragraph500"
                medium
                color={colors.grey200}
              />
              <VantorelLabel text={attribute.value ?? ''} size="paragraph500" />
            </>
          )}
        </li>
      ))}
    </ul>
  );
}

/**
 * The value only serves to build the address; what the user reads is the same text for each video.
 */
function YoutubeVideoAttribute({ attribute }: { attribute: LabeledAttribute }) {
  const s = useTexts();
  return (
    <>
      <VantorelIcon icon="youtube" size={24} />
      <Tap onTap={() => openOutside(videoAddress(attribute.value ?? ''))}>
        <VantorelLabel text={s.lotAttributeLabelYoutube} size="paragraph500" underline />
      </Tap>
    </>
  );
}
