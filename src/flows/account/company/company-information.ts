/*
 * Keeps the state of a professional's search for their company, from the typed query to the
 * executive chosen, and writes the result to the user's record. The state is a form, French or
 * international, until selectCompany() turns it into a selection; typing again turns it back.
 * Requests run through execute(), which shows them as loading and ignores an answer once something
 * newer has been asked, typed or chosen. The two changes of the record also wait for each other in
 * change(). The user's details decide the country, and another country empties the form.
 */
import type { Executive } from '#backend/api/company';
import type { DozUser } from '#backend/api/user';
import {
  type AuthenticatedApisRepository,
  authenticatedApisProvider,
} from '#backend/authenticated-repository';
import { forgottenWithUser, userDetailsProvider } from '#backend/session';
import { type AsyncValue, dataOf } from '#state/async';
import { FormValue, tryGetValueOrNull } from '#state/form-value';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { forceAuthStepsProvider } from '#stores/user/auth-steps';
import { updateUser } from '#stores/user/update-user';
import { personalInformationsProvider } from '../personal-informations';
import { Company, france, userChangesOf } from './company';

/** A company that a register has, with those who lead it where the register says so at once. */
export interface FoundCompany {
  readonly company: Company;
  /**
   * French results bring a list, though it may be empty; foreign ones leave this out, and their
   * executives are loaded after the selection.
   */
  readonly executives?: readonly Executive[];
}

interface Form {
  readonly query: FormValue<string>;
  readonly companies: readonly FoundCompany[];
}

export type CompanyForm =
  | ({ readonly kind: 'frenchForm' } & Form)
  | ({
      readonly kind: 'internationalForm';
      /**
       * Not France, for which emptyForm() makes the other kind of form.
       */
      readonly countryId: number;
      /** The query is a number, not a name. */
      readonly useRegistrationNumber: boolean;
    } & Form);

export type CompanyInformationState =
  | CompanyForm
  | {
      readonly kind: 'selected';
      readonly company: Company;
      /** Absent until they are known. */
      readonly executives?: readonly Executive[] | undefined;
      /**
       * save() fails without it.
       */
      readonly selectedExecutive?: Executive;
    };

type Action = (value: CompanyInformationState) => Promise<CompanyInformationState>;
/**
 * Unlike an Action, a Change is handed the APIs that were current when it was requested, as it may
 * have to wait its turn.
 */
type Change = (
  value: CompanyInformationState,
  apis: AuthenticatedApisRepository,
) => Promise<CompanyInformationState>;

/**
 * Counted in characters, after the spaces around the text are gone.
 */
const shortestQuery = 3;
/**
 * In milliseconds.
 */
const pauseInTyping = 300;

export const countryOf = (state: CompanyInformationState) => {
  if (state.kind === 'selected') return state.company.countryId;
  return state.kind === 'frenchForm' ? france : state.countryId;
};

const emptyForm = (countryId: number): CompanyForm => {
  const form = { query: FormValue.empty, companies: [] };
  return countryId === france
    ? { kind: 'frenchForm', ...form }
    : { kind: 'internationalForm', countryId, useRegistrationNumber: false, ...form };
};

/**
 * The record holds the country as text. "28" gives 28; an empty, missing or non-numeric value
 * counts as France.
 */
const registeredIn = ({ country = '' }: DozUser) => (/^\d+$/.test(country) ? Number(country) : france);

/** An invoice names a branch, by five digits more than those by which the register knows the company. */
const sirenIn = (text: string) => /^(\d{9})\d{5}$/.exec(text.replace(/\s/g, ''))?.[1];

/**
 * Entries that name no executive vanish: flatMap flattens their empty list to nothing. No list at
 * all gives an empty one.
 */
const executivesOf = (list: readonly { readonly executive?: Executive }[] = []) =>
  list.flatMap(({ executive }) => executive ?? []);

/** Finds a professional's company, and whoever of those who lead it the user is. */
export class CompanyInformationNotifier extends BaseNotifier<AsyncValue<CompanyInformationState>> {
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** What was asked last; an answer to anything before comes too late. */
  private question = {};
  /**
   * The end of the queue of changes. It never rejects, because execute() catches errors, so a
   * failed change doesn't hold up the next.
   */
  private lastChange: Promise<unknown> = Promise.resolve();

