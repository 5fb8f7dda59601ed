/*
 * Drives a real navigator through overlays and a page change, and checks what an observer of all
 * layers and one of the shell's layers report.
 */
import { expect, test } from 'vitest';
import { Navigator } from './navigator';
import { CustomRouteObserver } from './route-observer';

test('tells of pages and sheets that come and go, and whether a sheet is on top', async () => {
  const navigator = new Navigator();
  await navigator.open('/sales');
  const all = new CustomRouteObserver(navigator);
  const shell = new CustomRouteObserver(navigator, (layer) => layer.inShell);
  const heard: string[] = [];
  const once = () => {
    heard.push('once');
    // Leaving during the call must not make the next listener miss this change, so `compare` loops
    // over a copy of the list.
    all.unsubscribeFromRouteChange(once);
  };
  all.subscribeToRouteChange(once);
  all.subscribeToRouteChange(({ kind }) => heard.push(kind));
  shell.subscribeToRouteChange(({ path }) => heard.push(`shell ${path}`));

  const sheet = navigator.show('sheet', { modal: true });
  expect(all.isModalOpen).toBe(true);
  const popup = navigator.show('popup');
  expect(all.isModalOpen).toBe(false);
  navigator.close(popup.id);
  expect(all.isModalOpen).toBe(true);
  navigator.close(sheet.id);
  // Closing already took the sheet out of the live layers, so this adds no entry: the four
  // overlays heard are two openings and two closings.
  navigator.remove(sheet.id);
  expect(all.isModalOpen).toBe(false);
  await navigator.open('/sales/lot/5');
  expect(heard).toEqual(['once', 'overlay', 'overlay', 'overlay', 'overlay', 'page', 'shell /sales/lot/5']);
});
