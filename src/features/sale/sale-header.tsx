/*
 * Draws the top of a sale's page: cover, title, registration status, organiser, place, date and a
 * row of actions. SaleDetailsHeader hands the sale to small components, and those that deal with
 * registration or progress need the SaleContext as well. Whether a sale can still be put in a
 * calendar is settled by canBePlanned, which State and Actions share, so the date line and the
 * calendar button come and go together. The header redraws at the sale's date to judge this again.
 * SaleDetailsLoadingHeader stands in while there is no sale.
 */
import type { ReactNode } from 'react';
import type { DozSale } from '#backend/api/sale';
import { AddressExtension } from '#domain/address';
import { SaleExtension } from '#domain/sale';
import type { SaleContext } from '#domain/sale-context';
import { formatToLongDateFromInt } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { ViewModePicker } from '#lots/lists/view-mode-picker';
import { RegistrationStatusLabel } from '#lots/sales/registration-status-label';
import { SaleImage } from '#lots/sales/sale-image';
import { SaleInProgressIndicator } from '#lots/sales/sale-in-progress-indicator';
import { IconLabelLine, IconLabelLineLoading } from '#lots/tiles/icon-label-line';
import { useNavigator } from '#navigation/react';
import { mailAddress, phoneAddress } from '#platform/address';
import { useContainer, useWatch } from '#state/react';
import { saleRegistrationProvider } from '#stores/bidding/registrations';
import { countryMapProvider } from '#stores/catalogue/countries';
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerContainer, ShimmerText } from '#theme/basics/shimmer';
import { Tap } from '#theme/basics/tap';
import { useRedrawAt } from '#theme/pages/redraw-at';
import { RoundedHeader } from '#theme/pages/rounded-header';
import { addToCalendarProvider } from './add-to-calendar';
import styles from './sale-header.module.css';
import { SaleInfoDialog } from './sale-info-dialog';

const coverHeight = 133;
/**
 * The padding of the rounded panel: 24px above and below, and the page's common edge at the sides.
 */
const insets = '24px var(--edge-horizontal)';

export interface SaleProps {
  sale: DozSale;
  /** Absent for kinds of sales that the app doesn't handle: they take no registration. */
  context: SaleContext | undefined;
}

/** What the sale is, who holds it, where and when, and what else one can do with it. */
export function SaleDetailsHeader({ sale, context }: SaleProps) {
  // The path of the cover photo decides two things at once: whether the image is drawn and whether
  // the panel gets the class for lying over it. A missing or empty path gives neither.
  const { address, auctioneerCard, coverPhoto, date } = sale;
  // Until the countries are loaded, the address is labelled with an empty map instead of being
  // held back.
  const countries = useWatch(countryMapProvider) ?? new Map();
  // The date is in seconds and the redraw takes milliseconds: 1700000000 becomes 1700000000000.
  // Without it, the date line would stay after the sale has begun.
  useRedrawAt(date === undefined ? undefined : date * 1000);
  return (
    <section>
      {coverPhoto?.path && (
        <div className={styles.cover}>
          <SaleImage path={coverPhoto.path} height={coverHeight} />
        </div>
      )}
      <div className={coverPhoto?.path && styles.overCover}>
        <RoundedHeader insets={insets}>
          <Title sale={sale} />
          {context && <Registration sale={context} />}
          <div className={styles.facts}>
            <IconLabelLine icon={auctioneerIcon(sale)} text={auctioneerCard.link.auctioneerName} />
            <IconLabelLine icon="mapPin" text={address && AddressExtension.label(address, countries)} />
            <State sale={sale} context={context} />
          </div>
          <Actions sale={sale} />
        </RoundedHeader>
      </div>
    </section>
  );
}

/**
 * A clearance is tested first, so it keeps its own icon even if the sale counts as a collectivity
 * too.
 */
function auctioneerIcon(sale: DozSale): VantorelIconsType {
  if (SaleExtension.isDestocker(sale)) return 'stocker';
  return SaleExtension.isCollectivity(sale) ? 'entity' : 'hammer';
}

function Title({ sale }: { sale: DozSale }) {
  const s = useTexts();
  const navigator = useNavigator();
  // These two kinds have an explanation. The button depends on the sale, but the text of the
  // dialog on the auctioneer's cpType, and the dialog doesn't open for other types.
  const isSpecial = SaleExtension.isCollectivity(sale) || SaleExtension.isDestocker(sale);
  return (
    <div className={styles.title}>
      <VantorelLabel text={SaleExtension.label(sale)} size="titleEdito" medium as="h2" />
      {isSpecial && (
        <Tap
          padding="8px"
          aria-label={s.moreInfo}
          onTap={() => void SaleInfoDialog.show(navigator, sale.auctioneerCard.cpType)}
        >
          <VantorelIcon icon="information" size={14} />
        </Tap>
      )}
    </div>
  );
}

