import type { DozUser } from '#backend/api/user';
import { userDetailsProvider } from '#backend/session';
import { keyboardSigns } from '#platform/signs';
import { dataOf } from '#state/async';
import { FormValue, isValid, tryGetValueOrNull } from '#state/form-value';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Access, Ref } from '#state/provider';
import {
  optionalText,
  regexpCity,
  regexpDigits,
  regexpTextSpace,
  regexpTextSpaceDigits,
  regexpZipCode,
  requiredText,
} from '#state/validators';
import { lacksCompany } from '#stores/user/auth-steps';
import { updateUser } from '#stores/user/update-user';
import { keepDraft } from '../keep-draft';

/** What each field is called in the user's record; the delivery address has "Deliv" after it. */
const keys = {
  adress: 'address',
  adressComplement: 'additionalAddress',
  postalCode: 'zipCode',
  city: 'city',
  userState: 'state',
  country: 'country',
} as const;

export type AddressField = keyof typeof keys;
export type PostalAddressFields = Readonly<Record<AddressField, FormValue<string>>>;

const fieldNames = Object.keys(keys) as AddressField[];

const validators: Record<AddressField, (text: string) => FormValue<string>> = {
  adress: requiredText(regexpTextSpaceDigits),
  adressComplement: optionalText(regexpTextSpaceDigits),
  postalCode: requiredText(regexpZipCode),
  city: requiredText(regexpCity),
  userState: optionalText(regexpTextSpace),
  country: requiredText(regexpDigits),
};

export const france = '75';

const textOf = (user: DozUser, field: AddressField, isDelivery: boolean) =>
  user[isDelivery ? (`${keys[field]}Deliv` as const) : keys[field]] ?? '';

/** Whether lots go to the main address: no other is known, or the same. */
export const usesMainAddressForDelivery = (user: DozUser) =>
  !user.addressDeliv ||
  fieldNames.every(
    (field) => textOf(user, field, true).toLowerCase() === textOf(user, field, false).toLowerCase(),
  );

/**
 * What the house has counts as valid, whatever a field would say to it. It may have been written elsewhere, with signs
 * that would change under the cursor.
 */
function fieldsOf(user: DozUser | undefined, isDelivery: boolean): PostalAddressFields {
  const isOther = isDelivery && user !== undefined && !usesMainAddressForDelivery(user);
  return everyField((field) => {
    const text = user && keyboardSigns(textOf(user, field, isOther)).trim();
    return text ? FormValue.valid(text) : FormValue.empty;
  });
}

const everyField = <T>(read: (field: AddressField) => T) =>
  Object.fromEntries(fieldNames.map((field) => [field, read(field)])) as Record<AddressField, T>;

/** Professionals without an address only name a country: their company brings the rest along. */
export const isCompanyAddress = (user: DozUser) => !user.address && lacksCompany(user);

interface Demand {
  isDelivery: boolean;
  /** A registration takes a whole address of everybody. */
  isForSale?: boolean;
}

/** Whether the address can be saved. What was typed must be right even where nothing is required. */
export function areValid(fields: PostalAddressFields, user: DozUser, { isDelivery, isForSale }: Demand) {
  const required: AddressField[] = ['country'];
  const isPartial = user.professional && !isDelivery && !isForSale;
  if (!isPartial) required.push('adress', 'postalCode', 'city');
  else if (!isCompanyAddress(user)) required.push('adress');
  if (tryGetValueOrNull(fields.country) === france) required.push('postalCode');
  return (
    required.every((field) => isValid(fields[field])) &&
    fieldNames.every((field) => fields[field].kind !== 'notValid')
  );
}

const deliveryOf = (texts: Record<AddressField, string>) =>
  Object.fromEntries(fieldNames.map((field) => [`${keys[field]}Deliv`, texts[field]]));

/** What another main address changes in the record: lots that went to the last one follow. */
export function mainAddressChanges(user: DozUser | undefined, texts: Record<AddressField, string>) {
  const isSame = !user || usesMainAddressForDelivery(user);
  const main = Object.fromEntries(fieldNames.map((field) => [keys[field], texts[field]]));
  return { ...main, ...(isSame && deliveryOf(texts)), isAddressDelivSameAsAddress: isSame };
}

/** Lots go to the main address from now on. */
export async function deliverToMainAddress(ref: Access, user: DozUser) {
  const texts = everyField((field) => textOf(user, field, false));
  await updateUser(ref, { ...deliveryOf(texts), isAddressDelivSameAsAddress: true });
}

/** The fields are being filled in, or are on their way to the house. */
export interface RegistrationFormState {
  readonly kind: 'form' | 'update';
  readonly fields: PostalAddressFields;
}

/** One address of the user. What was typed stays; the other fields follow the record. */
export class PostalAddressFormNotifier extends BaseNotifier<RegistrationFormState> {
  private typed: Partial<PostalAddressFields> = {};

  constructor(
    private readonly ref: Ref,
    private readonly isDelivery: boolean,
  ) {
    super({ kind: 'form', fields: fieldsOf(dataOf(ref.read(userDetailsProvider)), isDelivery) });
    ref.listen(userDetailsProvider, (details) => {
      this.state = { ...this.state, fields: { ...fieldsOf(dataOf(details), isDelivery), ...this.typed } };
    });
  }

  get draft() {
    return this.typed;
  }

  set draft(typed: Partial<PostalAddressFields>) {
    this.typed = typed;
    this.state = { ...this.state, fields: { ...this.state.fields, ...typed } };
  }

  updateFields(texts: Partial<Record<AddressField, string>>) {
    if (this.state.kind === 'update') return;
    for (const [field, text] of Object.entries(texts) as [AddressField, string][]) {
      this.typed = { ...this.typed, [field]: validators[field](text) };
    }
    this.state = { kind: 'form', fields: { ...this.state.fields, ...this.typed } };
  }

  /** True once the house has it. After a failure the form can be sent again; while it is being sent it can't. */
  async send(): Promise<boolean> {
    const { kind, fields } = this.state;
    if (kind === 'update') return false;
    this.state = { kind: 'update', fields };
    try {
      await updateUser(this.ref, this.changes());
      this.typed = {};
      return true;
    } finally {
      this.state = { kind: 'form', fields: this.state.fields };
    }
  }

  /** The whole address: a field that was emptied replaces what the house has there. */
  private changes() {
    const texts = everyField((field) => tryGetValueOrNull(this.state.fields[field]) ?? '');
    if (this.isDelivery) return { ...deliveryOf(texts), isAddressDelivSameAsAddress: false };
    return mainAddressChanges(dataOf(this.ref.read(userDetailsProvider)), texts);
  }
}

export const postalAddressFormProvider = notifierFamily((ref, isDelivery: boolean) =>
  keepDraft(
    ref,
    isDelivery ? 'deliveryAddress' : 'mainAddress',
    new PostalAddressFormNotifier(ref, isDelivery),
  ),
);
