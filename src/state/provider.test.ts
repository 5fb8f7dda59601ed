/*
 * Checks how shared values behave inside a container: who is rebuilt or told after a change, how
 * long a value lives, and what asynchronous values show while they load. Each test builds its own
 * container, so no value passes from one test to another. A change usually enters through a
 * notifier or an invalidation, and the outcome is read back from the container or from a listener.
 * Time moves only when a test advances it, which makes delays of many minutes testable.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { type AsyncValue, asyncFamily, asyncProvider, cacheFor } from './async';
import { BaseNotifier, notifierProvider } from './notifier';
import { Container, family, override, provider } from './provider';

/**
 * Both methods publish a new object. Only `count` is used by the providers below, so `touch`
 * stands for a change that is none of their business.
 */
class Counter extends BaseNotifier<{ count: number; other: number }> {
  constructor(count = 0) {
    super({ count, other: 0 });
  }
  add() {
    this.state = { ...this.state, count: this.state.count + 1 };
  }
  touch() {
    this.state = { ...this.state, other: this.state.other + 1 };
  }
}

// Must come before a container is made: reading an unwatched value already starts the timer that
// discards it.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

describe('what depends on a change', () => {
  test('runs again, and nothing else does', () => {
    const container = new Container();
    const counter = notifierProvider(() => new Counter());
    const runs: string[] = [];
    const double = provider((ref) => {
      runs.push('double');
      return ref.watch(counter, (state) => state.count) * 2;
    });
    const isBig = provider((ref) => {
      runs.push('big');
      return ref.watch(double) > 3;
    });
    const heard = vi.fn();
    container.listen(isBig, heard);
    // Listening has just built both providers; those first runs are not what is counted here.
    runs.length = 0;

    // The state is a new object, but the selected count is still 0, so `double` is found fresh
    // without running.
    container.read(counter.notifier).touch();
    expect(runs).toEqual([]);
    // Count 1 makes `double` 2, so `isBig` has to run too. It stays false, and an equal result is
    // not announced.
    container.read(counter.notifier).add();
    expect(runs).toEqual(['double', 'big']);
    expect(heard).not.toHaveBeenCalled();
    // Count 2 makes `double` 4, and 4 > 3 turns the answer from false to true.
    container.read(counter.notifier).add();
    expect(heard).toHaveBeenCalledExactlyOnceWith(true, false);
  });

  test('a notifier tells of a new object even when it is equal, but not of the same one', () => {
    const container = new Container();
    const counter = notifierProvider(() => new Counter());
    const heard = vi.fn();
    container.listen(counter, heard);
    const notifier = container.read(counter.notifier);
    // The spread gives an equal but distinct object, which accounts for the single call expected
    // below.
    notifier.state = { ...notifier.state };
    // biome-ignore lint/correctness/noSelfAssign: the very case
    notifier.state = notifier.state;
    expect(heard).toHaveBeenCalledTimes(1);
  });
});

describe('a change in the middle of a change', () => {
  test('leaves everybody with the newest state', () => {
    const container = new Container();
    const counter = notifierProvider(() => new Counter());
    const notifier = container.read(counter.notifier);
    // Changes the state again while the first change is still being told, so one `add` from
    // outside ends at 2.
    notifier.addListener(({ count }) => {
      if (count === 1) notifier.add();
    });
    const heard = vi.fn();
    container.listen(counter, heard);
    notifier.add();
    expect(container.read(counter).count).toBe(2);
    // Only the last call is pinned down. The former value may be any but null or undefined.
    expect(heard).toHaveBeenLastCalledWith({ count: 2, other: 0 }, expect.anything());
  });

  test('tells who begins to listen of later values only, and of failures where they are watched', () => {
    const container = new Container();
    const counter = notifierProvider(() => new Counter());
    const half = provider((ref) =>
      ref.watch(counter, ({ count }) => {
        if (count === 2) throw new Error('odd');
        return count / 2;
      }),
    );
    const late = vi.fn();
    let isFirst = true;
    container.listen(counter, () => {
      // `late` joins when `half` is already due to tell its listeners. Joining brings `half` up to
      // 0.5, and `late` counts as having heard that version.
      if (isFirst) container.listen(half, late);
      isFirst = false;
    });
    // Builds `half` at count 0, so that the first `add` finds it depending on the counter.
    container.listen(half, () => {});
    const notifier = container.read(counter.notifier);
    notifier.add();
    expect(late).not.toHaveBeenCalled();
    // At count 2 the selector throws. Listeners are not called for a failure, so 0.5 remains the
    // former value when count 3 gives 1.5.
    notifier.add();
    expect(() => container.read(half)).toThrow('odd');
    notifier.add();
    expect(late).toHaveBeenCalledExactlyOnceWith(1.5, 0.5);
  });
});

