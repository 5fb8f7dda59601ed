import { VantorelLabel } from '#theme/basics/label';
import { App } from '../app';
import { Mocker } from './mocker';
import { mocks } from './mocks';

const key = 'mocks';

/** The place of the chosen mock in each group; nothing while all is live. */
const read = (): number[] | undefined => JSON.parse(sessionStorage.getItem(key) ?? 'null') ?? undefined;

/** The app as the development server runs it: with the mocks that were chosen there. */
export function MockedApp() {
  const chosen = read();
  return (
    <Mocker
      enabled={chosen !== undefined}
      groups={mocks}
      chosen={chosen}
      builder={(overrides) => <App overrides={overrides} />}
    />
  );
}

/** Overrides are taken once, so each choice starts the app anew. */
function choose(chosen: number[] | undefined) {
  if (chosen) sessionStorage.setItem(key, JSON.stringify(chosen));
  else sessionStorage.removeItem(key);
  window.location.reload();
}

/** Stands below the debug menu, on the development server only. */
export function MockPicker() {
  const chosen = read();
  const places = chosen ?? mocks.map(() => 0);
  return (
    <fieldset>
      <VantorelLabel as="h2" text="Mocks" size="paragraph400" medium />
      <label>
        <input
          type="checkbox"
          checked={chosen !== undefined}
          onChange={() => choose(chosen ? undefined : places)}
        />{' '}
        In place of the house
      </label>
      {mocks.map(({ name, members }, group) => (
        <label key={name} style={{ display: 'block', marginTop: 8 }}>
          {name}{' '}
          <select
            value={places[group]}
            onChange={({ currentTarget }) => choose(places.with(group, Number(currentTarget.value)))}
          >
            {members.map((mock, place) => (
              <option key={mock.name} value={place}>
                {mock.name}
              </option>
            ))}
          </select>
        </label>
      ))}
    </fieldset>
  );
}
