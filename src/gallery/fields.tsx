/*
 * Shows the text fields alone, from plain and filled to faulty, disabled and decorated ones, along
 * with the password and read-only kinds. It holds no state: the fields start from their initial
 * values and nothing listens to what is typed.
 */
import { VantorelIcon } from '#theme/basics/icon';
import { FormTextField } from '#theme/controls/form-text-field';
import { ImmutableFormTextField } from '#theme/controls/immutable-form-text-field';
import { PasswordInput } from '#theme/controls/password-input';
import type { Samples } from './samples';

/**
 * Exported under the same name as in the other gallery modules, so a module that imports several
 * of them has to rename or namespace them.
 */
export const samples: Samples = {
  // The controls gallery has an entry with the same name and the same fields; a change made here
  // does not reach that one.
  Fields: () => (
    <>
      <FormTextField
        label="E-Mail-Adresse"
        hint="name@beispiel.de"
        keyboardType="emailAddress"
        autofillHints={['email']}
      />
      <FormTextField label="Vorname" initialValue="Käthe" textInputAction="next" />
      <FormTextField label="Fehlerhaft" initialValue="Käthe" hasError />
      <FormTextField
        label="Name des Unternehmens"
        initialValue="Kunst"
        error="Der eingegebene Wert ist zu kurz, bitte geben Sie die vollständige Bezeichnung Ihres Unternehmens mit Rechtsform ein."
      />
      <FormTextField label="Gesperrt" enabled={false} />
      <FormTextField label="Gesperrt" initialValue="Mit Text" enabled={false} />
      <FormTextField
        hint="Künstler, Objekt, Epoche …"
        rounded
        prefixIcon={<VantorelIcon icon="search" />}
        suffixIcon={<VantorelIcon icon="cross" />}
        suffixLabel="Leeren"
        onSuffixTap={() => {}}
      />
      <FormTextField
        label="Mit Zeichen davor"
        prefixIcon={<VantorelIcon icon="user" />}
        transparentBackground
      />
      <ImmutableFormTextField hint="Mindestens" value="1200" />
      <PasswordInput label="Passwort" initialValue="geheim" />
      <PasswordInput label="Neues Passwort" isNewPassword hasError />
    </>
  ),
};
