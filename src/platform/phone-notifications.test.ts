/*
 * Checks the numbers given to notices across the point where they wrap to 0, with a fake plugin
 * that records them and a clock set by hand.
 */
import { expect, test, vi } from 'vitest';

test('each notice that comes while the app is in front is shown beside the others', async () => {
  const ids: number[] = [];
  let receive = (_: { notification: object }) => {};
  const plugin = {
    addListener(event: string, listener: typeof receive) {
      if (event === 'notificationReceived') receive = listener;
    },
    createChannel: async () => {},
    schedule: async ({ notifications: [{ id }] }: { notifications: [{ id: number }] }) => ids.push(id),
  };
  vi.stubGlobal('Capacitor', { Plugins: { FirebaseMessaging: plugin, LocalNotifications: plugin } });
  // The module looks up its plugins while it loads, so the stub must come first.
  const { follow } = await import('./phone-notifications');
  follow(() => {});
  const comes = (count: number, at: number) => {
    vi.spyOn(Date, 'now').mockReturnValue(at);
    for (let n = 0; n < count; n++) receive({ notification: { id: `${at} ${n}`, title: 'Outbid' } });
  };
  // Android takes no number from here on.
  const turn = 900 * 2 ** 31;
  // One millisecond, three numbers: the third reaches `turn`, which wraps to 0.
  comes(3, turn - 2);
  // The clock is behind the last number, so counting goes on from there and gives 1.
  comes(1, turn - 1);
  comes(1, turn + 700);
  expect(ids).toEqual([2 ** 31 - 2, 2 ** 31 - 1, 0, 1, 700]);
});
