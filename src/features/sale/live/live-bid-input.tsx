import { type ReactNode, useEffect, useRef, useState } from 'react';
import { isProfessionalUserProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import {
  digitsOfAmount,
  formatMoney,
  getCurrencySymbol,
  thousandsSeparatorInputFormatter,
} from '#l10n/money';
import { useTexts } from '#l10n/s';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { FormValue } from '#state/form-value';
import { provider } from '#state/provider';
import { useContainer, useWatch } from '#state/react';
import { isCoverageActiveProvider, remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { StringFormField } from '#theme/controls/string-form-field';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import styles from './live-bid-input.module.css';
import {
  currentLiveLotProvider,
  isFreeBidEnabledProvider,
  isLastBidderProvider,
  lastBidAmountProvider,
  liveSaleProvider,
  suggestedBidAmountProvider,
} from './live-providers';
import { liveStateProvider } from './live-sale-notifier';

/** What the user can still spend in the sale; endless without a limit. */
function useLimit(saleId: number): number {
  const isActive = useWatch(isCoverageActiveProvider(saleId));
  const limit = useWatch(remainingLimitProvider(saleId));
  return isActive ? (limit ?? 0) : Number.POSITIVE_INFINITY;
}

/**
 * A bid and the limit that it has moved are told one after the other, in either order. Whoever has enough of it must
 * not find another button in the meantime.
 */
function useLasting(isSo: boolean): boolean {
  const [lasts, setLasts] = useState(isSo);
  useEffect(() => {
    if (!isSo) return;
    const timer = setTimeout(() => setLasts(true), 1000);
    return () => {
      clearTimeout(timer);
      setLasts(false);
    };
  }, [isSo]);
  return isSo && lasts;
}

export function LiveBidInput({ saleId, isForProsOnly }: { saleId: number; isForProsOnly: boolean }) {
  const s = useTexts();
  const container = useContainer();
  const isProfessional = useWatch(isProfessionalUserProvider);
  const limit = useLimit(saleId);
  const suggested = useWatch(suggestedBidAmountProvider(saleId));
  const isLeading = useWatch(isLastBidderProvider(saleId));
  const takesFreeBids = useWatch(isFreeBidEnabledProvider(saleId));
  const lastBid = useWatch(lastBidAmountProvider(saleId));
  const currency = useWatch(liveSaleProvider(saleId), (sale) => sale?.currency);
  // The limit holds back the user's own lead already.
  const isTooMuch = limit < (suggested ?? 0) && !isLeading;
  const staysTooMuch = useLasting(isTooMuch);
  if (isForProsOnly && !isProfessional) {
    return (
      <div className={styles.column}>
        <VantorelLabel text={s.proReserved} size="paragraph500" italic textAlign="center" />
      </div>
    );
  }

  const bid = (amount: number) => {
    const lotId = container.read(currentLiveLotProvider(saleId))?.lot.id ?? 0;
    if (!container.read(liveStateProvider(saleId).notifier).bid(amount)) return;
    container
      .read(attributionSdkNotifierProvider)
      .logBid({ saleType: 'LIVE', lotId, amount, isAutomatic: false, currency });
  };
  const content = () => {
    if (staysTooMuch) return <OverCoverage key="limit" saleId={saleId} />;
    if (suggested === undefined) return <div key="none" className={styles.column} />;
    const label = isLeading ? s.liveLastBidSentHint : s.liveSaleBidButton(formatMoney(suggested, currency));
    return (
      <div key="bid" className={styles.column}>
        {(suggested > 0 || isLeading) && (
          <SamePress of={label} isNews>
            <VantorelButton
              type="primary"
              size="expanded"
              label={label}
              enabled={!isLeading && !isTooMuch}
              onTap={() => bid(suggested)}
            />
          </SamePress>
        )}
        {!isLeading && takesFreeBids && lastBid !== undefined && (
          <>
            {suggested > 0 && (
              <div className={styles.or}>
                <VantorelLabel text={s.or} size="paragraph500" />
              </div>
            )}
            <FreeBid
              minimum={lastBid}
              limit={limit}
              currencySymbol={getCurrencySymbol(currency)}
              onSubmit={bid}
            />
          </>
        )}
      </div>
    );
  };
  // The button stays under the finger when the field below it comes and goes.
  return <AnimatedSizeSwitcher align="start">{content()}</AnimatedSizeSwitcher>;
}

/** Nobody has read a price sooner, in milliseconds. */
const reading = 250;
/** Presses that follow each other this closely are one for the hand: it trembles or hammers. In milliseconds. */
const hammering = 375;

/** When the buyer's hand has pressed last, and whether it has bid since it began. It may go on over the next lot. */
const handProvider = provider(() => ({ pressedAt: 0, hasBid: false }), { keepAlive: true });

interface SamePressProps {
  /** What the button offers. */
  of: string;
  /** The room names it, and may have changed it while the finger was on its way. */
  isNews?: boolean;
  children: ReactNode;
}

/**
 * A click goes to what lies under the finger when it leaves the screen. Only one whose press began on the same offer
 * gets through; keyboards and screen readers press nothing.
 */
function SamePress({ of: offer, isNews = false, children }: SamePressProps) {
  const hand = useContainer().read(handProvider);
  const element = useRef<HTMLDivElement>(null);
  const pressed = useRef<string>(undefined);
  useEffect(() => {
    const shownAt = performance.now();
    const press = ({ target, timeStamp }: PointerEvent) => {
      hand.hasBid &&= timeStamp - hand.pressedAt < hammering;
      hand.pressedAt = timeStamp;
      const isMeant = !isNews || (timeStamp - shownAt >= reading && !hand.hasBid);
      pressed.current = isMeant && element.current?.contains(target as Node) ? offer : undefined;
    };
    window.addEventListener('pointerdown', press, true);
    return () => window.removeEventListener('pointerdown', press, true);
  }, [offer, isNews, hand]);
  return (
    <div
      ref={element}
      onClickCapture={(event) => {
        if (event.detail === 0) return;
        if (pressed.current !== offer) event.stopPropagation();
        else if (isNews) hand.hasBid = true;
      }}
    >
      {children}
    </div>
  );
}

function OverCoverage({ saleId }: { saleId: number }) {
  const s = useTexts();
  const raiseLimit = useDoor('raiseLimit');
  return (
    <div className={styles.limit}>
      <VantorelLabel text={s.overCoverage} size="paragraph500" />
      <VantorelButton
        type="primary"
        size="expanded"
        label={s.augment}
        onTap={() => void raiseLimit(saleId)}
      />
    </div>
  );
}

interface FreeBidProps {
  minimum: number;
  limit: number;
  currencySymbol: string;
  onSubmit: (amount: number) => void;
}

/** An amount of the user's own, which the room may take or leave. */
function FreeBid({ minimum, limit, currencySymbol, onSubmit }: FreeBidProps) {
  const s = useTexts();
  const field = useRef<HTMLInputElement>(null);
  const [text, setText] = useState('');
  const amount = Number(digitsOfAmount(text));
  const value = check(text);
  function check(typed: string) {
    if (typed === '') return FormValue.empty;
    if (amount > limit) return FormValue.notValid(typed, { type: 'overCoverage' } as const);
    if (amount >= minimum) return FormValue.valid(typed);
    const customMessage = s.freeBidTooSmall(`${minimum} ${currencySymbol}`);
    return FormValue.notValid(typed, { type: 'custom', customMessage } as const);
  }
  const submit = () => {
    field.current?.blur();
    if (value.kind === 'valid' && amount > 0) onSubmit(amount);
  };
  return (
    <div className={styles.free}>
      <VantorelLabel text={s.livePlaceFreeBidCta} size="paragraph500" />
      <SamePress of={text}>
        <StringFormField
          ref={field}
          value={value}
          onChanged={setText}
          hint={`${s.liveFreeBidInputPlaceholder}${currencySymbol}`}
          keyboardType="number"
          inputFormatters={[thousandsSeparatorInputFormatter]}
          textInputAction="send"
          onFieldSubmitted={submit}
          suffixIcon={<VantorelIcon icon="arrowRight" size={24} />}
          suffixLabel={s.livePlaceFreeBidCta}
          onSuffixTap={submit}
        />
      </SamePress>
    </div>
  );
}
