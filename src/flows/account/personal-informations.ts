/*
 * Keeps what people enter about themselves during sign-up, as one of four kinds of state. Typing
 * builds a personalForm, Apple's names an appleUserForm, and validatePersonalForm turns either
 * into validUserInfos, the only kind from which getFormUserAttributes gives anything. Editing a
 * name or the birth date after that leads back to a form. The functions beside the class read the
 * state without changing it.
 */
import { type FormFieldCommonError, FormValue, isValid, tryGetValue } from '#state/form-value';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { regexCompoundName, regexpTextSpace, requiredText } from '#state/validators';
import { keepDraft } from '../keep-draft';
import { type BirthdateFormError, validateBirthdate } from './birthdate';

export type UserKind = 'personal' | 'professional';

interface Consents {
  readonly acceptsBriselNewsletter: boolean;
  readonly acceptsPartnerNewsletter: boolean;
}

interface Common extends Consents {
  readonly userKind: UserKind;
}

/**
 * Generic because a form holds each name with its validity, Apple's may be undefined, and a
 * validated record has plain strings.
 */
interface Names<Text> {
  readonly firstname: Text;
  readonly lastname: Text;
}

type Birthdate = FormValue<string, BirthdateFormError>;

export type PersonalInformationsState =
  | { readonly kind: 'notStarted' }
  | ({ readonly kind: 'personalForm'; readonly birthdate: Birthdate } & Common &
      Names<FormValue<string, FormFieldCommonError>>)
  /** Apple has told the names, or has not. */
  | ({ readonly kind: 'appleUserForm'; readonly birthdate: Birthdate } & Common & Names<string | undefined>)
  /** Ready to be sent; the birth date as "dd/MM/yyyy". */
  | ({ readonly kind: 'validUserInfos'; readonly birthdate: string } & Common & Names<string>);

/**
 * Raw text as typed. A name or date left out stays as it is, whereas an empty string is a value
 * and gets validated.
 */
interface Changes extends Partial<Consents & Names<string>> {
  birthdate?: string;
}

const noConsents: Consents = { acceptsBriselNewsletter: false, acceptsPartnerNewsletter: false };
const emptyForm = { firstname: FormValue.empty, lastname: FormValue.empty, birthdate: FormValue.empty };

export const validateFirstname = requiredText(regexCompoundName);
export const validateLastname = requiredText(regexpTextSpace);

/**
 * Picks just the two consents, so that spreading the result into a new state can't carry over
 * names or the old kind.
 */
export const consentsOf = (state: PersonalInformationsState): Consents =>
  state.kind === 'notStarted'
    ? noConsents
    : {
        acceptsBriselNewsletter: state.acceptsBriselNewsletter,
        acceptsPartnerNewsletter: state.acceptsPartnerNewsletter,
      };

const userKindOf = (state: PersonalInformationsState) =>
  state.kind === 'notStarted' ? undefined : state.userKind;

/** Whether the page of names and birth date can be left. */
export function isValidStep2(state: PersonalInformationsState): boolean {
  switch (state.kind) {
    case 'notStarted':
      return false;
    case 'personalForm':
      return isValid(state.firstname) && isValid(state.lastname) && isValid(state.birthdate);
    case 'appleUserForm':
      // The names are not asked for on this form and may be missing, so only the date decides.
      return isValid(state.birthdate);
    case 'validUserInfos':
      return true;
  }
}

/** What people say of themselves while they create an account. */
export class PersonalInformationsNotifier extends BaseNotifier<PersonalInformationsState> {
  constructor() {
    super({ kind: 'notStarted' });
  }

  get draft() {
    return this.state;
  }

  /**
   * Replaces the whole state as given, without validating it again.
   */
  set draft(state: PersonalInformationsState) {
    this.state = state;
  }

  updatePersonalForm({ firstname, lastname, birthdate, ...consents }: Changes) {
    const { state } = this;
    // Fields that were not passed are left out altogether. An undefined entry would overwrite the
    // stored one when this is spread over the state.
    const given = {
      ...(birthdate !== undefined && { birthdate: validateBirthdate(birthdate) }),
      ...(firstname !== undefined && { firstname: validateFirstname(firstname) }),
      ...(lastname !== undefined && { lastname: validateLastname(lastname) }),
    };
    switch (state.kind) {
      // The first change starts a personal account. Order matters in the spread: the defaults come
      // first, so that the given values win.
      case 'notStarted':
        this.state = {
          kind: 'personalForm',
          userKind: 'personal',
          ...emptyForm,
          ...noConsents,
          ...given,
          ...consents,
        };
        return;
      case 'personalForm':
        this.state = { ...state, ...given, ...consents };
        return;
      case 'appleUserForm':
        // Names in the changes are ignored here; those from Apple stand until the form is
        // replaced.
        this.state = { ...state, birthdate: given.birthdate ?? state.birthdate, ...consents };
        return;
      case 'validUserInfos':
        // A name or date makes the record a form again, with the untouched fields wrapped as
        // valid: after "O2" as last name, only that field is judged anew. Consents alone leave it
        // ready to be sent.
        this.state = Object.keys(given).length
          ? {
              ...state,
              kind: 'personalForm',
              firstname: FormValue.valid(state.firstname),
              lastname: FormValue.valid(state.lastname),
              birthdate: FormValue.valid(state.birthdate),
              ...given,
            }
          : { ...state, ...consents };
    }
  }

  getUserKind(): UserKind | undefined {
    // An Apple form reports no kind although it has one inside. So chooseUserKind treats any
    // choice as new there and replaces the form by an empty one.
    return this.state.kind === 'appleUserForm' ? undefined : userKindOf(this.state);
  }

  /** Another kind of account begins with an empty form. */
  chooseUserKind(userKind: UserKind) {
    // Choosing the same kind again must not wipe what has been typed.
    if (this.getUserKind() === userKind) return;
    this.state = { kind: 'personalForm', userKind, ...emptyForm, ...consentsOf(this.state) };
  }

  setAppleUserForm(names: { firstname: string | undefined; lastname: string | undefined }) {
    this.state = {
      kind: 'appleUserForm',
      userKind: userKindOf(this.state) ?? 'personal',
      birthdate: FormValue.empty,
      ...names,
      ...consentsOf(this.state),
    };
  }

  /**
   * Call it once isValidStep2 holds, since the fields are taken over here without a check of their
   * own. A state that is already validUserInfos matches no case and stays as it is, so a second
   * call does nothing.
   */
  validatePersonalForm() {
    const { state } = this;
    switch (state.kind) {
      case 'notStarted':
        throw new Error('Not in valid state');
      case 'personalForm':
        this.state = {
          kind: 'validUserInfos',
          userKind: state.userKind,
          firstname: tryGetValue(state.firstname),
          lastname: tryGetValue(state.lastname),
          birthdate: tryGetValue(state.birthdate),
          ...noConsents,
        };
        return;
      case 'appleUserForm':
        this.state = {
          kind: 'validUserInfos',
          userKind: state.userKind,
          firstname: state.firstname || '*',
          lastname: state.lastname || '*',
          birthdate: tryGetValue(state.birthdate),
          ...noConsents,
        };
    }
  }

  /**
   * Undefined until validatePersonalForm has run, and again after an edit of a name or the date.
   */
  getFormUserAttributes() {
    return this.state.kind === 'validUserInfos' ? this.state : undefined;
  }
}

export const personalInformationsProvider = notifierProvider(
  (ref) => keepDraft(ref, 'personalInformations', new PersonalInformationsNotifier()),
  { keepAlive: true },
);
