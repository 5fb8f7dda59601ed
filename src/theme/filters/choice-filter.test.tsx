/*
 * Opens the filter as a page on a real navigator and checks what it reports, when it closes and
 * which rows a search leaves. `Owner` keeps the selection, as the filter has none, and `open`
 * gives each test the spies and a way to tap. Waits of 400 ms outlast the filter's default closing
 * delay of 250 ms.
 */
import { useState } from 'react';
import { describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { navigatorProvider } from '#navigation/react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { LayerStack } from '../layers/layer-stack';
import { Choice } from './choice';
import { ChoiceFilter, type ChoiceMode } from './choice-filter';
import '../theme';

/**
 * Seven choices with the parents counted; the three in `more` bring the tree to ten, where the
 * search begins.
 */
const choices = [
  new Choice('Europe', [new Choice('Paris, Left Bank'), new Choice('Wien'), new Choice('Genève')]),
  new Choice('Asia', [new Choice('Hong Kong'), new Choice('Tokyo')]),
];
const more = ["Cote d'Ivoire", 'America', 'Oceania'].map((name) => new Choice(name));

interface Options {
  mode: ChoiceMode;
  selected?: string[];
  choices?: Choice<string>[];
}

/**
 * Feeds each reported selection back in, so that a second tap starts from the result of the first.
 */
function Owner(props: Options & { onChanged: (values: string[]) => void }) {
  const [selected, select] = useState(props.selected ?? []);
  return (
    <ChoiceFilter
      title="Place"
      resetLabel="Reset"
      mode={props.mode}
      autoPop={props.mode === 'single'}
      choices={props.choices ?? choices}
      labelOf={(value) => value}
      selectedValues={selected}
      onChanged={(values) => {
        props.onChanged(values);
        select(values);
      }}
    />
  );
}

async function open(options: Options) {
  const container = new Container();
  const navigator = container.read(navigatorProvider);
  const onChanged = vi.fn();
  // Puts a page beneath the filter, which closing it can return to.
  await navigator.open('/sales/search');
  const closed = vi.fn();
  // The promise of `push` settles when the page is closed, which makes `closed` the sign of it.
  navigator.push(<Owner {...options} onChanged={onChanged} />).then(closed);
  const { unmount } = await render(
    <ContainerScope container={container}>
      <LayerStack draw={(layer) => (layer.page ? null : (layer.content as string))} />
    </ContainerScope>,
  );
  const tap = async (name: string) => {
    const row = page.getByText(name, { exact: true });
    await expect.element(row).toBeVisible();
    // On a busy machine a click from outside takes longer than the page stays open.
    (row.element() as HTMLElement).click();
  };
  return { navigator, onChanged, closed, tap, unmount };
}

const later = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

describe('one choice', () => {
  test('a new pick closes the page a moment later', async () => {
    const { onChanged, closed, tap } = await open({ mode: 'single', selected: ['Wien'] });
    // Wien is selected already: the tap clears it, and a cleared choice starts no closing timer.
    await tap('Wien');
    expect(onChanged).toHaveBeenLastCalledWith([]);
    await later(400);
    expect(closed).not.toHaveBeenCalled();
    await tap('Tokyo');
    expect(onChanged).toHaveBeenLastCalledWith(['Tokyo']);
    // The report comes at once, the closing only after the delay.
    expect(closed).not.toHaveBeenCalled();
    await expect.poll(() => closed.mock.calls.length).toBe(1);
  });

  test('a page that was left earlier closes nothing else', async () => {
    const { navigator, tap } = await open({ mode: 'single' });
    const pages = navigator.live.length;
    await tap('Tokyo');
    // Leaves within the delay, while the closing is still due. One page fewer at the end shows
    // that it took no second one along.
    navigator.pop();
    await later(400);
    expect(navigator.live).toHaveLength(pages - 1);
  });
});

test('several choices keep their order; a new one comes last', async () => {
  const { onChanged, closed, tap } = await open({ mode: 'multiple', selected: ['Wien', 'Asia', 'Tokyo'] });
  // Asia goes from the middle and comes back at the end: its old place isn't remembered.
  await tap('Asia');
  expect(onChanged).toHaveBeenLastCalledWith(['Wien', 'Tokyo']);
  await tap('Asia');
  expect(onChanged).toHaveBeenLastCalledWith(['Wien', 'Tokyo', 'Asia']);
  await tap('Reset');
  expect(onChanged).toHaveBeenLastCalledWith([]);
  await later(400);
  expect(closed).not.toHaveBeenCalled();
});

test('from ten choices in the whole tree on there is a search, which keeps the parents of what it finds', async () => {
  // Looks rows up by role, which passes over hidden ones, so this gives just what the search has
  // left.
  const rows = () =>
    page
      .getByRole('radio')
      .elements()
      .map((row) => row.textContent);
  const small = await open({ mode: 'single' });
  expect(page.getByRole('textbox').query()).toBeNull();
  // Otherwise the rows of both pages would be found below.
  await small.unmount();
  await open({ mode: 'single', choices: [...choices, ...more] });
  const search = page.getByRole('textbox');
  // Case, word order and extra spaces don't matter. Europe doesn't match itself and stays as the
  // parent of Paris.
  await userEvent.fill(search, 'bank  PARIS ');
  expect(rows()).toEqual(['Europe', 'Paris, Left Bank']);
  await userEvent.fill(search, 'GENEVE');
  expect(rows()).toEqual(['Europe', 'Genève']);
  // Accents and the shape of the apostrophe are ignored in the query as well as in the label.
  await userEvent.fill(search, 'côte d’i');
  expect(rows()).toEqual(["Cote d'Ivoire"]);
  // A match keeps its parents but not its children.
  await userEvent.fill(search, 'europe');
  expect(rows()).toEqual(['Europe']);
  // A blank query hides nothing: all ten rows are back.
  await userEvent.fill(search, '  ');
  expect(rows()).toHaveLength(10);
});
