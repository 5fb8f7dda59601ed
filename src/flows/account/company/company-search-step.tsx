/*
 * Lets a professional search for a company, pick one from what was found and go on with it. The
 * notifier of companyInformationNotifierProvider holds the query, the results and the choice; the
 * step watches that state and sends typing and taps back to it. A state of kind "selected" fills
 * the field with the chosen company, hides the results and enables the button to go on. While
 * nothing is found, a link opens the sheet from which the account can be made a personal one.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { type S, useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { FormValue } from '#state/form-value';
import { useContainer, useListen, useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { VantorelRadioInput } from '#theme/controls/radio';
import { StringFormField } from '#theme/controls/string-form-field';
import { TextLink } from '#theme/controls/text-link';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout, StepLoader } from '../../step-layout';
import { Company, france } from './company';
import {
  type CompanyInformationState,
  companyInformationNotifierProvider,
  countryOf,
} from './company-information';
import styles from './company-steps.module.css';
import { UnfindableCompanySheet } from './unfindable-sheets';

export interface CompanyStepProps {
  next: () => void;
  back: () => void;
  /** The account is a person's from now on. */
  onSwitchedToPersonal: () => void;
}

/** Where professionals find their company in the register of its country. */
export function CompanySearchStep({ next, back, onSwitchedToPersonal }: CompanyStepProps) {
  const s = useTexts();
  const navigator = useNavigator();
  // The notifier is read once for its methods, while the watched state below is what makes the
  // step render again.
  const notifier = useContainer().read(companyInformationNotifierProvider.notifier);
  const state = useWatch(companyInformationNotifierProvider);
  useCompanyFailures();
  const value = dataOf(state);
  // A selected company carries no list here, so picking a tile empties the results and they close
  // by themselves. The same empty list stands in while there is no data yet.
  const found = value && value.kind !== 'selected' ? value.companies : [];
  // Points at the block of label, field and results, so that the effect can bring the whole block
  // into view and not just the field.
  const search = useRef<HTMLDivElement>(null);
  // A keyboard leaves room for the field and what was found, not for what stands above.
  useEffect(() => {
    // Runs when the list changes, and an empty list scrolls nothing. The effect has to stay above
    // the early return below, because React needs the same hooks in the same order on each render.
    if (found.length > 0) search.current?.scrollIntoView();
  }, [found]);
  // Without data there is neither a query nor a kind to render from, so the loader takes the place
  // of the whole step, buttons included.
  if (!value) return <StepLoader />;

  // Decides two things together: the field shows the company's label instead of the query, and
  // "next" can be tapped. Typing again goes through updateQuery, as it does before a choice.
  const isSelected = value.kind === 'selected';
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <VantorelInfoSection text={hintFor(value, s)} />
          {value.kind === 'internationalForm' && (
            <SearchMethod
              useRegistrationNumber={value.useRegistrationNumber}
              onChanged={(useNumber) => notifier.setUseRegistrationNumber(useNumber)}
            />
          )}
          <div ref={search} className={styles.search}>
            <VantorelLabel size="paragraph500" text={s.searchCompanyInputLabel} />
            <StringFormField
              value={isSelected ? FormValue.valid(Company.label(value.company)) : value.query}
              hint={s.companySearchLabel}
              aria-label={s.searchCompanyInputLabel}
              textInputAction="search"
              onChanged={(text) => notifier.updateQuery(text)}
            />
            {found.length > 0 ? (
              <div className={styles.results}>
                {found.map((one) => (
                  <CompanyTile
                    key={Company.numberOf(one.company)}
                    company={one.company}
                    onTap={() => notifier.selectCompany(one)}
                  />
                ))}
              </div>
            ) : (
              <TextLink
                label={s.noCompanyFoundCta}
                onTap={() => UnfindableCompanySheet.show(navigator, onSwitchedToPersonal)}
              />
            )}
          </div>
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout inRow>
          <VantorelButton type="outlined" size="expanded" rounded label={s.registrationBack} onTap={back} />
          <VantorelButton
            type="primary"
            size="expanded"
            rounded
            label={s.carryOn}
            enabled={isSelected}
            onTap={next}
          />
        </AuthStepCtaLayout>
      }
    />
  );
}

/**
 * The hint depends on the country that the state belongs to, not on the kind of form: the French
 * id gives the French text, any other country the international one.
 */
const hintFor = (value: CompanyInformationState, s: S) =>
  countryOf(value) === france ? s.frenchCompanySearchHint : s.internationalCompanySearchHint;

/** Says that a question about a company failed, whichever it was. */
export function useCompanyFailures() {
  // Only the kind of the new state matters, so each change to "error" shows the same general
  // message. A component has to call this hook itself to have failures reported while it is
  // mounted.
  useListen(companyInformationNotifierProvider, ({ kind }) => {
    if (kind === 'error') showSnackBarError((s) => s.queryErrorUnknown);
  });
}

function CompanyTile({ company, onTap }: { company: Company; onTap: () => void }) {
  // A company without a name is shown by its number alone, since the label would end in a bare
  // comma. With siren "123456789" and the name "Dupont" the tile says "123456789, Dupont"; without
  // the name it says "123456789" and not "123456789, ".
  const text = company.name ? Company.label(company) : (Company.numberOf(company) ?? '');
  return (
    <Tap className={styles.tile} onTap={onTap}>
      <VantorelLabel size="paragraph500" text={text} />
    </Tap>
  );
}

interface MethodProps {
  /**
   * True searches by registration number, false by company name.
   */
  useRegistrationNumber: boolean;
  onChanged: (useRegistrationNumber: boolean) => void;
}

function SearchMethod({ useRegistrationNumber, onChanged }: MethodProps): ReactNode {
  const s = useTexts();
  // Builds one radio of the pair. Each passes its own fixed value to onChanged, not the opposite
  // of the current one, so tapping the option that is already chosen asks for the same method
  // again.
  const option = (value: boolean, label: string) => (
    <VantorelRadioInput
      name="searchMethod"
      value={value}
      groupValue={useRegistrationNumber}
      label={label}
      onChanged={() => onChanged(value)}
    />
  );
  return (
    <div role="radiogroup">
      {option(true, s.registrationNumberOptionLabel)}
      {option(false, s.companyNameOptionLabel)}
    </div>
  );
}
