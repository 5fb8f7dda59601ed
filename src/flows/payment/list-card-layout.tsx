/*
 * Lets the buyer pay with a stored card or enter a new one. The outer component asks for fresh
 * user details once it is mounted, and the inner one decides from them and from the progress of
 * the payment what to show. The payment is taken up in one place and handed down, so the card list
 * and the form for a new card both work on the same one. The picked card and its security code
 * live only in the card list and are gone when it is unmounted.
 */
import { useEffect, useState } from 'react';
import type { CreditCard } from '#backend/api/user';
import { userDetailsProvider } from '#backend/session';
import { formatToMonth, localDay } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { FormValue, tryGetValueOrNull } from '#state/form-value';
import { useContainer, useWatch } from '#state/react';
import { regexpCVV, requiredText } from '#state/validators';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerPicker } from '#theme/basics/shimmer';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { VantorelSelectorInput } from '#theme/controls/selector-input';
import { StringFormField } from '#theme/controls/string-form-field';
import { digitsOnly } from '#theme/controls/typed-text';
import { ErrorLayout } from '#theme/pages/error-layout';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { AddCardIframe, AddCardIframePage } from './add-card';
import styles from './cards.module.css';
import { isUnderWay, PaymentUnderWay } from './payment-notice';
import { type Paying, type PaymentInHand, usePayment } from './use-payment';

interface Props extends Paying {
  /** What the money is for, and how much. */
  purpose: string;
}

/** Pays with one of the user's cards, or with a new one. */
export function ListCardLayout(props: Props) {
  const container = useContainer();
  // Cards may have come or gone on another device.
  useEffect(() => container.invalidate(userDetailsProvider), [container]);
  return (
    <div className={styles.step}>
      <VantorelInfoSection text={props.purpose} />
      <div className={styles.rest}>
        <Content {...props} />
      </div>
    </div>
  );
}

/**
 * The order of the checks matters: a payment under way is shown before the user details are looked
 * at, so loading them again, or failing to, can't hide it.
 */
function Content(props: Props) {
  const container = useContainer();
  const details = useWatch(userDetailsProvider);
  const payment = usePayment(props);
  if (isUnderWay(payment.progress)) return <PaymentUnderWay {...payment} purpose={props.purchase} />;
  if (details.kind === 'loading') return <ShimmerPicker />;
  // Asks for a value and not for a kind, so details that still carry one are shown whatever state
  // they are in.
  if (!('value' in details)) return <ErrorLayout onRetry={() => container.invalidate(userDetailsProvider)} />;
  const cards = details.value?.creditCards ?? [];
  return cards.length > 0 ? (
    <Cards {...props} {...payment} cards={cards} />
  ) : (
    <AddCardIframe {...props} {...payment} />
  );
}

interface CardsProps extends Props, PaymentInHand {
  cards: readonly CreditCard[];
}

function Cards({ cards, progress, pay, ...props }: CardsProps) {
  const s = useTexts();
  const navigator = useNavigator();
  const [picked, setPicked] = useState<number>();
  const [cvv, setCvv] = useState<FormValue<string>>(FormValue.empty);
  // Before a pick, and when the picked card is gone from newly loaded details, the first card
  // stands in. The assertion holds because Content renders this only for a list that isn't empty.
  const card = cards.find(({ id }) => id === picked) ?? cards[0]!;
  const code = tryGetValueOrNull(cvv);
  // A code belongs to one card, so it is emptied with each pick. The field is also keyed by the
  // card's id and thus mounted anew, which drops any text it holds itself.
  const pick = (id: number) => {
    setPicked(id);
    setCvv(FormValue.empty);
  };
  // The list, the progress and the pay function have been taken out of these props above, so the
  // page doesn't get them from here.
  const addCard = () => navigator.push(<AddCardIframePage {...props} />);
  return (
    <div className={styles.list}>
      <div className={styles.cards}>
        <VantorelLabel as="h3" text={s.creditCardPickerTitle} size="paragraph500" medium />
        <VantorelSelectorInput
          aria-label={s.creditCardPickerTitle}
          items={labelled(cards)}
          initialValue={card.id}
          onChanged={pick}
        />
        <StringFormField
          key={card.id}
          value={cvv}
          label={s.creditCardSecurityNumber}
          keyboardType="number"
          textInputAction="done"
          autofillHints={['creditCardSecurityCode']}
          inputFormatters={[digitsOnly]}
          maxLength={4}
          onChanged={(text) => setCvv(validateCVV(text))}
        />
        <Tap className={styles.link} onTap={() => void addCard()}>
          <VantorelLabel text={s.creditCardDropdownAddCard} size="paragraph500" underline />
        </Tap>
      </div>
      <VantorelButton
        type="primary"
        size="expanded"
        rounded
        label={s.depositPayementPageContinueCta}
        enabled={code !== undefined}
        loading={progress === 'sending'}
        onTap={() => code && void pay({ token: card.alias, cvv: code })}
      />
    </div>
  );
}

const validateCVV = requiredText(regexpCVV);

/** Cards that read the same are told apart by their last month. */
function labelled(cards: readonly CreditCard[]): [string, number][] {
  // An empty description falls back to the alias, and the comparison below uses the same text that
  // is shown.
  const textOf = ({ description, alias }: CreditCard) => description || alias;
  return cards.map((card) => {
    const text = textOf(card);
    // Compares the objects themselves, so a card isn't its own double. Of three cards reading
    // "Visa", "Visa" and "Gold", both of the first get their month and "Gold" stays bare.
    const isAmbiguous = cards.some((other) => other !== card && textOf(other) === text);
    return [isAmbiguous ? `${text} (${lastMonth(card)})` : text, card.id];
  });
}

/** What the house doesn't write as year and month stays as it came: a browser would guess. */
function lastMonth({ date }: CreditCard): string {
  // "2027-03-31" gives "2027-03" and is read as 2027-03-01, so the day is ignored. "03/27" doesn't
  // match, month stays undefined, and the text is returned unchanged.
  const [month] = /^\d{4}-\d\d/.exec(date) ?? [];
  const day = localDay(month && `${month}-01`);
  return day ? formatToMonth(day) : date;
}
