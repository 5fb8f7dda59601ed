/*
 * Asks for names and birth date and saves them for the user. Typing goes to the notifier of
 * personalInformationsProvider and the fields show what its state gives back, so the components
 * here hold no input of their own. For users who signed in with Apple the names come from the
 * session's claims, and only the birth date is asked for. The button opens when isValidStep2
 * holds; it validates the form, takes the attributes from the notifier, saves them with updateUser
 * and only then moves on.
 */
import { useEffect, useState } from 'react';
import { userClaimsProvider } from '#backend/session';
import { formatDateStringToIsoString } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { keyboardSigns } from '#platform/signs';
import { FormValue, textOf } from '#state/form-value';
import { useContainer, useWatch } from '#state/react';
import { updateUser } from '#stores/user/update-user';
import { VantorelButton } from '#theme/controls/button';
import { FormTextField } from '#theme/controls/form-text-field';
import { StringFormField } from '#theme/controls/string-form-field';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout } from '../step-layout';
import { type BirthdateFormError, birthdateLength, dateTextFormatter } from './birthdate';
import {
  isValidStep2,
  type PersonalInformationsState,
  personalInformationsProvider,
} from './personal-informations';

interface Props {
  next: () => void;
  back: () => void;
}

/**
 * Gives the fields one shape for all kinds of state. Once validated, the state holds plain values,
 * which are wrapped as valid ones again so that coming back to the step shows them filled in.
 */
function fieldsOf(state: PersonalInformationsState) {
  switch (state.kind) {
    case 'personalForm':
      return state;
    case 'validUserInfos':
      return {
        firstname: FormValue.valid(state.firstname),
        lastname: FormValue.valid(state.lastname),
        birthdate: FormValue.valid(state.birthdate),
      };
    case 'appleUserForm':
      // The names can stay empty here because the form leaves out the name fields for Apple users.
      return { firstname: FormValue.empty, lastname: FormValue.empty, birthdate: state.birthdate };
    case 'notStarted':
      return { firstname: FormValue.empty, lastname: FormValue.empty, birthdate: FormValue.empty };
  }
}

/** Who the user is: names and birth date. */
export function UserInfosForm({ next, back }: Props) {
  const s = useTexts();
  const notifier = useContainer().read(personalInformationsProvider.notifier);
  const state = useWatch(personalInformationsProvider);
  const claims = useWatch(userClaimsProvider);
  const isAppleUser = claims?.method === 'apple';
  const { firstName, lastName } = claims?.custom ?? {};
  // Claims can still be missing at the first render, so this runs again when they arrive or when a
  // name in them changes.
  useEffect(() => {
    if (isAppleUser) notifier.setAppleUserForm({ firstname: firstName, lastname: lastName });
  }, [notifier, isAppleUser, firstName, lastName]);

  const fields = fieldsOf(state);
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          {!isAppleUser && (
            <>
              <StringFormField
                value={fields.firstname}
                label={s.firtsname}
                autofillHints={['givenName']}
                inputFormatters={[keyboardSigns]}
                textInputAction="next"
                autofocus
                onChanged={(firstname) => notifier.updatePersonalForm({ firstname })}
              />
              <StringFormField
                value={fields.lastname}
                label={s.lastname}
                autofillHints={['familyName']}
                inputFormatters={[keyboardSigns]}
                textInputAction="next"
                onChanged={(lastname) => notifier.updatePersonalForm({ lastname })}
              />
            </>
          )}
          <CreateAccounBirthdateFormField
            value={fields.birthdate}
            label={s.birthdate}
            onChanged={(birthdate) => notifier.updatePersonalForm({ birthdate })}
          />
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout inRow>
          <VantorelButton type="outlined" size="expanded" rounded label={s.registrationBack} onTap={back} />
          <UserInfoButton isValid={isValidStep2(state)} next={next} />
        </AuthStepCtaLayout>
      }
    />
  );
}

interface BirthdateProps {
  value: FormValue<string, BirthdateFormError>;
  label: string;
  onChanged: (text: string) => void;
}

function CreateAccounBirthdateFormField({ value, label, onChanged }: BirthdateProps) {
  const s = useTexts();
  // A date shorter than birthdateLength counts as still being typed and shows no error; only a
  // complete one that is wrong does.
  const isWrong = value.kind === 'notValid' && value.value.length >= birthdateLength;
  return (
    <FormTextField
      value={textOf(value)}
      label={label}
      keyboardType="datetime"
      textInputAction="done"
      inputFormatters={[dateTextFormatter]}
      autofillHints={['birthday']}
      error={isWrong ? s.incorrectDate : undefined}
      onChanged={onChanged}
    />
  );
}

function UserInfoButton({ isValid, next }: { isValid: boolean; next: () => void }) {
  const s = useTexts();
  const container = useContainer();
  const [isSaving, setSaving] = useState(false);
  const save = async () => {
    const notifier = container.read(personalInformationsProvider.notifier);
    notifier.validatePersonalForm();
    // Has to come after validatePersonalForm. The `!` relies on the form being valid, which the
    // button's `enabled` sees to.
    const { firstname, lastname, birthdate, userKind } = notifier.getFormUserAttributes()!;
    setSaving(true);
    try {
      await updateUser(container, {
        firstName: firstname,
        lastName: lastname,
        birthDate: formatDateStringToIsoString(birthdate),
        professional: userKind === 'professional',
      });
      // Reached only when updateUser has succeeded; after a failure the user stays on this step
      // and can tap again.
      next();
    } catch {
      showSnackBarError((texts) => texts.queryErrorUnknown);
    }
    // Runs after success and failure alike, as the catch does not rethrow, so a failed save frees
    // the button for another try.
    setSaving(false);
  };
  return (
    <VantorelButton
      type="primary"
      size="expanded"
      rounded
      label={s.carryOn}
      enabled={isValid}
      loading={isSaving}
      onTap={() => void save()}
    />
  );
}
