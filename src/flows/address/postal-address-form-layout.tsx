/*
 * Edits a user's postal address, the main one or the one for delivery; isDelivery picks the form
 * provider that the parts share. The layout first waits for the user's details, then Form shows
 * either all address fields or, for some companies, just the country and perhaps the postal code.
 * Each field reads its own value from the form state and hands its changes to the notifier, whose
 * send decides by its result whether onSaved is called.
 */
import type { DozUser } from '#backend/api/user';
import { userDetailsProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import { keyboardSigns } from '#platform/signs';
import { dataOf } from '#state/async';
import { textOf, tryGetValueOrNull } from '#state/form-value';
import { useContainer, useWatch } from '#state/react';
import { CountrySelector } from '#stores/catalogue/country-selector';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { StringFormField } from '#theme/controls/string-form-field';
import { showErrorSnackBarIfNeeded } from '#theme/layers/snack-bar';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import { ErrorLayout } from '#theme/pages/error-layout';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout, StepLoader } from '../step-layout';
import {
  type AddressField,
  areValid,
  france,
  isCompanyAddress,
  postalAddressFormProvider,
} from './postal-address-form';
import styles from './postal-address-form.module.css';

interface Props {
  /** The delivery address instead of the main one. */
  isDelivery: boolean;
  /** Asks professionals too for all that a registration takes. */
  isForSale?: boolean;
  /** Where nothing around the form names it. */
  title?: string;
  /**
   * Without it there is no back button, only the one that saves.
   */
  onBack?: () => void;
  onSaved: () => void;
}

/** The user's address, to be filled in or changed: for a step, a sheet or a page. */
export function RegistrationPostalAddressFormLayout(props: Props) {
  const container = useContainer();
  const details = useWatch(userDetailsProvider);
  const user = dataOf(details);
  // Data is checked first: whenever there is a user the form shows, whatever kind details has.
  // Without one, everything but `error` counts as loading.
  if (user) return <Form {...props} user={user} />;
  if (details.kind !== 'error') return <StepLoader />;
  return <ErrorLayout onRetry={() => container.invalidate(userDetailsProvider)} />;
}

/** For whoever turns out to have none when all else is there. */
export function MissingAddress() {
  const title = useTexts().requirementsSummaryNextPostalAddress;
  // isForSale brings up the full fields for companies as well. onSaved does nothing, so reacting
  // to the new address is left to whoever shows this.
  return (
    <RegistrationPostalAddressFormLayout isDelivery={false} isForSale title={title} onSaved={() => {}} />
  );
}

function Form({ isDelivery, isForSale, title, onBack, onSaved, user }: Props & { user: DozUser }) {
  const s = useTexts();
  const form = postalAddressFormProvider(isDelivery);
  const container = useContainer();
  const { kind, fields } = useWatch(form);
  const send = async () => {
    try {
      // A falsy result leaves the form open without a message; only an exception leads to the
      // snack bar, which gets send itself for another try.
      if (await container.read(form.notifier).send()) onSaved();
    } catch {
      showErrorSnackBarIfNeeded(() => void send());
    }
  };
  // A company's main address with isForSale unset gets the short form; with isDelivery or
  // isForSale set, the same user gets all fields. areValid receives the same flags, so it can
  // judge by what is shown.
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          {title && <VantorelLabel text={title} size="titleEdito" medium as="h2" textAlign="center" />}
          {isCompanyAddress(user) && !isDelivery && !isForSale ? (
            <CompanyAddressForm />
          ) : (
            <RegistrationPostalAddressFormFields isDelivery={isDelivery} />
          )}
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout inRow>
          {onBack && (
            <VantorelButton
              type="outlined"
              size="expanded"
              rounded
              label={s.registrationBack}
              onTap={onBack}
            />
          )}
          <VantorelButton
            type="primary"
            size="expanded"
            rounded
            label={s.carryOn}
            enabled={areValid(fields, user, { isDelivery, isForSale })}
            loading={kind === 'update'}
            onTap={() => void send()}
          />
        </AuthStepCtaLayout>
      }
    />
  );
}

