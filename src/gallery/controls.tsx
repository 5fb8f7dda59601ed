/*
 * Shows the form controls in their various states: empty, filled, faulty, disabled and switched on
 * or off. Controls that take their value from outside need an owner for it, so Choices, Slider and
 * Sections hold state and pass down both the value and its setter. The text fields get by with an
 * initial value and need no such wrapper. The exported record maps the name of each sample to what
 * renders it.
 */
import { useState } from 'react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelCheckboxTile } from '#theme/controls/checkbox';
import { FormTextField } from '#theme/controls/form-text-field';
import { VantorelIconButton } from '#theme/controls/icon-button';
import { ImmutableFormTextField } from '#theme/controls/immutable-form-text-field';
import { PasswordInput } from '#theme/controls/password-input';
import { VantorelRadio, VantorelRadioInput } from '#theme/controls/radio';
import { ScrollableSectionPicker } from '#theme/controls/section-picker';
import { VantorelSelectorInput } from '#theme/controls/selector-input';
import { VantorelSwitchListTile } from '#theme/controls/switch-list-tile';
import { VantorelUnlockSlider } from '#theme/controls/unlock-slider';
import type { Samples } from './samples';
import { ButtonSection } from './sections';

const nothing = () => {};
/**
 * Maps the label shown to the value chosen, so the initial value GB refers to a map value and
 * selects the longest name. The generated entries run from Land 1 with X0 to Land 30 with X29,
 * which makes 33 in all, enough for a long list. The tuple type on the callback is needed: without
 * it the pairs would be inferred as string arrays, which the Map constructor does not accept.
 */
const countries = new Map([
  ['Deutschland', 'DE'],
  ['Österreich', 'AT'],
  ['Vereinigtes Königreich Großbritannien und Nordirland', 'GB'],
  ...Array.from({ length: 30 }, (_, index): [string, string] => [`Land ${index + 1}`, `X${index}`]),
]);
/**
 * Long enough to show how a checkbox lines up with a label that wraps.
 */
const consent =
  'Ich habe die Allgemeinen Geschäftsbedingungen und die Datenschutzerklärung gelesen und stimme ihnen zu.';

/**
 * The two checkboxes share one state, the second showing its opposite, so one is ticked and the
 * other not at any time, and a tap on either flips both. The first two switches do the same with
 * theirs. The last switch is on and gets no onChanged, which is its locked form. The selectors
 * keep no state here, as they start from an initial value or a hint.
 */
function Choices() {
  const [ticked, setTicked] = useState(true);
  // Must equal the value of a radio input for that one to show as selected; it starts with all,
  // the first of the two. The exclamation marks below only tell the compiler that both parts of
  // each pair are there.
  const [method, setMethod] = useState<string | undefined>('all');
  const [on, setOn] = useState(true);
  return (
    <>
      <VantorelSelectorInput hint="Land auswählen" items={countries} onChanged={() => {}} />
      <VantorelSelectorInput initialValue="GB" items={countries} onChanged={() => {}} />
      <VantorelSelectorInput hint="Gesperrt" items={countries} onChanged={() => {}} enabled={false} />
      <VantorelCheckboxTile
        value={ticked}
        onChanged={setTicked}
        label={<VantorelLabel size="paragraph500" text={consent} />}
      />
      <VantorelCheckboxTile
        value={!ticked}
        onChanged={() => setTicked(!ticked)}
        label={<VantorelLabel size="paragraph500" text="Newsletter" />}
      />
      <div style={{ display: 'flex', gap: 16 }}>
        <VantorelRadio selected />
        <VantorelRadio selected={false} />
      </div>
      {[
        ['all', 'Alle Wörter'],
        ['any', 'Eines der Wörter'],
      ].map(([value, label]) => (
        <VantorelRadioInput
          key={value}
          name="method"
          value={value!}
          groupValue={method}
          label={label!}
          onChanged={setMethod}
        />
      ))}
      <VantorelSwitchListTile
        value={on}
        onChanged={setOn}
        title={
          <VantorelLabel size="paragraph500" text="Benachrichtigungen über neue Lose meiner Suchaufträge" />
        }
      />
      <VantorelSwitchListTile
        value={!on}
        onChanged={() => setOn(!on)}
        title={<VantorelLabel size="paragraph500" text="E-Mail" />}
      />
      <VantorelSwitchListTile value title={<VantorelLabel size="paragraph500" text="Gesperrt" />} />
    </>
  );
}

/**
 * The counter makes each confirmation visible: the text starts at 0 and goes up by one whenever
 * the slider calls onConfirm.
 */
function Slider() {
  const [count, setCount] = useState(0);
  return (
    <>
      <VantorelUnlockSlider label="Zum Mitbieten nach rechts wischen" onConfirm={() => setCount(count + 1)} />
      <VantorelLabel size="paragraph500" text={`${count}-mal bestätigt`} />
    </>
  );
}

function Sections() {
  // Holds a position in titles, not a title, so reordering the list changes which section 0 stands
  // for.
  const [selected, select] = useState(0);
  // Five titles of uneven length give the picker something to scroll on a narrow screen.
  const titles = ['Lose', 'Meine Lose', 'Vergangene Lose', 'Informationen', 'Geschäftsbedingungen'];
  return (
    <ScrollableSectionPicker
      sections={titles.map((title) => ({ title }))}
      selectedIndex={selected}
      onSelect={select}
    />
  );
}

export const samples: Samples = {
  // Sets close variants next to each other: an error as a bare flag and as a long message, a
  // disabled field with and without text. No field reports its changes, so what is typed stays
  // within the field.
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
  Buttons: ButtonSection,
  'Icon buttons': () => (
    <div style={{ display: 'flex', gap: 12 }}>
      <VantorelIconButton icon="list" aria-label="Liste" onTap={nothing} />
      <VantorelIconButton
        icon="squares"
        aria-label="Raster"
        backgroundColor={colors.grey700}
        onTap={nothing}
      />
      <VantorelIconButton icon="plus" aria-label="Mehr" circular onTap={nothing} />
    </div>
  ),
  // This and the next two entries only mount a component, which keeps the hooks out of the entries
  // themselves.
  Choices: () => <Choices />,
  Slider: () => <Slider />,
  Sections: () => <Sections />,
};
