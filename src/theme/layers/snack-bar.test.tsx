/*
 * Runs the toasts and the retry bar in a real browser page: each test draws `Toasts`, triggers
 * messages through the module's functions and reads back the text of the elements with the role
 * `alert`. The messages live in module state rather than in the rendered tree, so they are cleared
 * after each test. Checks either wait one frame with `drawn` or poll `shown`; with a fake clock
 * only the former will do.
 */
import { type ReactNode, useState } from 'react';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { loadTexts } from '#l10n/s';
import { onLogRecord } from '#platform/log';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { VantorelButton } from '../controls/button';
import {
  NotificationSnackBar,
  showErrorSnackBarIfNeeded,
  showSnackBarError,
  showSnackBarOnErrorCallback,
  showSnackBarOnSuccessOrErrorCallback,
  Toasts,
} from './snack-bar';
import '../theme';

const open = async (content?: ReactNode) => {
  await loadTexts(['en']);
  await render(
    <ContainerScope container={new Container()}>
      {content}
      <Toasts />
    </ContainerScope>,
  );
};
const failed = /Failed to connect/;
const shown = () =>
  page
    .getByRole('alert')
    .elements()
    .map((toast) => toast.textContent);
/** What is shown once the change is drawn. Polling would move a clock that stands still. */
const drawn = async () => {
  await new Promise(requestAnimationFrame);
  return shown();
};

afterEach(() => {
  // The list of toasts outlives the rendered page, so a toast left here would still be shown in
  // the next test.
  NotificationSnackBar.clearToasts();
  vi.useRealTimers();
});

test('one toast at a time, each for its own time', async () => {
  // `requestAnimationFrame` stays real because `drawn` waits for it; faked, it would never resolve
  // while the clock stands still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  await open();
  NotificationSnackBar.showAsToast('first', 'info');
  expect(await drawn()).toEqual(['first']);
  vi.advanceTimersByTime(5000);
  NotificationSnackBar.showAsToast('second', 'info');
  expect(await drawn()).toEqual(['second']);
  // The second toast gets the full default of 6000 ms from its own start, whatever the first had
  // used: it is still there after 5999 and gone one millisecond later.
  vi.advanceTimersByTime(5999);
  expect(await drawn()).toEqual(['second']);
  vi.advanceTimersByTime(1);
  expect(await drawn()).toEqual([]);
  const onClose = vi.fn();
  // 364 days are 31,449,600,000 ms, more than the signed 32-bit delay a browser timer can hold;
  // such a timer would fire almost at once. `useExpiry` sets none for so long a duration, so the
  // toast outlasts the 60 days below.
  NotificationSnackBar.showAsToast('long', 'info', { duration: 364 * 24 * 60 * 60 * 1000, onClose });
  expect(await drawn()).toEqual(['long']);
  vi.advanceTimersByTime(60 * 24 * 60 * 60 * 1000);
  expect(await drawn()).toEqual(['long']);
  expect(onClose).not.toHaveBeenCalled();
  NotificationSnackBar.showAsToast('last', 'info');
  expect(onClose).toHaveBeenCalledOnce();
});

test('who takes off an own toast leaves what has replaced it', async () => {
  await open();
  const onClose = vi.fn();
  const takeOff = NotificationSnackBar.showAsToast('own', 'error', { onClose });
  const takeOffOther = NotificationSnackBar.showAsToast('other', 'info');
  // Its toast was already closed when the other one came, so this finds nothing to remove and
  // `onClose` isn't called a second time.
  takeOff();
  expect(await drawn()).toEqual(['other']);
  expect(onClose).toHaveBeenCalledOnce();
  takeOffOther();
  expect(await drawn()).toEqual([]);
});

test('a standing toast comes back after others', async () => {
  await open();
  // A new toast closes only those that aren't standing. Both are then in the list, and the last of
  // them is drawn.
  const takeOff = NotificationSnackBar.showAsToast('no connection', 'error', { isStanding: true });
  const takeOffOther = NotificationSnackBar.showAsToast('copied', 'info');
  expect(await drawn()).toEqual(['copied']);
  takeOffOther();
  expect(await drawn()).toEqual(['no connection']);
  takeOff();
  expect(await drawn()).toEqual([]);
});

