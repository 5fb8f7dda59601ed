/*
 * Runs the app's own animated parts in the browser and returns raw times for the caller to sum up.
 * First come six rounds in which amounts roll, a sheet opens, its stepper moves on and the sheet
 * closes, while `gapsDuring` records the frames. Then a filter with 300 choices is opened and its
 * search field is typed into, each keystroke timed on its own. Everything is drawn through one
 * container and one navigator, and fixed waits give each movement time to end before the next.
 */
import { createRoot } from 'react-dom/client';
import { loadTexts } from '../../../src/l10n/s';
import { navigatorProvider } from '../../../src/navigation/react';
import { BaseNotifier, notifierProvider } from '../../../src/state/notifier';
import { Container } from '../../../src/state/provider';
import { ContainerScope, useWatch } from '../../../src/state/react';
import { VantorelIcon } from '../../../src/theme/basics/icon';
import { VantorelLabel } from '../../../src/theme/basics/label';
import { VantorelButton } from '../../../src/theme/controls/button';
import { Choice } from '../../../src/theme/filters/choice';
import { ChoiceFilter } from '../../../src/theme/filters/choice-filter';
import { VantorelBottomSheet } from '../../../src/theme/layers/bottom-sheet';
import { LayerStack } from '../../../src/theme/layers/layer-stack';
import { VantorelAnimatedAmountLabel } from '../../../src/theme/motion/animated-amount-label';
import { type StepActions, VantorelStepper } from '../../../src/theme/pages/stepper';
import { VantorelScrollableStep } from '../../../src/theme/scrolling/scrollable-step';
import '../../../src/theme/theme';

const amountProvider = notifierProvider(() => new BaseNotifier(12_500), { keepAlive: true });
const text = 'Ihr Höchstgebot wird vertraulich behandelt und nur so weit wie nötig ausgeschöpft. ';
/**
 * Thirty groups, each with nine choices below it, make 300 values without a duplicate: group 0 is
 * 0 with 1 to 9, group 1 is 10 with 11 to 19, up to 299.
 */
const choices = Array.from(
  { length: 30 },
  (_, group) =>
    new Choice(
      group * 10,
      Array.from({ length: 9 }, (_, one) => new Choice(group * 10 + one + 1)),
    ),
);
const labelOf = (value: number) => `Möbel und Skulpturen des ${value}. Verzeichnisses`;
const nothing = () => {};

function Amounts() {
  const amount = useWatch(amountProvider);
  return (
    <>
      <VantorelLabel text="Aktuelle Gebote" size="titleEdito" medium />
      <VantorelLabel text={text} size="paragraph500" />
      <VantorelIcon icon="hammer" />
      {[0, 1, 2, 3, 4, 5].map((row) => (
        <VantorelAnimatedAmountLabel
          key={row}
          amount={amount + row * 1000}
          currencySymbol="€"
          size="title50"
          fontWeight={500}
        />
      ))}
    </>
  );
}

/**
 * Set by each step as it is built, which is how the code outside the stepper gets to move it. It
 * has no value until a step has been drawn.
 */
let actions: StepActions;
const step = (key: string) => (given: StepActions) => {
  actions = given;
  return (
    <VantorelScrollableStep
      key={key}
      content={<VantorelLabel text={text.repeat(6)} size="paragraph500" />}
      bottomCta={<VantorelButton type="primary" size="expanded" label={key} />}
    />
  );
};

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
const frame = () => new Promise<number>(requestAnimationFrame);

/** The times between frames while something moves, in milliseconds. */
async function gapsDuring(move: () => Promise<unknown>): Promise<number[]> {
  const gaps: number[] = [];
  const end = move();
  let isMoving = true;
  void end.then(() => {
    isMoving = false;
  });
  for (let last = await frame(); isMoving; ) {
    const next = await frame();
    gaps.push(next - last);
    last = next;
  }
  return gaps;
}

export default async function motion() {
  await loadTexts(['de']);
  const container = new Container();
  const navigator = container.read(navigatorProvider);
  const place = document.createElement('div');
  document.body.append(place);
  createRoot(place).render(
    <ContainerScope container={container}>
      <LayerStack />
    </ContainerScope>,
  );
  // The amounts stay below the sheet for all rounds. The pause keeps their first drawing out of
  // the gaps.
  void navigator.push(<Amounts />);
  await wait(500);

  const gaps: number[] = [];
  for (let round = 0; round < 6; round++) {
    gaps.push(
      ...(await gapsDuring(async () => {
        // All six labels derive from this one amount, so they roll together: in the first round
        // from 12,500 to 12,750, the next row from 13,500 to 13,750.
        container.read(amountProvider.notifier).state += 250;
        await wait(350);
        const sheet = VantorelBottomSheet.show(navigator, {
          title: 'Gebot',
          builder: () => (
            <VantorelStepper steps={[step('Weiter'), step('Zurück')]} initialStep={0} showProgress />
          ),
        });
        // The sheet must have drawn its first step before `actions` is used.
        await wait(350);
        actions.next();
        await wait(550);
        navigator.pop();
        // Settles once the sheet has been popped, so a round can't end with its sheet still open.
        await sheet;
        await wait(300);
      })),
    );
  }

  void navigator.push(
    <ChoiceFilter
      title="Kategorien"
      resetLabel="Zurücksetzen"
      mode="multiple"
      autoPop={false}
      choices={choices}
      labelOf={labelOf}
      selectedValues={[]}
      onChanged={nothing}
    />,
  );
  await wait(800);
  const field = document.querySelector('input')!;
  const keystrokes: number[] = [];
  // The query grows and shrinks again, so that the list is both narrowed and widened; `x` occurs
  // in no label.
  for (const query of ['m', 'mö', 'mö 1', 'mö 12', 'mö 1', 'mö', 'm', '', 'x', '']) {
    await frame();
    const start = performance.now();
    // React keeps track of the value set on the element itself and ignores an input event that
    // brings nothing new to it. The setter of the prototype goes round that tracking, so the event
    // counts as typing.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(field, query);
    field.dispatchEvent(new Event('input', { bubbles: true }));
    // Lets work queued as a microtask run, React's drawing included. Asking for the rectangle then
    // forces styles and layout, so they fall within the measured time too.
    await Promise.resolve();
    document.body.getBoundingClientRect();
    keystrokes.push(performance.now() - start);
    await wait(50);
  }
  return { gaps, keystrokes };
}
