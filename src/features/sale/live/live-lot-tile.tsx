/*
 * Draws a lot in the list of a live sale: photos, how far off its turn is, its estimate or result,
 * and a way to leave or change an order. Nearly everything depends on comparing the lot's place in
 * the list with the index of the current lot, both of which come from the live providers. The
 * order section is a chain of small components, each of which settles one condition before the
 * next one mounts: the sale is loaded, the user is registered, the lot is still to come, and an
 * order exists or can be added.
 */
import { memo, useMemo } from 'react';
import type { DozSale } from '#backend/api/sale';
import { hashedIdProvider, isProfessionalUserProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import type { LotContext } from '#domain/lot-context';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { VantorelImagePlaceholder } from '#lots/photos/lot-image';
import { PhotoCaroussel } from '#lots/photos/photo-caroussel';
import { usePlaceLiveAutobid } from '#lots/place-live-autobid';
import { FavoritesCta } from '#lots/tiles/favorites-cta';
import { useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { autobidAmountValidationProvider } from '#stores/bidding/autobid-amount';
import { isUserSuccessfullyRegistered, saleRegistrationProvider } from '#stores/bidding/registrations';
import { areUserBidsKnownProvider } from '#stores/bidding/user-bids';
import { viewerProvider } from '#stores/user/viewer';
import type { AdaptativeData } from '#theme/adaptative';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelTag } from '#theme/basics/tag';
import { Tap } from '#theme/basics/tap';
import { classNames } from '#theme/class-names';
import { colors } from '#theme/colors';
import { SpacingLevel } from '#theme/spacing';
import { LiveLotPreviewDialog } from './live-lot-preview-dialog';
import styles from './live-lot-tile.module.css';
import {
  currentLiveLotIndexProvider,
  liveLotsProvider,
  liveSaleProvider,
  lotIndexInListProvider,
} from './live-providers';

interface Props {
  saleId: number;
  lot: LotContext;
}

/**
 * In px, 88 by default and 115 on tablets. getHeight resolves it for a screen size without a tile
 * being rendered.
 */
const height = new SpacingLevel(88, { tabletValue: 115 });

/** A lot of the sale beside the one under the hammer. */
function Tile({ saleId, lot }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  const place = useWatch(lotIndexInListProvider({ saleId, lotId: lot.id }));
  const hasPhotos = lot.getPhotos(useWatch(viewerProvider)).length > 0;
  // A lot that is not in the live list has no place to compare, so nothing is drawn. The check
  // follows the hooks because they must run on each render.
  if (place === undefined) return null;
  // A withdrawn lot keeps its tile, but its description gives way to a notice, and both the
  // preview and the order section are dropped.
  const isWithdrawn = lot.censorship === 'withdrawn';
  const title = isWithdrawn ? s.withdrawn : lot.description;
  const preview = isWithdrawn ? undefined : () => void LiveLotPreviewDialog.show(navigator, lot);
  return (
    <article className={styles.tile}>
      <div className={styles.photos}>
        {hasPhotos ? <PhotoCaroussel lot={lot} cacheType="lot" /> : <VantorelImagePlaceholder />}
        <div className={styles.badge}>
          <AdvancementIndicator saleId={saleId} place={place} />
        </div>
      </div>
      <Tap className={styles.texts} borderRadius="0" holdsTaps aria-label={lot.label(s)} onTap={preview}>
        <div className={styles.row}>
          <VantorelLabel text={s.liveSaleLotIndex(lot.num)} size="paragraph500" medium />
          <SideInformation saleId={saleId} lot={lot} place={place} />
        </div>
        {title && (
          <div className={styles.row}>
            <VantorelLabel
              text={title}
              size="paragraph500"
              maxLines={1}
              overflow="ellipsis"
              className={styles.title}
            />
            <FavoritesCta lotId={lot.id} width={48} height={48} />
          </div>
        )}
        {!isWithdrawn && <LiveSaleLotCta saleId={saleId} lot={lot} place={place} />}
      </Tap>
    </article>
  );
}

/**
 * The memoised tile skips a render when saleId and lot are the same as before. The lot is compared
 * by identity, so a list that builds new contexts each time loses that benefit.
 */
export const LiveLotTile = Object.assign(memo(Tile), {
  /** In px. */
  getHeight: ({ size }: AdaptativeData) => height.toDp(size),
});

/** How soon it is the lot's turn. */
function AdvancementIndicator({ saleId, place }: { saleId: number; place: number }) {
  const s = useTexts();
  const current = useWatch(currentLiveLotIndexProvider(saleId));
  // Without a current lot the count starts at the first one. With current at 5, place 7 gives 2
  // lots to wait and place 4 gives -1, which draws no badge.
  const before = place - (current ?? 0);
  if (before < 0) return null;
  // Compares with the raw index, so before a current lot is known the first one is shown as
  // upcoming, not as ongoing.
  const isCurrent = current === place;
  return (
    <VantorelTag
      color={isCurrent ? colors.accent : colors.grey900}
      icon={isCurrent ? 'liveLevel' : undefined}
    >
      <VantorelLabel
        text={isCurrent ? s.liveSaleOngoing : s.liveUpcomingLot(before)}
        size="paragraph500"
        color={isCurrent ? colors.textOnAccent : undefined}
      />
    </VantorelTag>
  );
}

/** What the lot may cost, or did. */
function SideInformation({ saleId, lot, place }: Props & { place: number }) {
  const s = useTexts();
  const me = useWatch(hashedIdProvider);
  // Strictly before the current lot: the current one keeps showing its estimate even when the
  // hammer has already fallen on it.
  const isPast = useWatch(currentLiveLotIndexProvider(saleId), (current) => place < (current ?? 0));
  // The result as the room told it. Undefined for a lot that is not tendered in the live list, and
  // the lot's own data then fill in.
  const sold = useWatch(liveLotsProvider(saleId), (lots) => {
    const state = lots[place];
    return state?.kind === 'tendered' ? { amount: state.amount, isMine: state.isWonByMe } : undefined;
  });
  if (!isPast) {
    const isShown = lot.censorship !== 'withdrawn' && lot.estimates;
    return isShown && <VantorelLabel text={lot.estimates!} size="paragraph500" />;
  }
  const { amount, isMine } = sold ?? {
    amount: lot.soldAmount ?? 0,
    isMine: me !== undefined && me === lot.currentWinner,
  };
  // No price worth showing, so the estimate stands in for it, or nothing if there is none.
  if (amount < 1) return lot.estimates && <VantorelLabel text={lot.estimates} size="paragraph500" />;
  const price = formatMoney(amount, lot.currency);
  return (
    <span className={styles.sold}>
      <VantorelIcon icon="hammer" />
      <VantorelLabel
        text={isMine ? s.liveSaleWonByYouLabel(price) : s.liveSalePresaledAt(price)}
        size="paragraph500"
        color={isMine ? colors.success : undefined}
      />
    </span>
  );
}

/** The auctioneer reads the orders for the next lots while this one is sold. */
const tooSoon = 3;

/** An order for somebody who will not be there, as long as the auctioneer can still take it. */
function LiveSaleLotCta({ saleId, ...props }: Props & { place: number }) {
  const sale = useWatch(liveSaleProvider(saleId));
  // The result is empty when the sale cannot be shown, and the order section is then left out.
  // Memoised so that the registration provider gets the same context for as long as the sale
  // object stays the same.
  const context = useMemo(() => sale && showable([sale], SaleContext.fromDozSale)[0], [sale]);
  return sale && context && <RegisteredLotCta {...props} sale={sale} context={context} />;
}

/**
 * Separate from LiveSaleLotCta because its hooks need a sale and a context, and hooks cannot be
 * called conditionally.
 */
function RegisteredLotCta({
  sale,
  context,
  lot,
  place,
}: {
  sale: DozSale;
  context: SaleContext;
  lot: LotContext;
  place: number;
}) {
  const isRegistered = useWatch(saleRegistrationProvider(context), (state) =>
    isUserSuccessfullyRegistered(dataOf(state)),
  );
  const isOver = useWatch(liveLotsProvider(sale.saleId), (lots) => lots[place]?.kind === 'tendered');
  const current = useWatch(currentLiveLotIndexProvider(sale.saleId)) ?? 0;
  if (!isRegistered || isOver || place < current) return null;
  // With current at 10, lots from place 13 on can still get or change an order. At 10 to 12 an
  // existing order is shown without the link to modify it.
  return <AutobidCta lot={lot} currency={sale.currency} canModify={place >= current + tooSoon} />;
}

function AutobidCta({ lot, currency, canModify }: { lot: LotContext; currency: string; canModify: boolean }) {
  const s = useTexts();
  const modify = useDoor('modifyLiveAutobid');
  const key = { lotId: lot.id, saleId: lot.saleId, saleType: 'live' } as const;
  const order = useWatch(autobidAmountValidationProvider(key));
  const areOrdersKnown = useWatch(areUserBidsKnownProvider);
  // An existing order is shown whether or not it can still be changed. While one is being
  // confirmed or sent, nothing is drawn, so it cannot be placed twice from here.
  switch (order.kind) {
    case 'register':
      return (
        <div className={styles.order}>
          <VantorelIcon icon="hammer" color={colors.grey200} />
          <VantorelLabel text={s.userAutobidOnLot(formatMoney(order.amount, currency))} size="paragraph500" />
          {canModify && (
            <Tap className={styles.way} onTap={() => void modify(lot)}>
              <VantorelLabel text={s.modify} size="paragraph500" underline />
            </Tap>
          )}
        </div>
      );
    case 'notInitialize':
    case 'initializing':
      // Waits until the user's bids are known; otherwise somebody who already has an order could
      // briefly be offered to add one.
      return canModify && areOrdersKnown && <AddAutobidCta lot={lot} />;
    case 'confirmation':
    case 'loading':
      return null;
  }
}

function AddAutobidCta({ lot }: { lot: LotContext }) {
  const s = useTexts();
  const place = usePlaceLiveAutobid();
  const isProfessional = useWatch(isProfessionalUserProvider);
  // Covers a single lot reserved for professionals. An order that already exists does not pass
  // through here and stays visible.
  if (lot.forProsOnly && !isProfessional) return null;
  return (
    <Tap className={classNames(styles.way, styles.add)} onTap={() => void place(lot)}>
      <VantorelLabel text={s.depositOrder} size="paragraph500" underline />
    </Tap>
  );
}
