/*
 * Shows a signed-in user where a lot would go and the ways to get it there: the auction house's
 * own solution, a transport quote and the transporters. DeliverySection decides which blocks
 * appear, while AddressLine and TransportQuote watch their own providers and render nothing when
 * they have nothing to show. The link behind the quote comes from transportOrderAddress and opens
 * outside the app.
 */
import type { MorraskServicesTarnwickDozVeskoEntityTransporterTransporter as Transporter } from '#backend/api/transport';
import { isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { Flavor, flavorProvider, shortApiLangProvider } from '#configuration/configuration';
import { UserExtension } from '#domain/user';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { openOutside } from '#platform/outside';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { countryLabelProvider } from '#stores/catalogue/countries';
import { lotTpkPriceProvider } from '#stores/user/transport-quote';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelAnimatedDropdown } from '#theme/motion/animated-dropdown';
import { ContactLinks } from './contact-links';
import styles from './delivery-section.module.css';

interface Props {
  lotId: number;
  /** How the auctioneer delivers, in their own words. */
  auctionHouseSolution: string | undefined;
  transporters: readonly Transporter[];
  onChangeAddress: () => void;
}

/** Where a lot would be sent, by whom, and for how much. Guests have no address yet. */
export function DeliverySection({ lotId, auctionHouseSolution, transporters, onChangeAddress }: Props) {
  const s = useTexts();
  const isSignedIn = useWatch(isAuthenticatedProvider);
  const flavor = useWatch(flavorProvider);
  // Stands after the hooks, since React needs the same hooks in the same order on each render,
  // signed in or not.
  if (!isSignedIn) return null;
  const solution = auctionHouseSolution && (
    <VantorelLabel text={auctionHouseSolution} size="paragraph500" as="p" />
  );
  // A single transporter gives the dropdown its name. With several this is false, and the title
  // falls back to the general text, as it does for a single one without a name.
  const name = transporters.length === 1 && transporters[0]!.name;
  return (
    <div className={styles.section}>
      <div>
        <AddressLine />
        <Tap className={styles.link} onTap={onChangeAddress}>
          <VantorelLabel text={s.modifyMyDeliveryAdress} size="link" underline />
        </Tap>
      </div>
      {solution && <VantorelAnimatedDropdown icon="box" title={s.auctionHouseSolution} content={solution} />}
      {flavor === Flavor.briselLive && <TransportQuote lotId={lotId} />}
      {transporters.length > 0 && (
        <VantorelAnimatedDropdown
          icon="box"
          title={name || s.otherSolution}
          content={<Transporters transporters={transporters} />}
        />
      )}
    </div>
  );
}

function AddressLine() {
  const s = useTexts();
  const user = dataOf(useWatch(userDetailsProvider));
  const { address, zipCode, city, country } = UserExtension.deliveryAddress(user);
  // Runs before the check for an address, with an empty code when there is no country, because a
  // hook can't be skipped.
  const countryName = useWatch(countryLabelProvider(country ?? ''));
  if (!address) return null;
  const text = [address, zipCode, city, countryName].map((part) => part ?? '').join(', ');
  return (
    <VantorelLabel text={`${s.deliveryTo} ${text}`} size="paragraph500" maxLines={1} overflow="ellipsis" />
  );
}

/**
 * Read once when the module loads. An unset variable gives an empty page, for which no address is
 * built.
 */
const orderPage: string = import.meta.env?.VITE_TRANSPORT_ORDER_PAGE ?? '';

/** Where the house's transport partner takes orders for a lot; nothing without a partner. */
export function transportOrderAddress(page: string, language: string, lotId: number): string | undefined {
  // Has to come first: new URL throws on an empty string.
  if (!page) return undefined;
  const { origin, pathname } = new URL(page);
  // Only the origin and the path of the page are kept, so a query or hash in it is dropped. The
  // lot number is joined on without a slash, so the page has to end in whatever precedes the
  // number: /order/BRI- with de and 201022 becomes /de/order/BRI-201022.
  const address = new URL(`${origin}/${language}${pathname}${lotId}`);
  address.searchParams.set('source', 'estimate');
  return address.href;
}

function TransportQuote({ lotId }: { lotId: number }) {
  const s = useTexts();
  // A quote without data counts as 0, and 0 means there is no price to show. With an order address
  // the tile then offers an estimate instead; without one it is left out.
  const price = dataOf(useWatch(lotTpkPriceProvider(lotId))) ?? 0;
  const address = transportOrderAddress(orderPage, useWatch(shortApiLangProvider), lotId);
  // Nobody to ask for an estimate.
  if (price <= 0 && !address) return null;
  // A price without an order address is still shown, but the tile gets no tap handler.
  return (
    <Tap className={styles.quote} onTap={address ? () => void openOutside(address) : undefined}>
      <VantorelIcon icon="tpk" size={32} />
      <span className={styles.price}>
        {price > 0 ? (
          <>
            <VantorelLabel text={s.estimateCost(formatMoney(price, 'EUR', 2))} size="paragraph500" medium />
            <VantorelLabel
              text={s.transporterPrice}
              size="paragraph600"
              color={colors.grey200}
              maxLines={1}
              overflow="ellipsis"
            />
          </>
        ) : (
          <VantorelLabel text={s.estimateDelivery} size="paragraph500" medium />
        )}
      </span>
    </Tap>
  );
}

/**
 * Names become headings from two transporters on; a single name is already the title of the
 * dropdown around this list. They pass through cleanHtmlTags first, then are put in capitals.
 */
function Transporters({ transporters }: { transporters: readonly Transporter[] }) {
  return (
    <ul className={styles.transporters}>
      {transporters.map(({ name, description, phone, email }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two can have the same name
        <li key={index} className={styles.transporter}>
          {transporters.length > 1 && (
            <VantorelLabel
              text={cleanHtmlTags(name ?? '').toUpperCase()}
              size="paragraph500"
              medium
              as="h3"
            />
          )}
          <div className={styles.contact}>
            <VantorelLabel text={description ?? ''} size="paragraph500" className={styles.description} />
            <ContactLinks phone={phone} email={email} />
          </div>
        </li>
      ))}
    </ul>
  );
}