  constructor(private readonly ref: Ref) {
    super({ kind: 'loading' }, 'CompanyInformationNotifier');
    // Details that are already loaded give a form at once; the listener takes care of those that
    // come or change later.
    this.follow(dataOf(ref.read(userDetailsProvider)));
    ref.listen(userDetailsProvider, (details) => this.follow(dataOf(details)));
    ref.onDispose(() => clearTimeout(this.timer));
  }

  /**
   * Also there while a request runs and after one has failed, since those states carry the value
   * along.
   */
  private get value() {
    return dataOf(this.state);
  }

  /** What was typed or chosen holds for its own country only. */
  private follow(user: DozUser | undefined) {
    // Without details, as while they load for the first time, the state stays as it is.
    if (!user) return;
    const countryId = registeredIn(user);
    // Details that are read again for the same country leave the query or the selection alone, so
    // a refresh doesn't throw away the user's work.
    if (!this.value || countryOf(this.value) !== countryId) this.show(emptyForm(countryId));
  }

  private show(value: CompanyInformationState) {
    // A new object equals no earlier one, so an answer still on its way is dropped when it comes.
    // Without this it would overwrite what the user has just typed or chosen.
    this.question = {};
    this.state = { kind: 'data', value, isLoading: false };
  }

  updateQuery(typed: string) {
    if (!this.value) return;
    const text = typed.trim();
    clearTimeout(this.timer);
    // Typing after a selection begins a new form for the selected company's country.
    const form = this.value.kind === 'selected' ? emptyForm(countryOf(this.value)) : this.value;
    const isLong = text.length >= shortestQuery;
    // Earlier results stay visible while a long enough query is being changed, and go as soon as
    // it gets shorter than three characters.
    this.show({ ...form, query: FormValue.valid(text), companies: isLong ? form.companies : [] });
    if (isLong) this.timer = setTimeout(() => void this.search(), pauseInTyping);
  }

  async search(): Promise<void> {
    const form = this.value;
    if (!form || form.kind === 'selected') return;
    const query = tryGetValueOrNull(form.query) ?? '';
    // Checked here too, because search() can be called without going through updateQuery().
    if (query.length < shortestQuery) return;
    // The form is the one from the start of the search. If it changes meanwhile the answer is
    // dropped, so spreading the old form can't undo newer typing.
    await this.execute(async () => ({ ...form, companies: await this.find(form, query) }));
  }

  private async find(form: CompanyForm, query: string): Promise<readonly FoundCompany[]> {
    const api = await this.api;
    const countryCode = countryOf(form);
    if (form.kind === 'frenchForm') {
      const frSearchZipCode = dataOf(this.ref.read(userDetailsProvider))?.zipCode;
      // "901 234 561 00012" has 14 digits and is searched as "901234561". Nine digits or a name
      // don't fit the pattern and go out as typed.
      const frSearchQ = sirenIn(query) ?? query;
      const { data } = await api.proCompanySearch({ countryCode, frSearchZipCode, frSearchQ });
      return (data?.reSearchResult?.results ?? []).map((found) => ({
        company: Company.fromFrenchEntreprise(found),
        executives: executivesOf(found.executives),
      }));
    }
    // The method decides the name of the parameter, so a request carries either a number or a
    // name.
    const by = form.useRegistrationNumber ? 'otherSearchRegistrationNumber' : 'otherSearchCompanyName';
    const { data } = await api.proCompanySearch({ countryCode, [by]: query });
    return (data?.altaresSearchResult?.results ?? []).map((found) => ({
      company: Company.fromAltares(found, countryCode),
    }));
  }

  private get api() {
    return this.ref.read(authenticatedApisProvider).userApi;
  }

  setUseRegistrationNumber(useRegistrationNumber: boolean) {
    // The query stays, and so does a timer that is already running: its search will find the new
    // method in the state.
    if (this.value?.kind === 'internationalForm') this.show({ ...this.value, useRegistrationNumber });
  }

  selectCompany({ company, executives = [] }: FoundCompany) {
    if (!this.value || this.value.kind === 'selected') return;
    // A company with a duns gets undefined, which makes loadExecutives() ask for the full record.
    // For the others the list is final, even when empty, and that call returns at once.
    this.show({ kind: 'selected', company, executives: company.duns ? undefined : executives });
    void this.loadExecutives();
  }

