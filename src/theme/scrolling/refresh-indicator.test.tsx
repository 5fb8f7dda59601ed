/*
 * Checks with made-up touches when VantorelRefreshIndicator calls onRefresh, in both trigger
 * modes. The helper list renders a scrollable child and returns the spy, the scroller and a
 * function that sends one touch event; the tests set scrollTop by hand between events, as no real
 * scrolling takes place.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { VantorelRefreshIndicator } from './refresh-indicator';
import '../theme';

async function list(triggerMode: 'onEdge' | 'anywhere') {
  const onRefresh = vi.fn(async () => {});
  await render(
    <div style={{ height: 300 }}>
      <VantorelRefreshIndicator triggerMode={triggerMode} onRefresh={onRefresh}>
        <div id="list" style={{ height: '100%', overflowY: 'auto' }}>
          <div style={{ height: 900 }} />
        </div>
      </VantorelRefreshIndicator>
    </div>,
  );
  const target = document.querySelector('#list')!;
  const send = (type: string, clientY: number) => {
    const touch = new Touch({ identifier: 1, target, clientX: 50, clientY });
    // A lifted finger is no longer among the touches. The events bubble because the handlers sit
    // on an element around the target.
    const touches = type === 'touchend' ? [] : [touch];
    target.dispatchEvent(new TouchEvent(type, { bubbles: true, touches, changedTouches: [touch] }));
  };
  return { onRefresh, target, send };
}

test('a long pull at the top refreshes, a short one or one further down does not', async () => {
  const { onRefresh, target, send } = await list('onEdge');
  const pull = (distance: number) => {
    for (const [type, y] of [
      ['touchstart', 10],
      ['touchmove', 30],
      ['touchmove', 10 + distance],
      ['touchend', 10 + distance],
    ] as const)
      send(type, y);
  };
  // 60 of the 100 pixels needed make 0.6, too little; the 150 below would do, but start from a
  // scrolled list.
  pull(60);
  target.scrollTop = 200;
  pull(150);
  expect(onRefresh).not.toHaveBeenCalled();
  target.scrollTop = 0;
  pull(150);
  expect(onRefresh).toHaveBeenCalledTimes(1);
});

test('a list that may be pulled from anywhere counts from where it reached its top', async () => {
  const { onRefresh, target, send } = await list('anywhere');
  target.scrollTop = 200;
  send('touchstart', 10);
  send('touchmove', 180);
  target.scrollTop = 0;
  // While the list was scrolled the start moved along to 180, so this counts as 40 pixels, not
  // 210. Further down, 290 makes it 110.
  send('touchmove', 220);
  send('touchend', 220);
  expect(onRefresh).not.toHaveBeenCalled();
  target.scrollTop = 200;
  send('touchstart', 10);
  send('touchmove', 180);
  target.scrollTop = 0;
  send('touchmove', 290);
  send('touchend', 290);
  expect(onRefresh).toHaveBeenCalledTimes(1);
});
