/*
 * Draws the head of a live sale in two forms: the full one, with price, bidding control and
 * description, and a short one for when the media is folded. The status of the sale decides first,
 * and only then whether a lot is selected. Both forms get the lot, amount and caption from the
 * same small hooks, so they agree on what counts as not started. Each part watches just the values
 * it shows, while the choice to take part is kept in LiveCurrentLotInfo and passed down to the
 * bidding control.
 */
import { useState } from 'react';
import { BidStruct_Type } from '#backend/live_sale_api/messages_pb';
import { lotNumber } from '#domain/lot';
import { estimatesToString, getCurrencySymbol } from '#l10n/money';
import { type S, useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { useContainer, useWatch } from '#state/react';
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Spoken } from '#theme/basics/spoken';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelAnimatedAmountLabel } from '#theme/motion/animated-amount-label';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { LiveLotPreviewDialog } from './live-lot-preview-dialog';
import { LiveMainCta } from './live-main-cta';
import {
  currentLiveLotProvider,
  isFreeBidEnabledProvider,
  isLastBidderProvider,
  lastBidAmountProvider,
  liveHasLotSelectedProvider,
  liveLotContextProvider,
  liveSaleStatusProvider,
} from './live-providers';
import styles from './live-sale-header.module.css';

/** Where the sale stands: its current lot with the way to bid, or why there is none. */
export function LiveSaleHeader({ saleId }: { saleId: number }) {
  const s = useTexts();
  const status = useWatch(liveSaleStatusProvider(saleId));
  const hasLot = useWatch(liveHasLotSelectedProvider(saleId));
  if (status === 'closed') return <Notice icon="pause" title={s.liveSaleClosedTitle} />;
  // Checked before the lot, as a paused sale can still have one selected. The pause also unmounts
  // LiveCurrentLotInfo, so its isTakingPart starts at false again afterwards.
  if (status === 'paused') return <PauseLiveHeader saleId={saleId} />;
  return hasLot ? (
    <LiveCurrentLotInfo saleId={saleId} />
  ) : (
    <Notice icon="hammer" title={s.liveSaleNoSelectedLot} />
  );
}

function PauseLiveHeader({ saleId }: { saleId: number }) {
  const s = useTexts();
  const lot = useCurrentLot(saleId);
  // Without a lot this is undefined, and the notice leaves its second line out.
  const next = lot && `${s.liveSalePausedStatus} ${lotNumber(lot)}`;
  return <Notice icon="pause" title={s.liveSalePausedDefaultMessage} text={next} />;
}

function Notice({ icon, title, text }: { icon: VantorelIconsType; title: string; text?: string }) {
  return (
    <div className={styles.notice} role="status">
      <VantorelIcon icon={icon} size={24} color={colors.grey200} />
      <VantorelLabel as="h2" text={title} size="titleEdito" medium textAlign="center" />
      {text && <VantorelLabel text={text} size="paragraph500" medium />}
    </div>
  );
}

/**
 * Picks the record alone, which bids carry over unchanged, so that a new amount doesn't redraw
 * whoever needs only number, estimates or description.
 */
const useCurrentLot = (saleId: number) => useWatch(currentLiveLotProvider(saleId), (lot) => lot?.lot);

/** Where the amount comes from; nothing before the bids and after the hammer. */
function useCaption(saleId: number, s: S): string {
  // One value holds two sorts of answer: the type of the last bid while bids run, otherwise the
  // kind of the lot. The kinds notStarted, coming and tendered match no case below and give an
  // empty caption.
  const origin = useWatch(currentLiveLotProvider(saleId), (lot) =>
    lot?.kind === 'bidding' ? lot.lastBid.type : lot?.kind,
  );
  if (origin === 'starting') return s.liveSaleStarted;
  if (origin === BidStruct_Type.ROOM) return s.liveSaleBidLocationRoom;
  return origin === BidStruct_Type.LIVE ? s.liveSaleBidLocationOnline : '';
}