  /** The register of foreign companies has them in the company's full record. */
  async loadExecutives(): Promise<void> {
    // An empty list is truthy, so a company known to have no executives isn't asked about again.
    if (this.value?.kind !== 'selected' || this.value.executives) return;
    const { duns = '', countryId } = this.value.company;
    await this.execute(async () => {
      const { data } = await (await this.api).proCompanySearchGetEnrichedInfo({ duns });
      // Thrown so that an answer without data ends as an error in execute(), which keeps the
      // company and leaves executives undefined: a later call can try again.
      if (!data) throw new Error('No data');
      const company = Company.fromAltares(data, countryId);
      return { kind: 'selected', company, executives: executivesOf(data.executives) };
    });
  }

  selectExecutive(selectedExecutive: Executive) {
    if (this.value?.kind !== 'selected') throw new Error('No company selected');
    // A save that is still running finishes, but its answer no longer replaces this choice.
    this.show({ ...this.value, selectedExecutive });
  }

  /** Whether the record has the company now, and the executive as the user. */
  save(): Promise<boolean> {
    return this.change(async (value, apis) => {
      // Thrown inside the action, so the caller gets false and the state becomes an error; save()
      // itself doesn't reject.
      if (value.kind !== 'selected' || !value.selectedExecutive) throw new Error('No company selected');
      const details = this.ref.read(userDetailsProvider.future);
      // When the details can't be read, the last known ones serve; if there are none, user is
      // undefined.
      const user = await details.catch(() => dataOf(this.ref.read(userDetailsProvider)));
      const changes = userChangesOf(value.company, value.selectedExecutive, user);
      await updateUser(this.ref, changes, apis);
      // The selection stays as it was, so the user can come back and choose another executive.
      return value;
    });
  }

  /** The way on for whom no register knows as the head of a company. */
  switchToPersonalAccount(): Promise<boolean> {
    return this.change(async (value, apis) => {
      const noCompany = { company: '', siret: '', activityCode: '', duns: '' };
      // The record comes first: if this fails, neither the kind of user nor the steps are touched.
      // The empty texts overwrite what the record had of the company.
      await updateUser(this.ref, { professional: false, ...noCompany }, apis);
      this.ref.read(personalInformationsProvider.notifier).chooseUserKind('personal');
      this.ref.read(forceAuthStepsProvider.notifier).addStep(['personalInformation', 'address']);
      return emptyForm(countryOf(value));
    });
  }

  /** Changes of the record go one after the other: the house keeps the last. */
  private change(action: Change): Promise<boolean> {
    // Taken before lastChange is replaced below; read any later it would be this very change,
    // which would then wait for itself.
    const former = this.lastChange;
    // Read at the time of the request, not after the wait, so that a queued change goes out
    // through the APIs it was made with.
    const apis = this.ref.read(authenticatedApisProvider);
    // The state shows as loading at once, but the action waits. If a first save takes 1500 ms, the
    // second sends its write after that, and the record ends with the second.
    const change = this.execute(async (value) => {
      await former;
      return action(value, apis);
    });
    this.lastChange = change;
    return change;
  }

  private async execute(action: Action): Promise<boolean> {
    const { value } = this;
    if (!value) return false;
    // Marks this request as the latest; the comparisons below tell whether it still is when the
    // answer comes.
    const question = (this.question = {});
    this.state = { kind: 'data', value, isLoading: true };
    try {
      const next = await action(value);
      if (question === this.question) this.show(next);
      // True even when the answer came too late to be shown, because the request itself succeeded.
      return true;
    } catch (error) {
      this.logger.severe('The question about a company failed', error);
      // The value is kept beside the error, so the page can still show the company and a retry has
      // something to start from.
      if (question === this.question) this.state = { kind: 'error', error, value, isLoading: false };
      return false;
    }
  }
}

export const companyInformationNotifierProvider = notifierProvider(
  (ref) => {
    // Ties the state to the user, so that the next one to sign in doesn't find the query or
    // company of the last.
    forgottenWithUser(ref);
    return new CompanyInformationNotifier(ref);
  },
  { keepAlive: true },
);