test('a failed action is reported with its error and can be tried again', async () => {
  await open();
  const error = new Error('no network');
  const logged = vi.fn();
  const stop = onLogRecord(logged);
  const retry = vi.fn();
  await showSnackBarOnErrorCallback(() => Promise.reject(error), { ctaCallBack: retry })();
  stop();
  expect(logged).toHaveBeenCalledWith(expect.objectContaining({ error, stackTrace: error.stack }));
  await expect.element(page.getByText(failed)).toBeVisible();
  // The label lies inside the box and both carry the same handler, so the check below also shows
  // that one click runs it once.
  await userEvent.click(page.getByText('Try again'));
  expect(retry).toHaveBeenCalledOnce();
  await expect.poll(shown).toEqual([]);
});

test('success is announced only when the action says so', async () => {
  await open();
  const run = (action: () => Promise<boolean>) =>
    showSnackBarOnSuccessOrErrorCallback(action, 'Placed', 'Your order is placed')();
  await run(async () => false);
  expect(shown()).toEqual([]);
  await run(async () => true);
  // `textContent` joins title and body without a space.
  await expect.poll(shown).toEqual(['PlacedYour order is placed']);
  await run(() => Promise.reject(new Error()));
  await expect.element(page.getByText(failed)).toBeVisible();
});

/**
 * Set while `Save` is waiting; calling it lets the save go on to `fail`, so the test picks the
 * moment of failure.
 */
let answer: () => void;

function Save({ fail }: { fail: () => void }) {
  const [isSaving, setSaving] = useState(false);
  const save = async () => {
    setSaving(true);
    await new Promise<void>((resolve) => {
      answer = resolve;
    });
    fail();
    setSaving(false);
  };
  return <VantorelButton type="primary" size="expanded" label="Save" loading={isSaving} onTap={save} />;
}

describe('what an action said when it failed goes when it is tried again, and not before', () => {
  // One fills the list of toasts, the other the separate bar. Both have the role `alert`, so the
  // same checks serve for both.
  const ways = {
    'a message': () => void showSnackBarError('It failed'),
    'a bar that offers to try again': () => showErrorSnackBarIfNeeded(() => {}),
  };
  test.each(Object.entries(ways))('%s', async (_, fail) => {
    // The space on top keeps the controls clear of the toast, which stands at the upper edge here.
    await open(
      <div style={{ paddingTop: 200 }}>
        <Save fail={fail} />
        <input aria-label="Name" />
      </div>,
    );
    const save = page.getByRole('button', { name: 'Save' });
    const name = page.getByLabelText('Name');
    await userEvent.click(save);
    // The user has gone on meanwhile.
    await userEvent.type(name, 'A');
    answer();
    await expect.poll(shown).toHaveLength(1);
    // Using another control is no new try of the save, so the message must stay.
    await userEvent.type(name, 'B');
    expect(await drawn()).toHaveLength(1);
    // This second save is never answered, so the message can only have gone because of the click
    // itself.
    await userEvent.click(save);
    expect(await drawn()).toEqual([]);
  });

  test('but not the outcome of something that binds', async () => {
    // An outcome is stored without an attempt, so using a control never matches it, not even Enter
    // in the search field.
    const fail = () => NotificationSnackBar.showAsToast('It failed', 'error', { isOutcome: true });
    await open(
      <div style={{ paddingTop: 200 }}>
        <Save fail={fail} />
        <input aria-label="Search" />
      </div>,
    );
    await userEvent.click(page.getByRole('button', { name: 'Save' }));
    const search = page.getByLabelText('Search');
    await userEvent.type(search, 'vase');
    answer();
    await expect.poll(shown).toHaveLength(1);
    await userEvent.type(search, 's{Enter}');
    expect(await drawn()).toHaveLength(1);
  });

  test('a code that is typed again', async () => {
    // Runs on each change: '1' passes silently, '12' has two characters and fails. Enter leaves
    // the value as it is, so the check doesn't run again and the message isn't announced anew.
    const check = (code: string) => code.length === 2 && showSnackBarError('It failed');
    await open(
      <div style={{ paddingTop: 200 }}>
        <input aria-label="Code" onChange={({ target }) => check(target.value)} />
      </div>,
    );
    const code = page.getByLabelText('Code');
    await userEvent.type(code, '12');
    await expect.poll(shown).toEqual(['It failed']);
    await userEvent.type(code, '{Enter}');
    expect(await drawn()).toEqual([]);
  });
});
