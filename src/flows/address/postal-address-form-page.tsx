/*
 * Shows the form for one postal address as a page and closes that page once the form reports a
 * save. Two pages without parameters and the 'postalAddress' door share one component, whose flag
 * picks both the title and the address to edit.
 */
import type { Behind } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import { RegistrationPostalAddressFormLayout } from './postal-address-form-layout';

export const MainAddressFormPage = () => <PostalAdressFormPage isDelivery={false} />;
export const DeliveryAddressFormPage = () => <PostalAdressFormPage isDelivery />;

export const openPostalAddress: Behind<'postalAddress'> = async (ref, { isDelivery }) => {
  await ref.read(navigatorProvider).push(<PostalAdressFormPage isDelivery={isDelivery} />);
};

/** Closes once the address is saved. */
function PostalAdressFormPage({ isDelivery }: { isDelivery: boolean }) {
  const s = useTexts();
  // The page closes its own layer by id, so a save that ends late doesn't depend on what is on top
  // by then.
  const navigator = useNavigator();
  const { id } = useLayer();
  return (
    <PageFrame bar={<VantorelAppBar title={isDelivery ? s.deliveryAdressTitle : s.adressPlural} />}>
      <RegistrationPostalAddressFormLayout isDelivery={isDelivery} onSaved={() => navigator.close(id)} />
    </PageFrame>
  );
}