describe('life of a value', () => {
  test('goes when nobody watches, unless something keeps it', () => {
    const container = new Container();
    const gone = vi.fn();
    const cached = family((ref, id: { lot: number }) => {
      cacheFor(ref, 600_000);
      ref.onDispose(gone);
      return id.lot;
    });
    container.read(cached({ lot: 1 }));
    // Without `cacheFor`, a value that was merely read would go after 1000 ms.
    vi.advanceTimersByTime(2000);
    expect(container.exists(cached({ lot: 1 }))).toBe(true);
    // Listens and stops at once. This brief visit must neither end the caching early nor start its
    // time afresh.
    container.listen(cached({ lot: 1 }), () => {})();
    // 2000 + 597,000 is 599,000 ms, just short of the limit; the next 1100 ms pass it.
    vi.advanceTimersByTime(597_000);
    expect(gone).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1100);
    expect(gone).toHaveBeenCalledTimes(1);
    expect(container.exists(cached({ lot: 1 }))).toBe(false);
  });

  test('a discarded notifier is replaced, and what it publishes late is dropped', () => {
    const container = new Container();
    const counter = notifierProvider(() => new Counter());
    const heard = vi.fn();
    container.listen(counter, heard);
    const old = container.read(counter.notifier);
    old.add();
    // Somebody listens, so the replacement is built at once and its count of 0 is the second call;
    // the first was for count 1.
    container.invalidate(counter.notifier);
    expect(container.read(counter).count).toBe(0);
    old.add();
    expect(old.mounted).toBe(false);
    expect(container.read(counter).count).toBe(0);
    expect(heard).toHaveBeenCalledTimes(2);
  });

  test('overrides replace single providers and whole families', () => {
    const one = provider(() => 1);
    const times = family((_, factor: number) => factor * 10);
    // A family's key is also the name of its members, which is how one override reaches
    // `times(2)`: 2 * 100 is 200.
    const container = new Container([override(one, () => 7), override(times, (_, factor) => factor * 100)]);
    expect([container.read(one), container.read(times(2))]).toEqual([7, 200]);
  });

  test('members of a family are told apart whatever their text', () => {
    const words = family((_, all: string[]) => all.length);
    const container = new Container();
    // If two of these lists shared a key, the later read would return the length stored for the
    // earlier one.
    expect([['a', 'b'], ['a,string:b'], ['a","b']].map((all) => container.read(words(all)))).toEqual([
      2, 1, 1,
    ]);
  });
});

describe('asynchronous values', () => {
  test('keep their former data while they load again and after a failure', async () => {
    const container = new Container();
    let answer: () => Promise<string> = async () => 'first';
    const text = asyncProvider(() => answer());
    // Listening leaves out the current value, so the initial loading state has to be read.
    const states: AsyncValue<string>[] = [container.read(text)];
    container.listen(text, (state) => states.push(state));
    // Advancing by 0 ms moves no clock but lets settled promises run their callbacks.
    await vi.advanceTimersByTimeAsync(0);
    answer = async () => {
      throw new Error('lost');
    };
    container.invalidate(text.future);
    await vi.advanceTimersByTimeAsync(0);
    expect(states).toEqual([
      { kind: 'loading' },
      { kind: 'data', value: 'first', isLoading: false },
      { kind: 'data', value: 'first', isLoading: true },
      { kind: 'error', error: new Error('lost'), value: 'first', isLoading: false },
    ]);
  });

  test('keep nothing of their former owner’s', async () => {
    const container = new Container();
    const owner = notifierProvider(() => new Counter());
    // Naming `owner` is what sets this apart from an ordinary reload: when the owner changes, the
    // state falls back to bare loading instead of still showing "1 of 0".
    const text = asyncFamily(async (ref, id: number) => `${id} of ${ref.watch(owner).count}`, { owner });
    container.listen(text(1), () => {});
    await vi.advanceTimersByTimeAsync(0);
    container.read(owner.notifier).add();
    expect(container.read(text(1))).toEqual({ kind: 'loading' });
    await vi.advanceTimersByTimeAsync(0);
    expect(container.read(text(1))).toMatchObject({ value: '1 of 1' });
  });

  test('are there at once for who comes back to what is still cached', async () => {
    const container = new Container();
    const text = asyncFamily(async (_, id: number) => `text ${id}`, { cachedFor: 600_000 });
    const leave = container.listen(text(1), () => {});
    await vi.advanceTimersByTimeAsync(0);
    leave();
    await vi.advanceTimersByTimeAsync(2000);
    // The provider's own value is gone, yet the read below has data without a loading state, so
    // the cached answer outlives it.
    expect(container.exists(text(1))).toBe(false);
    expect(container.read(text(1))).toEqual({ kind: 'data', value: 'text 1', isLoading: false });
  });

  test('a superseded load never publishes', async () => {
    const container = new Container();
    const answers: ((value: string) => void)[] = [];
    // Collects the resolvers, so the test decides in which order the loads finish.
    const text = asyncFamily((_, _id: number) => new Promise<string>((resolve) => answers.push(resolve)));
    container.listen(text(1), () => {});
    container.invalidate(text(1).future);
    container.read(text(1));
    answers[1]!('new');
    // The older load answers last; if it could still publish, "old" would replace "new".
    answers[0]!('old');
    await vi.advanceTimersByTimeAsync(0);
    expect(container.read(text(1))).toMatchObject({ kind: 'data', value: 'new' });
  });
});
