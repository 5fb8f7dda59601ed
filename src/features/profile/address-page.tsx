/*
 * Shows the user's main address and, when it differs, the delivery address, with a switch between
 * the two. Everything is drawn from the user record; the sole local state is a wish that stands in
 * for the record while a change is being sent. Switching on sends the main address as the delivery
 * one, whereas switching off only leads to the form. Tapping an address opens its form too.
 */
import { useState } from 'react';
import type { DozUser } from '#backend/api/user';
import { deliverToMainAddress, usesMainAddressForDelivery } from '#flows/address/postal-address-form';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { countryLabelProvider } from '#stores/catalogue/countries';
import { VantorelDivider } from '#theme/basics/divider';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelSwitchListTile } from '#theme/controls/switch-list-tile';
import { showSnackBarOnErrorCallback } from '#theme/layers/snack-bar';
import styles from './address-page.module.css';
import { ProfilePage, ProfilePageError, ProfilePageLoading, useUserRecord } from './profile-page';

/** Where the user lives, and where lots are sent. */
export function AddressPage() {
  const s = useTexts();
  const details = useUserRecord();
  // The user is tested before the state's kind, so a record that is already there stays visible
  // while it reloads or after a reload fails.
  const user = dataOf(details);
  return (
    <ProfilePage title={s.adressPlural}>
      {user ? (
        <Addresses user={user} />
      ) : details.kind === 'loading' ? (
        <ProfilePageLoading />
      ) : (
        <ProfilePageError message={s.errorAddressPage} />
      )}
    </ProfilePage>
  );
}

function Addresses({ user }: { user: DozUser }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  // What was chosen a moment ago, until the record says the same.
  const [wished, setWished] = useState<boolean>();
  // The wish wins over the record while it is set. If the record says false and the user switches
  // on, this is true at once and the delivery section disappears; should the request fail, it is
  // false again and the section returns.
  const isSame = wished ?? usesMainAddressForDelivery(user);

  // The wish also takes the switch's handler away, so a second change can't start before this one
  // is over.
  const deliverToMain = async () => {
    setWished(true);
    try {
      await deliverToMainAddress(container, user);
    } finally {
      // Done on failure as well, or the switch would stay on and locked. The error itself still
      // goes up to the wrapper in change, which reports it.
      setWished(undefined);
    }
  };
  const change = (isSame: boolean) => {
    // Nothing is saved or wished here, so the switch stays on until the record holds a delivery
    // address of its own.
    if (!isSame) return void navigator.goTo('DeliveryAddressFormPage');
    // The callback refers to send itself, so a retry from the snack bar is wrapped in the same way
    // and can offer another one if it fails.
    const send = showSnackBarOnErrorCallback(deliverToMain, { ctaCallBack: () => void send() });
    void send();
  };
  return (
    <div className={styles.addresses}>
      <AddressSection user={user} isDelivery={false} />
      <VantorelDivider />
      <VantorelGap spacing={4} />
      <VantorelSwitchListTile
        title={<VantorelLabel text={s.deliveryAdressOptin} size="paragraph500" />}
        value={isSame}
        onChanged={wished ? undefined : change}
      />
      <VantorelGap spacing={4} />
      {!isSame && (
        <>
          <AddressSection user={user} isDelivery />
          <VantorelDivider />
        </>
      )}
    </div>
  );
}

function AddressSection({ user, isDelivery }: { user: DozUser; isDelivery: boolean }) {
  const s = useTexts();
  const navigator = useNavigator();
  // Both arrays must list their fields in the order of these names, as they are matched by
  // position. All six are mostly of one type, so a swapped pair could go unnoticed.
  const [street, complement, zipCode, city, state, country] = isDelivery
    ? [
        user.addressDeliv,
        user.additionalAddressDeliv,
        user.zipCodeDeliv,
        user.cityDeliv,
        user.stateDeliv,
        user.countryDeliv,
      ]
    : [user.address, user.additionalAddress, user.zipCode, user.city, user.state, user.country];
  // Hooks must run on every render, so a missing country is looked up under an empty code and the
  // call is not skipped.
  const countryName = useWatch(countryLabelProvider(country ?? ''));
  const title = isDelivery ? s.deliveryAdressTitle : s.mainAddress;
  return (
    <Tap
      className={styles.address}
      onTap={() => void navigator.goTo(isDelivery ? 'DeliveryAddressFormPage' : 'MainAddressFormPage')}
    >
      <span className={styles.lines}>
        <VantorelLabel text={title} size="paragraph500" color={colors.grey200} />
        <Line text={street} />
        {complement && <Line text={complement} />}
        <Line text={zipCode} />
        <Line text={city} />
        {state && <Line text={state} />}
        <Line text={countryName} />
      </span>
      <VantorelIcon icon="pencilUpdate" />
    </Tap>
  );
}

/** What is missing keeps its place. */
const Line = ({ text }: { text: string | undefined }) => (
  <VantorelLabel text={text || '\u00a0'} size="paragraph500" />
);
