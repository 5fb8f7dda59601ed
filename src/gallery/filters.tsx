/*
 * Shows the filter pages with made-up categories and prices. One component serves both choice
 * samples and differs only in its mode, while the price range needs no state around it.
 */
import { useState } from 'react';
import { Choice } from '#theme/filters/choice';
import { ChoiceFilter } from '#theme/filters/choice-filter';
import { MinMaxFilter, RangeValue } from '#theme/filters/min-max-filter';
import { Page, type Samples } from './samples';

/**
 * Eight top-level choices, of which only the first has children, so nested and flat entries appear
 * in one list.
 */
const choices = [
  new Choice('Gemälde, Zeichnungen und Druckgraphik', [
    new Choice('Alte Meister'),
    new Choice('Moderne und zeitgenössische Kunst einschließlich Photographie'),
  ]),
  ...['Möbel', 'Schmuck', 'Uhren', 'Bücher', 'Wein', 'Asiatika', 'Skulpturen'].map(
    (name) => new Choice(name),
  ),
];

function Choices({ mode }: { mode: 'single' | 'multiple' }) {
  // An array in single mode too. Values double as labels, since labelOf returns its argument, so
  // the preselected one must match a choice's text exactly.
  const [selected, select] = useState(['Möbel']);
  return (
    <Page>
      <ChoiceFilter
        title="Kategorien"
        resetLabel="Zurücksetzen"
        searchHintText="Eine Kategorie suchen"
        mode={mode}
        autoPop={false}
        choices={choices}
        labelOf={(value) => value}
        selectedValues={selected}
        onChanged={select}
      />
    </Page>
  );
}

/**
 * The price range starts with 500 before 100, in descending order, next to the message for a
 * minimum that is not below the maximum.
 */
export const samples: Samples = {
  'One choice': () => <Choices mode="single" />,
  'Several choices': () => <Choices mode="multiple" />,
  'Min and max': () => (
    <Page>
      <MinMaxFilter
        title="Schätzpreis"
        resetLabel="Zurücksetzen"
        confirmLabel="Bestätigen"
        initialValue={new RangeValue(500, 100)}
        minLabel="Mindestschätzung"
        maxLabel="Höchstschätzung"
        errorText="Der Mindestpreis muss unter dem Höchstpreis liegen."
        onChanged={() => {}}
      />
    </Page>
  ),
};
