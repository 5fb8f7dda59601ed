/*
 * Times two changes to one shared map of amounts while 3,000 listeners each watch a single lot in
 * it. `one` changes the amount of one lot, `all` that of every lot, and the caller divides the two
 * times.
 */
import { BaseNotifier, notifierProvider } from '../../../src/state/notifier';
import { Container, family } from '../../../src/state/provider';
import { race } from '../../race';

type Amounts = Readonly<Record<number, number>>;

/** One bid arrives while thousands of lots are watched. */
export default async function providers() {
  const lots = Array.from({ length: 3000 }, (_, lot) => lot);
  const amounts = notifierProvider(
    () => new BaseNotifier<Amounts>(Object.fromEntries(lots.map((lot) => [lot, 0]))),
    { keepAlive: true },
  );
  const amount = family((ref, lot: number) => ref.watch(amounts, (all) => all[lot]!));
  const container = new Container();
  let drawn = 0;
  for (const lot of lots) container.listen(amount(lot), () => drawn++);
  const notifier = container.read(amounts.notifier);
  let bid = 0;
  return race({
    one: () => {
      // The whole map is copied, so even a single bid costs a pass over 3,000 entries. The counter
      // goes up each time, so the amount always differs from the one before.
      notifier.state = { ...notifier.state, 7: ++bid };
    },
    all: () => {
      bid++;
      notifier.state = Object.fromEntries(lots.map((lot) => [lot, bid]));
    },
  });
}
