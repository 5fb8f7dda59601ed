import { useState } from 'react';
import { VantorelChipIndicator } from '#theme/basics/chip-indicator';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelTag } from '#theme/basics/tag';
import { colors } from '#theme/colors';
import { VantorelCheckboxTile } from '#theme/controls/checkbox';
import { VantorelRadio, VantorelRadioInput } from '#theme/controls/radio';
import { VantorelSelectorInput } from '#theme/controls/selector-input';
import { VantorelSwitchListTile } from '#theme/controls/switch-list-tile';
import { VantorelUnlockSlider } from '#theme/controls/unlock-slider';
import { VantorelAnimatedDropdown } from '#theme/motion/animated-dropdown';
import type { Samples } from './samples';

const countries = new Map([
  ['Deutschland', 'DE'],
  ['Österreich', 'AT'],
  ['Vereinigtes Königreich Großbritannien und Nordirland', 'GB'],
  ...Array.from({ length: 30 }, (_, index): [string, string] => [`Land ${index + 1}`, `X${index}`]),
]);
const consent =
  'Ich habe die Allgemeinen Geschäftsbedingungen und die Datenschutzerklärung gelesen und stimme ihnen zu.';

function Choices() {
  const [ticked, setTicked] = useState(true);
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

function Slider() {
  const [count, setCount] = useState(0);
  return (
    <>
      <VantorelUnlockSlider label="Zum Mitbieten nach rechts wischen" onConfirm={() => setCount(count + 1)} />
      <VantorelLabel size="paragraph500" text={`${count}-mal bestätigt`} />
    </>
  );
}

export const samples: Samples = {
  Choices: () => <Choices />,
  Slider: () => <Slider />,
  'Dropdown, tag, dot': () => (
    <>
      <VantorelAnimatedDropdown
        icon="truck"
        title="Abholung und Versand der ersteigerten Gegenstände"
        content={<VantorelLabel size="paragraph500" text={consent} />}
      />
      <div style={{ display: 'flex', gap: 8, flexWrap: 'wrap' }}>
        <VantorelTag color={colors.grey700}>
          <VantorelLabel size="paragraph600" text="Live-Auktion" />
        </VantorelTag>
        <VantorelTag color={colors.accent} icon="liveLevel">
          <VantorelLabel size="paragraph600" text="Läuft" />
        </VantorelTag>
        <VantorelTag color={colors.grey700} icon="timer" iconSize={4}>
          <VantorelLabel size="paragraph600" text="Endet in 2 Stunden" />
        </VantorelTag>
      </div>
      <div style={{ display: 'flex', gap: 24 }}>
        <VantorelChipIndicator visible>
          <VantorelIcon icon="bell" size={24} />
        </VantorelChipIndicator>
        <VantorelChipIndicator visible size={8}>
          <VantorelIcon icon="bell" size={24} />
        </VantorelChipIndicator>
        <VantorelChipIndicator visible={false}>
          <VantorelIcon icon="bell" size={24} />
        </VantorelChipIndicator>
      </div>
    </>
  ),
};
