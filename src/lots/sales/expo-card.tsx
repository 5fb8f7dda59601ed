/*
 * Lays out one exhibition as a tappable card: an optional headline, then the sale's cover beside
 * its title, auctioneer and date. The whole card calls onTap, while a smaller button inside it
 * goes to the ExhibitionLayout page of the sale. The sale itself may be absent, so its parts fall
 * back or drop out one at a time.
 */
import type { MobileHotelExpo } from '#backend/api/exhibition';
import { exhibitionLabel } from '#domain/exhibition';
import { fromUtcTimestamp, toLabel } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { CardContainer } from '../tiles/card-container';
import { IconLabelLine } from '../tiles/icon-label-line';
import styles from './expo-card.module.css';
import { SaleImage, SaleImagePlaceholder } from './sale-image';

/**
 * Shared by the cover and its placeholder, so the text beside them starts at the same place with
 * or without a picture.
 */
const coverSize = 91;

/** Where and when the lots of a sale can be seen. */
export function ExpoCard({ expo, onTap }: { expo: MobileHotelExpo; onTap: () => void }) {
  const s = useTexts();
  const navigator = useNavigator();
  // The room button needs v360, a sale id and a sale date, since it sits inside the date block.
  const { sale, v360 } = expo;
  // Without a sale the title is an empty string, and the card's aria-label then falls back to the
  // headline.
  const title = cleanHtmlTags(sale?.title ?? '').toUpperCase();
  const headline = exhibitionLabel(expo, s)?.toUpperCase();
  // Takes seconds, not the milliseconds of a JavaScript Date.
  const date = (seconds: number) =>
    toLabel(fromUtcTimestamp(seconds), s, {
      concise: true,
      withDayName: true,
      withYear: true,
      withHour: true,
    });
  return (
    <CardContainer>
      <Tap holdsTaps aria-label={title || headline} onTap={onTap} className={styles.card}>
        {headline && <VantorelLabel as="h3" text={headline} size="paragraph500" medium />}
        <div className={styles.body}>
          {sale?.coverPhoto ? (
            <SaleImage path={sale.coverPhoto} width={coverSize} height={coverSize} />
          ) : (
            <SaleImagePlaceholder width={coverSize} height={coverSize} />
          )}
          <div className={styles.information}>
            <VantorelLabel text={title} size="paragraph500" maxLines={2} overflow="ellipsis" />
            <IconLabelLine icon="hammer" text={sale?.cpName} />
            {sale?.date !== undefined && (
              <div className={styles.date}>
                <IconLabelLine icon="calendarBlank" text={s.saleOn(date(sale.date))} maxLines={4} />
                {v360 && sale.id !== undefined && (
                  <VantorelButton
                    type="outlined"
                    size="scaledDown"
                    height={24}
                    labelSize="button600"
                    label={s.visitRoom}
                    onTap={() => void navigator.goTo('ExhibitionLayout', { saleId: sale.id! })}
                  />
                )}
              </div>
            )}
          </div>
        </div>
      </Tap>
    </CardContainer>
  );
}
