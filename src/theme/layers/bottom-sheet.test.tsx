/*
 * Drives sheets, popups and toasts in a real browser through `LayerStack` and its navigator.
 * `openPage` starts each test at a lot, which leaves two live layers, so counts of 3 and 2 tell
 * whether the layer on top is open or gone. `rest` comes before measuring, because layers move as
 * they come in. Expected sizes assume a viewport of 390 by 844, so a test that turns it has to
 * turn it back.
 */
import { describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { VantorelBottomSheet } from './bottom-sheet';
import { VantorelDialog } from './dialog';
import { LayerStack } from './layer-stack';
import { VantorelPopup } from './popup';
import { NotificationSnackBar } from './snack-bar';
import '../theme';

async function openPage() {
  const container = new Container();
  const navigator = container.read(navigatorProvider);
  await navigator.open('/sales/lot/12');
  await render(
    <ContainerScope container={container}>
      <LayerStack draw={(layer) => (layer.page ? <p>{layer.path}</p> : (layer.content as string))} />
    </ContainerScope>,
  );
  return navigator;
}

function Answer() {
  const navigator = useNavigator();
  const { id } = useLayer();
  return (
    <button type="button" onClick={() => navigator.close(id, 'yes')}>
      Answer
    </button>
  );
}

/**
 * Waits for what is running at the moment of the call. An endless animation would keep it waiting,
 * and a cancelled one makes it fail.
 */
const rest = () => Promise.all(document.getAnimations().map((animation) => animation.finished));

async function drag(from: Element, distance: number) {
  const { x, y, width } = from.getBoundingClientRect();
  const send = (type: string, at: number) =>
    from.dispatchEvent(
      new PointerEvent(type, {
        bubbles: true,
        isPrimary: true,
        pointerId: 1,
        clientX: x + width / 2,
        clientY: y + at,
      }),
    );
  // No active pointer stands behind events made by script, so a real capture of id 1 would throw.
  vi.spyOn(Element.prototype, 'setPointerCapture').mockReturnValue();
  send('pointerdown', 0);
  for (const part of [0.5, 1]) send('pointermove', distance * part);
  // Holds still before letting go, so that the pull doesn't end in a flick.
  await new Promise((resolve) => setTimeout(resolve, 120));
  send('pointerup', distance);
}

describe('a sheet closes itself once, tells its content and gives its result', () => {
  // How to close the sheet, with the result to expect, which is undefined where none is given. The
  // cross is clicked twice because the second click must not close the page below as well.
  const ways: Record<string, [() => unknown, result?: string]> = {
    'the cross': [() => userEvent.dblClick(page.getByRole('dialog').getByRole('button', { name: 'Close' }))],
    'a tap beside it': [
      () => document.elementFromPoint(100, 100)?.dispatchEvent(new MouseEvent('click', { bubbles: true })),
    ],
    Escape: [() => userEvent.keyboard('{Escape}')],
    'a drag': [() => drag(page.getByText('A question').element(), 400)],
    'its content': [() => userEvent.click(page.getByText('Answer')), 'yes'],
  };
  test.each(Object.entries(ways))('%s', async (_, [close, expected]) => {
    const navigator = await openPage();
    const answer = page.getByText('Answer');
    // The check runs as soon as the promise settles. That has to be before the sheet is taken off,
    // so its content is still drawn then and goes only later.
    const result = VantorelBottomSheet.show(navigator, {
      title: 'A question',
      builder: () => <Answer />,
    }).then((value) => ({ value, isStillDrawn: answer.query() !== null }));
    await expect.element(answer).toBeVisible();
    await rest();
    await close();
    expect(await result).toEqual({ value: expected, isStillDrawn: true });
    await expect.poll(() => answer.query()).toBeNull();
    expect(navigator.url).toBe('/sales/lot/12');
    expect(navigator.live).toHaveLength(2);
  });
});

test('a short pull leaves the sheet open; its height follows the content up to the limit', async () => {
  const navigator = await openPage();
  const content = (height: number) => ({
    builder: () => <div style={{ height }}>{height}</div>,
    title: 'Sheet',
  });
  const heightOf = async (text: string) => {
    await expect.element(page.getByText(text)).toBeVisible();
    await rest();
    const dialog = page.getByRole('dialog').last().element();
    return dialog.firstElementChild!.getBoundingClientRect().height;
  };
  void VantorelBottomSheet.show(navigator, content(100));
  // Only 100 px of these 224 are the content; the limit of 633 is still far off.
  expect(await heightOf('100')).toBe(48 + 16 + 28 + 16 + 100 + 16);
  await drag(page.getByText('Sheet').element(), 60);
  expect(navigator.live).toHaveLength(3);
  void VantorelBottomSheet.show(navigator, content(2000));
  expect(await heightOf('2000')).toBe(844 * 0.75);
  await page.viewport(844, 390);
  void VantorelBottomSheet.show(navigator, { ...content(50), shrinkWrap: false, maxHeight: '60dvh' });
  // In a window 390 px high the sheet is to take 80%, 312 px, although 60dvh was asked for. After
  // the turn back the 60% counts, 506.4 px.
  expect(await heightOf('50')).toBeCloseTo(390 * 0.8, 1);
  await page.viewport(390, 844);
  expect(await heightOf('50')).toBeCloseTo(844 * 0.6, 1);

  document.documentElement.style.setProperty('--keyboard', '400px');
  // Asking for the rectangle forces a layout at once, so the variable can go again before anything
  // is asserted, and a failure doesn't leave it set. A keyboard of 400 px puts the bottom edge at
  // 844 - 400 = 444.
  const { top, bottom } = page.getByText('50').element().parentElement!.getBoundingClientRect();
  document.documentElement.style.removeProperty('--keyboard');
  expect([top > 0, bottom]).toEqual([true, 444]);
});

test('a popup that must be answered stays open until its cross is tapped, which closes nothing else', async () => {
  const navigator = await openPage();
  // Takes the popup off itself, after which the dialog still closes its own layer by id. That
  // second call must not reach the page below, or fewer than 2 layers would be left.
  const onClose = vi.fn(() => navigator.pop());
  const result = VantorelPopup.show(navigator, {
    dismissible: false,
    child: (
      <VantorelDialog title="Sure?" onClose={onClose}>
        text
      </VantorelDialog>
    ),
  });
  await expect.element(page.getByText('Sure?')).toBeVisible();
  await rest();
  await userEvent.click(document.body, { position: { x: 5, y: 5 }, force: true });
  await userEvent.keyboard('{Escape}');
  expect(navigator.live).toHaveLength(3);
  await userEvent.click(page.getByRole('dialog').getByRole('button', { name: 'Close' }));
  expect(await result).toBeUndefined();
  expect(navigator.live).toHaveLength(2);
});

test('messages make way for a popup at the top, and come back when it is closed', async () => {
  const navigator = await openPage();
  const takeOff = NotificationSnackBar.showAsToast('Your bid has been placed', 'success');
  void VantorelPopup.show(navigator, { alignment: 'topCenter', child: 'You are about to bid €90' });
  const place = async (text: string) => {
    await expect.element(page.getByText(text)).toBeVisible();
    await rest();
    return page.getByText(text).element().getBoundingClientRect();
  };
  expect((await place('Your bid')).top).toBeGreaterThan((await place('You are about')).bottom);
  navigator.pop();
  expect((await place('Your bid')).bottom).toBeLessThan(200);
  takeOff();
});
