/*
 * Draws whole steps of a user's journey, such as filters, a stepper, a tab bar and document pages,
 * as titled entries that the gallery picks up through the exported record. Entries that need a
 * page around them go through Page, which supplies a fixed height and a layer context. The two
 * filter entries share one component and one list of choices, and differ only in the mode passed
 * down. Selection is kept in that component's state, so it lasts as long as the entry stays
 * mounted.
 */
import { type ReactNode, useState } from 'react';
import type { Layer } from '#navigation/navigator';
import { LayerContext } from '#navigation/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { Choice } from '#theme/filters/choice';
import { ChoiceFilter } from '#theme/filters/choice-filter';
import { MinMaxFilter, RangeValue } from '#theme/filters/min-max-filter';
import { PdfPage } from '#theme/pages/pdf-page';
import { VantorelStepper } from '#theme/pages/stepper';
import { VantorelTabBar } from '#theme/pages/tab-bar';
import { WebPageScreen } from '#theme/pages/web-page-screen';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import type { Samples } from './samples';

/**
 * The cast lets three fields pass for a full Layer. An element that reads any other field from the
 * context gets undefined here.
 */
const layer = { id: 0, kind: 'pushed', inShell: false } as Layer;

/**
 * The definite height gives children that fill their parent something to measure against. The
 * negative inline margin widens the box by the edge width on both sides, so the content can reach
 * past the surrounding padding.
 */
const Page = ({ children }: { children: ReactNode }) => (
  <div style={{ height: '80dvh', marginInline: 'calc(-1 * var(--edge-horizontal))' }}>
    <LayerContext value={layer}>{children}</LayerContext>
  </div>
);

/**
 * Built once and shared by both modes. The first entry nests two choices, and the seven names
 * after it become flat ones, which makes eight at the top level.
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
  // The selection is an array in single mode too. Its starting value has to match the value of an
  // entry in the list, here the flat choice of that name.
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
 * Returns a function rather than an element, so the stepper decides when a step is built. The
 * title doubles as key: moving to another title mounts a new step instead of reusing the old one,
 * so titles must differ within a stepper.
 */
const step = (title: string) => () => (
  <VantorelScrollableStep
    key={title}
    content={<VantorelLabel text={title} size="titleEdito" medium />}
    bottomCta={<VantorelButton type="primary" size="expanded" label="Weiter" rounded />}
  />
);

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
  Stepper: () => (
    <Page>
      <VantorelStepper
        steps={[step('Persönliche Angaben'), step('Anschrift')]}
        initialStep={0}
        showProgress
      />
    </Page>
  ),
  'Tab bar': () => (
    <VantorelTabBar
      selectedIndex={0}
      onTap={() => {}}
      items={[
        { label: 'Entdecken', icon: 'search', showBadge: false, requiresAuthentication: false },
        { label: 'Beobachtete Lose', icon: 'heartEmpty', showBadge: true, requiresAuthentication: true },
        { label: 'Gebote', icon: 'hammer', showBadge: false, requiresAuthentication: true },
      ]}
    />
  ),
  Document: () => (
    <Page>
      <PdfPage type="faq" />
    </Page>
  ),
  'Web page': () => (
    <Page>
      <WebPageScreen url="http://localhost/" title="Datenschutz" />
    </Page>
  ),
};
