/*
 * Shows the description of a lot and, if it was translated, a link that switches between the
 * translation and the original. The notice about faithfulness goes with the translation only.
 */
import { useState } from 'react';
import type { DozLot } from '#backend/api/lot';
import { useTexts } from '#l10n/s';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import styles from './lot-content.module.css';

/** What the auctioneer says of the lot, with its translation when there is one. */
export function LotDescription({ lot }: { lot: DozLot }) {
  const s = useTexts();
  const [showOriginal, setShowOriginal] = useState(false);
  const { description, originalDescription } = lot;
  // An original equal to the description counts as no translation: 'Chaise' with 'Chaise' gets no
  // link, 'Chair' with 'Chaise' does.
  const isTranslated = originalDescription !== undefined && description !== originalDescription;
  // The key changes with the choice, so React replaces the whole block instead of editing its
  // text, and the switcher gets a new child. The choice itself is kept outside the block and
  // survives that.
  return (
    <AnimatedSizeSwitcher>
      <div key={String(showOriginal)} className={styles.description}>
        <VantorelLabel
          text={(showOriginal ? originalDescription : description) ?? ''}
          size="paragraph500"
          color={colors.grey200}
          as="p"
        />
        {isTranslated && !showOriginal && (
          <VantorelLabel text={s.translatedVersionNotFaithful} size="paragraph500" italic as="p" />
        )}
        {isTranslated && (
          <Tap className={styles.link} onTap={() => setShowOriginal(!showOriginal)}>
            <VantorelLabel
              text={showOriginal ? s.toggleTranslatedDescription : s.toggleOriginalDescription}
              size="paragraph500"
              underline
            />
          </Tap>
        )}
      </div>
    </AnimatedSizeSwitcher>
  );
}