function Registration({ sale }: { sale: SaleContext }) {
  // The placeholder is for loading alone; an error goes on to the label like a known registration
  // does.
  const isLoading = useWatch(saleRegistrationProvider(sale), ({ kind }) => kind === 'loading');
  return (
    <div className={styles.registration}>
      {isLoading ? (
        <ShimmerText height={16} width={32} />
      ) : (
        <RegistrationStatusLabel sale={sale} mode="regular" textAlign="start" />
      )}
    </div>
  );
}

/**
 * For an online sale the closing phase counts as begun, since its date is when the lots start to
 * close.
 */
const hasBegun = (sale: DozSale) =>
  SaleExtension.isLiveInProgress(sale) || SaleExtension.isOnlineClosing(sale);

/**
 * A collectivity is left out even with a date in the future. A true result also guarantees a date,
 * which State builds on.
 */
const canBePlanned = (sale: DozSale) =>
  sale.date !== undefined && !SaleExtension.isCollectivity(sale) && !hasBegun(sale);

/** That it runs, or when it will. */
function State({ sale, context }: SaleProps) {
  const s = useTexts();
  const container = useContainer();
  // Sales without a date land here as well as those that have begun. The indicator needs a context
  // and isn't meant for collectivities, so for those the line stays empty.
  if (!canBePlanned(sale)) {
    return context && !context.isCollectivity && <SaleInProgressIndicator sale={context} />;
  }
  // The date can't be undefined here, because canBePlanned has already turned such sales away.
  const date = formatToLongDateFromInt(sale.date!, s);
  return (
    <Tap className={styles.date} onTap={() => container.read(addToCalendarProvider)(sale)}>
      <IconLabelLine
        icon="calendarBlank"
        text={sale.type?.name === 'ONLINE' ? s.onlineClosingAt(date) : `Live ${date}`}
      />
    </Tap>
  );
}

/**
 * Each button depends on its own piece of data, so the row may have none, while the divider and
 * the view mode picker are there in any case.
 */
function Actions({ sale }: { sale: DozSale }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const { auctioneerCard, saleId, v360 } = sale;
  const { telephone, emailContact } = auctioneerCard;
  return (
    <div className={styles.actions}>
      <div className={styles.buttons}>
        {telephone && <Link icon="phone" label={s.phone} address={phoneAddress(telephone)} />}
        {emailContact && <Link icon="email" label={s.email} address={mailAddress(emailContact)} />}
        {canBePlanned(sale) && (
          <Tap aria-label={s.addtoCalendar} onTap={() => container.read(addToCalendarProvider)(sale)}>
            <VantorelIcon icon="calendarPlus" />
          </Tap>
        )}
        {v360 && (
          <Tap aria-label={s.visitRoom} onTap={() => void navigator.pushWith('ExhibitionLayout', { saleId })}>
            <VantorelIcon icon="v360" />
          </Tap>
        )}
      </div>
      <span className={styles.divider} />
      <ViewModePicker origin="salesLots" />
    </div>
  );
}

/**
 * An ordinary anchor, so the platform picks the app for a phone or mail address. The icon has no
 * text, which leaves the label as the name that screen readers tell.
 */
function Link({ icon, label, address }: { icon: VantorelIconsType; label: string; address: string }) {
  return (
    <a href={address} aria-label={label}>
      <VantorelIcon icon={icon} />
    </a>
  );
}

/** Where the header will be. */
export function SaleDetailsLoadingHeader() {
  // Spacers in pixels, since React adds the unit to bare numbers. The lines between them carry the
  // icons of place and date, so little changes when the sale arrives.
  const gap = (height: number): ReactNode => <div style={{ height }} />;
  return (
    <div className={styles.loading} aria-busy>
      <ShimmerContainer height={320} radius={0} />
      <div className={styles.loadingPanel}>
        <RoundedHeader insets="0 var(--edge-horizontal)">
          {gap(20)}
          <ShimmerText height={16} width={62} />
          {gap(16)}
          <IconLabelLineLoading icon="hammer" />
          {gap(12)}
          <IconLabelLineLoading icon="mapPin" />
          {gap(12)}
          <IconLabelLineLoading icon="calendarBlank" />
        </RoundedHeader>
      </div>
    </div>
  );
}