/** The lot under the hammer. Whoever takes part does so from lot to lot, until there is none to be seen. */
function LiveCurrentLotInfo({ saleId }: { saleId: number }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  // Kept above LiveMainCta and not tied to the lot's id, so one confirmation holds when the next
  // lot comes up.
  const [isTakingPart, setTakingPart] = useState(false);
  const lot = useCurrentLot(saleId);
  if (!lot) return null;
  const { description, lowEstim, highEstim, currencyId } = lot;
  const preview = () => {
    // Read at the moment of the tap and not watched, since nothing drawn here depends on it. It
    // may be undefined, and then the tap does nothing.
    const context = container.read(liveLotContextProvider({ saleId, lotId: lot.id }));
    if (context) void LiveLotPreviewDialog.show(navigator, context);
  };
  return (
    <div className={styles.lot}>
      <div className={styles.row}>
        <VantorelLabel as="h2" text={s.liveSaleLotIndex(lotNumber(lot))} size="paragraph400" medium />
        <VantorelLabel text={estimatesToString(lowEstim, highEstim, currencyId) ?? ''} size="paragraph400" />
      </div>
      <Price saleId={saleId} currency={currencyId} />
      <Standing key={lot.id} saleId={saleId} />
      <div className={styles.inset}>
        <LiveMainCta
          saleId={saleId}
          isTakingPart={isTakingPart}
          onTakingPart={() => setTakingPart(true)}
          isForProsOnly={lot.forProsOnly ?? false}
        />
      </div>
      {description && (
        <Tap className={styles.description} onTap={preview}>
          <VantorelLabel
            text={description}
            size="paragraph500"
            color={colors.grey200}
            maxLines={2}
            overflow="ellipsis"
          />
        </Tap>
      )}
    </div>
  );
}

/** Nothing before the bids begin. A lot that has no price yet is open when buyers may name one. */
function useAmount(saleId: number): number | undefined {
  const amount = useWatch(lastBidAmountProvider(saleId));
  const takesFreeBids = useWatch(isFreeBidEnabledProvider(saleId));
  // An amount of 0 is kept only while free bids are taken. A lot started at 0 thus shows 0 with
  // free bids on and counts as not started with them off; one started at 80 shows 80 either way.
  return amount || takesFreeBids ? amount : undefined;
}

function Price({ saleId, currency }: { saleId: number; currency: string | undefined }) {
  const s = useTexts();
  const amount = useAmount(saleId);
  // Stays true after the hammer when the user has won, so the price keeps its success colour.
  const isMine = useWatch(isLastBidderProvider(saleId));
  const caption = useCaption(saleId, s);
  const color = isMine ? colors.success : undefined;
  return (
    <div className={styles.price}>
      {amount !== undefined ? (
        <>
          <VantorelAnimatedAmountLabel
            amount={amount}
            currencySymbol={getCurrencySymbol(currency)}
            size="title50"
            fontWeight={500}
            color={color}
          />
          {/* Who leads is said by a status. */}
          <VantorelLabel
            text={isMine ? s.forYou : caption}
            size="paragraph400"
            color={color}
            aria-hidden={isMine}
          />
        </>
      ) : (
        <VantorelLabel text={s.liveSaleNotStarted} size="paragraph400" textAlign="center" />
      )}
    </div>
  );
}

/** Tells those who can't see the price that they lead, and once they no longer do. */
function Standing({ saleId }: { saleId: number }) {
  const s = useTexts();
  const isMine = useWatch(isLastBidderProvider(saleId));
  const isBidOn = useWatch(currentLiveLotProvider(saleId), (lot) => lot?.kind === 'bidding');
  // Remembers that the user has led on this lot. The parent keys this component by the lot's id,
  // so the memory starts afresh with each lot.
  const [hasLed, setHasLed] = useState(isMine);
  // Set during render, which React allows for a component's own state; the check on hasLed keeps
  // it from looping.
  if (isMine && !hasLed) setHasLed(true);
  // Someone who never led hears nothing about a rival. For a user who led at 100, a rival's 110
  // turns the text to againstYou, and the hammer falling to that rival empties it.
  const noLonger = hasLed && isBidOn ? s.againstYou : '';
  return <Spoken role="status" text={isMine ? s.forYou : noLonger} />;
}

/** Beside the folded media; a tap brings the whole header back. */
export function LiveCurrentLotShortInfo({ saleId, scroll }: { saleId: number; scroll: ScrollController }) {
  const s = useTexts();
  const lot = useCurrentLot(saleId);
  // Follows the same rule as the full header: undefined means not started, while 0 is a price to
  // show.
  const amount = useAmount(saleId);
  const caption = useCaption(saleId, s);
  // Comes after the hooks, which React needs to run in the same order on every render, whether or
  // not there is a lot.
  if (!lot) return null;
  return (
    <Tap className={styles.short} borderRadius="0" onTap={() => void scroll.animateTo(0)}>
      <span className={styles.column}>
        <VantorelLabel
          text={s.liveSaleLotIndex(lotNumber(lot))}
          size="paragraph500"
          color={colors.grey200}
          maxLines={1}
        />
        {amount !== undefined ? (
          <span className={styles.amount}>
            <VantorelAnimatedAmountLabel
              amount={amount}
              currencySymbol={getCurrencySymbol(lot.currencyId)}
              size="paragraph400"
              fontWeight={500}
            />
            <VantorelLabel text={caption} size="paragraph500" medium maxLines={1} />
          </span>
        ) : (
          <VantorelLabel text={s.liveSaleNotStarted} size="paragraph500" medium />
        )}
      </span>
      <VantorelIcon icon="backArrow" className={styles.down} />
    </Tap>
  );
}
