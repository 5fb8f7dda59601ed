/*
 * Shows the selected company and asks which of its executives the user is, then saves the answer
 * before the flow goes on. The state belongs to the company notifier: the page watches it, and the
 * selector and buttons call the notifier's methods. The main button retries, saves or switches to
 * a personal account, depending on whether the executives are unknown, listed or none. It moves
 * the flow on only when the notifier answers true, so after a failure the user stays here.
 */
import type { Executive } from '#backend/api/company';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { countryMapProvider } from '#stores/catalogue/countries';
import { VantorelDivider } from '#theme/basics/divider';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelSelectorInput } from '#theme/controls/selector-input';
import { TextLink } from '#theme/controls/text-link';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout, StepLoader } from '../../step-layout';
import { Company } from './company';
import { companyInformationNotifierProvider } from './company-information';
import { type CompanyStepProps, useCompanyFailures } from './company-search-step';
import styles from './company-steps.module.css';
import { UnfindableExecutiveSheet } from './unfindable-sheets';

/** What the register says of the company, and who of those who lead it the user is. */
export function CompanyInformationStep({ next, back, onSwitchedToPersonal }: CompanyStepProps) {
  const s = useTexts();
  const notifier = useContainer().read(companyInformationNotifierProvider.notifier);
  const state = useWatch(companyInformationNotifierProvider);
  useCompanyFailures();
  // An error state still carries the last value, so the company stays on the page when a request
  // has failed.
  const value = dataOf(state);
  // After a switch to a personal account the state is an empty form again and there is nothing to
  // show. The hooks stand above this return because React needs the same hooks on every render.
  if (value?.kind !== 'selected') return null;
  const { company, executives, selectedExecutive } = value;
  // A failed request leaves an error state, which counts as not busy: the button and the selector
  // can be used again.
  const isBusy = state.kind === 'data' && state.isLoading;

  const save = async () => {
    if (await notifier.save()) next();
  };
  const switchToPersonal = async () => {
    if (await notifier.switchToPersonalAccount()) onSwitchedToPersonal();
  };
  // Unknown executives (undefined) and no executives (an empty list) are different cases: the
  // first offers a retry, the second a personal account. Neither needs a choice, so the button is
  // enabled in both. With two executives listed it waits until one is selected.
  const [label, act] = !executives
    ? [s.retry, () => notifier.loadExecutives()]
    : executives.length > 0
      ? [s.carryOn, save]
      : [s.createPersonalAccountCta, switchToPersonal];
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <VantorelDivider />
          <CompanySections company={company} />
          <VantorelDivider />
          {executives ? (
            // Whoever is being saved is whom the next step identifies.
            <fieldset className={styles.choice} disabled={isBusy}>
              <ExecutiveSection
                executives={executives}
                selected={selectedExecutive}
                onSwitchedToPersonal={onSwitchedToPersonal}
              />
            </fieldset>
          ) : (
            state.kind === 'data' && <StepLoader />
          )}
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout>
          <VantorelButton
            type="primary"
            size="expanded"
            rounded
            label={label}
            enabled={!executives?.length || selectedExecutive !== undefined}
            loading={isBusy}
            onTap={() => void act()}
          />
          <VantorelButton type="outlined" size="expanded" rounded label={s.registrationBack} onTap={back} />
        </AuthStepCtaLayout>
      }
    />
  );
}

function CompanySections({ company }: { company: Company }) {
  const s = useTexts();
  // The empty map stands in until the countries are there, so that the name and the number needn't
  // wait for them.
  const countries = useWatch(countryMapProvider) ?? new Map<number, string>();
  return (
    <>
      <div className={styles.pair}>
        <CompanyInformationSection label={s.companyNameLabel} value={company.name} />
        <CompanyInformationSection label={s.companyNumberLabel} value={Company.numberOf(company)} />
      </div>
      <CompanyInformationSection label={s.activityCodeLabel} value={company.activityCode} />
      <CompanyInformationSection
        label={s.adress}
        value={company.address && Company.getAddressLabel(company, countries)}
      />
    </>
  );
}

function CompanyInformationSection({ label, value }: { label: string; value: string | undefined }) {
  // An empty text counts as missing too, and its label goes with it.
  if (!value) return null;
  return (
    <div>
      <VantorelLabel size="paragraph600" color={colors.grey200} text={label} />
      <VantorelLabel size="paragraph500" text={value} />
    </div>
  );
}

interface ExecutiveProps {
  executives: readonly Executive[];
  /**
   * Must be the very object from executives: its position is looked up by identity, and an equal
   * copy would give -1.
   */
  selected: Executive | undefined;
  onSwitchedToPersonal: () => void;
}

/**
 * The selector deals in positions, not names: each label is paired with its index, and onChanged
 * turns the index back into the executive. Two people whose labels read the same can therefore
 * still be told apart by the code.
 */
function ExecutiveSection({ executives, selected, onSwitchedToPersonal }: ExecutiveProps) {
  const s = useTexts();
  const navigator = useNavigator();
  const notifier = useContainer().read(companyInformationNotifierProvider.notifier);
  // With nobody to choose from, the hint replaces the selector and the link below it; the page's
  // main button then offers the personal account.
  if (executives.length === 0) return <VantorelLabel as="p" size="paragraph500" text={s.noExecutiveHint} />;
  return (
    <>
      <VantorelLabel as="p" size="paragraph500" text={s.selectExecutiveHint} />
      <VantorelLabel size="paragraph500" text={s.selectExecutiveInputLabel} />
      <VantorelSelectorInput
        hint={s.selectExecutivePlaceholder}
        aria-label={s.selectExecutiveInputLabel}
        items={executives.map((executive, index) => [labelOf(executive, executives), index])}
        initialValue={selected && executives.indexOf(selected)}
        onChanged={(index) => notifier.selectExecutive(executives[index]!)}
      />
      <TextLink
        label={s.unfindableExecutiveCta}
        onTap={() => UnfindableExecutiveSheet.show(navigator, onSwitchedToPersonal)}
      />
    </>
  );
}

/**
 * A missing part becomes an empty text, so "undefined" never gets into a label. Verrier and Anne
 * give "VERRIER Anne".
 */
const nameOf = ({ lastName = '', firstName = '' }: Executive) => `${lastName.toUpperCase()} ${firstName}`;

/** Companies are led by fathers and sons of one name: the year of birth tells them apart. */
function labelOf(executive: Executive, all: readonly Executive[]): string {
  const name = nameOf(executive);
  // The comparison by identity leaves out the executive in question, who would otherwise share a
  // name with themselves.
  const isShared = all.some((other) => other !== executive && nameOf(other) === name);
  // The year is read in UTC because a birth date at midnight UTC falls on the day before in zones
  // to the west: 1 January 1950 would show 1949 in New York. Without a birth date the name stands
  // alone.
  return isShared && executive.birthDate ? `${name} (${executive.birthDate.getUTCFullYear()})` : name;
}