interface FieldsProps {
  isDelivery: boolean;
}

function useField(name: AddressField, isDelivery: boolean) {
  const form = postalAddressFormProvider(isDelivery);
  const container = useContainer();
  const value = useWatch(form, ({ fields }) => fields[name]);
  // Writes back under the name that was read: for `city`, a typed text ends in updateFields({
  // city: text }).
  return [value, (text: string) => container.read(form.notifier).updateFields({ [name]: text })] as const;
}

/** The fields alone, for those who have a button of their own. */
export function RegistrationPostalAddressFormFields({ isDelivery }: FieldsProps) {
  const s = useTexts();
  const form = postalAddressFormProvider(isDelivery);
  // True while the second line is hidden behind its link. Once that is tapped, the first line's
  // hint changes from `fullStreetAddress` to `postalAddress`.
  const hasOneLine = useWatch(form, ({ fields }) => fields.adressComplement.kind === 'empty');
  const field = (name: AddressField, label: string, hint: string, reveal?: string) => (
    <Field name={name} label={label} hint={hint} reveal={reveal} isDelivery={isDelivery} />
  );
  return (
    <div className={styles.fields}>
      {/* Browsers fill in no field that isn't there: the first line then asks for both. */}
      {field('adress', s.adress, hasOneLine ? 'fullStreetAddress' : 'postalAddress')}
      {field('adressComplement', s.adressComplement, 'postalAddressExtended', s.addAddressComplement)}
      {field('postalCode', s.postalCode, 'postalCode')}
      {field('city', s.city, 'addressCity')}
      {field('userState', s.state, 'addressState', s.addState)}
      <CountryField isDelivery={isDelivery} />
    </div>
  );
}

interface FieldProps extends FieldsProps {
  name: AddressField;
  label: string;
  hint: string;
  /** Stands in the place of an empty field until it is tapped. */
  reveal?: string;
}

function Field({ name, label, hint, reveal, isDelivery }: FieldProps) {
  const [value, update] = useField(name, isDelivery);
  // Only the postal code uses it, but hooks must run in the same order at each render, so it is
  // read for every field and before the early return.
  const [country] = useField('country', isDelivery);
  if (reveal && value.kind === 'empty') {
    // Writing an empty text takes the value out of kind `empty`, so the next render shows the text
    // field in place of the link.
    return (
      <Tap className={styles.reveal} onTap={() => update('')}>
        <VantorelLabel text={reveal} size="paragraph500" underline />
      </Tap>
    );
  }
  // Elsewhere postal codes can have letters.
  const isNumber = name === 'postalCode' && tryGetValueOrNull(country) === france;
  // Focus goes to a field that was revealed and is still blank; fields without reveal do not ask
  // for it.
  return (
    <StringFormField
      value={value}
      label={label}
      autofillHints={[hint]}
      autofocus={reveal !== undefined && textOf(value) === ''}
      keyboardType={isNumber ? 'number' : 'text'}
      textInputAction="next"
      inputFormatters={[keyboardSigns]}
      onChanged={update}
    />
  );
}

function CountryField({ isDelivery }: FieldsProps) {
  const [value, update] = useField('country', isDelivery);
  return <CountrySelector value={tryGetValueOrNull(value)} onChanged={update} />;
}

/** Where the company is registered. */
function CompanyAddressForm() {
  const s = useTexts();
  // `false` is fixed, as Form shows this part only for the main address. The postal code is asked
  // for in France alone and goes away when another country is chosen.
  const [country] = useField('country', false);
  return (
    <div className={styles.fields}>
      <VantorelInfoSection text={s.companyAddressStepHint} />
      <CountryField isDelivery={false} />
      <AnimatedSizeSwitcher>
        {tryGetValueOrNull(country) === france ? (
          <Field name="postalCode" label={s.companyPostalCodeLabel} hint="postalCode" isDelivery={false} />
        ) : null}
      </AnimatedSizeSwitcher>
    </div>
  );
}
