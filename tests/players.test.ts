/*
 * Checks that a video player keeps trying when its service does not let it in, and that it gives
 * up each line before it holds another. The subscription request and the camera's socket are both
 * answered by the test, so no real server takes part. Time is the test's own as well, which makes
 * minutes of waiting pass in moments.
 */
import type { WebSocketRoute } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

type Line = (line: WebSocketRoute) => void;

/** Opens a player's page and has it ask a video service that never lets it in, again and again. */
async function askInVain(service: 'dolby' | 'red5', settings: object, answer: Line, first: string[] = []) {
  const open = new Set<WebSocketRoute>();
  let asked = 0;
  const { page } = await openApp({
    path: `/players/${service}.html`,
    before: async (page) => {
      // Has to come before the player's scripts run, so that their timers follow the clock that is
      // wound on below.
      await page.clock.install();
      await page.route('**/api/director/subscribe', (route) => {
        const headers = { 'Access-Control-Allow-Origin': '*', 'Access-Control-Allow-Headers': '*' };
        // The token is shaped like a JWT, with the claims as its middle part and nothing after the
        // last dot.
        const claims = btoa(JSON.stringify({ millicast: { streamName: 'sale' } }));
        const data = { urls: ['wss://camera.test'], jwt: `${btoa('{}')}.${claims}.`, message: 'Not yet' };
        // Uses up the listed outcomes in order, then succeeds for good. With 'fail', 'silence',
        // 'fail', the fourth request is the first to succeed; 'silence' leaves a request without
        // any answer.
        const status = first.shift() ?? 'success';
        if (status !== 'silence') return route.fulfill({ headers, json: { status, data } });
      });
      await page.routeWebSocket(/camera\.test/, (line) => {
        asked++;
        open.add(line);
        line.onClose(() => open.delete(line));
        answer(line);
      });
    },
  });
  await page.evaluate((settings) => postMessage({ call: 'initialize', settings }, origin), settings);
  const askedLater = async () => {
    await page.clock.fastForward(15_000);
    return asked;
  };
  // Each poll winds the clock on by 15 seconds until at least six lines have been asked for. One
  // may still be open afterwards, as a try can be under way, but not two.
  await expect.poll(askedLater).toBeGreaterThan(5);
  await expect.poll(() => open.size).toBeLessThan(2);
}

test('whoever waits for a camera that is off asks by one line at a time', async () => {
  const refuse: Line = (line) =>
    line.onMessage((text) => {
      const { transId } = JSON.parse(String(text));
      // Sends back the `transId` of the request, so that the player can tell which of its requests
      // was refused.
      line.send(JSON.stringify({ type: 'error', transId, data: 'The stream is not being published' }));
    });
  const settings = { streamId: 'sale', accountId: 'house', token: 'token' };
  await askInVain('dolby', settings, refuse, ['fail', 'silence', 'fail']);
});

test.each<[string, Line]>([
  [
    'hangs up',
    (line) => {
      line.onMessage(() => line.close());
      line.send('{"data":{"type":"status","code":"NetConnection.Connect.Success"}}');
    },
  ],
  ['says nothing', () => {}],
])('a video server that %s is asked again', async (_, answer) => {
  const stream = { protocol: 'wss', host: 'camera.test', port: 443, app: 'live', streamName: 'sale' };
  await askInVain('red5', { ...stream, subscriberId: 'subscriber' }, answer);
});
