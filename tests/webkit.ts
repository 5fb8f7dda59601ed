import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, writeFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { createServer } from 'node:net';
import type { Readable } from 'node:stream';
import { onTestFinished, vi } from 'vitest';

/** How WebDriver names an element that it hands over. */
const elementKey = 'element-6066-11e4-a52e-4f735466cecf';

const patience = { timeout: 30_000, interval: 100 };

async function unusedPort() {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

/** Finds what can be touched by its name or text, once it lies still. Runs in the page. */
async function findAtRest(kinds: string, name: string) {
  const texts = (element: Element) => [
    element.ariaLabel,
    element.getAttribute('placeholder'),
    ...[...((element as HTMLInputElement).labels ?? [])].map((label) => label.textContent),
    element.textContent,
  ];
  const found = [...document.querySelectorAll(kinds)].find(
    (element) =>
      !element.closest('[inert], [aria-hidden=true]') &&
      element.checkVisibility({ visibilityProperty: true }) &&
      texts(element).some((text) => text && new RegExp(name).test(text.trim())),
  );
  const place = () => JSON.stringify(found?.getBoundingClientRect());
  const before = place();
  await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
  return place() === before ? found : undefined;
}

/** Opens an address in WebKit, which draws the app on every iPhone. It closes with the test. */
export async function openWebKit(address: string) {
  const screen = spawn('Xvfb', ['-displayfd', '3'], { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] });
  onTestFinished(() => void screen.kill());
  const [display] = await once(screen.stdio[3] as Readable, 'data');

  const port = await unusedPort();
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    stdio: 'ignore',
    // The machine's language would be the app's.
    env: { ...process.env, DISPLAY: `:${String(display).trim()}`, LC_ALL: 'en_GB.UTF-8' },
  });
  onTestFinished(() => void driver.kill());
  const ask = async (method: string, path: string, body?: object) => {
    const answer = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: JSON.stringify(body) });
    const { value } = await answer.json();
    if (!answer.ok) throw new Error(`${path}: ${value.message || value.error}`);
    return value;
  };
  await vi.waitFor(() => ask('GET', '/status'), patience);
  // Its toolbar, which a full screen doesn't have, is wider than a phone.
  const options = { 'webkitgtk:browserOptions': { args: ['--automation', '--full-screen'] } };
  const { sessionId } = await ask('POST', '/session', { capabilities: { alwaysMatch: options } });
  const tell = (command: string, body: object) => ask('POST', `/session/${sessionId}/${command}`, body);

  /** Runs a function in the page. */
  const run = <A extends unknown[], R>(script: (...args: A) => R, ...args: A): Promise<Awaited<R>> =>
    tell('execute/sync', { script: `return (${script})(...arguments)`, args });

  const onceFound = (kinds: string, name: RegExp, command: string, body: object) =>
    vi.waitFor(async () => {
      const found = (await run(findAtRest, kinds, name.source)) as unknown as Record<string, string> | null;
      if (!found) throw new Error(`Nothing to touch reads ${name}`);
      await tell(`element/${found[elementKey]}/${command}`, body);
    }, patience);

  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') {
      mkdirSync('.cache/journeys', { recursive: true });
      const file = '.cache/journeys/webkit.png';
      writeFileSync(file, Buffer.from(await ask('GET', `/session/${sessionId}/screenshot`), 'base64'));
      console.log(`The last screen: ${file}`);
    }
    await ask('DELETE', `/session/${sessionId}`);
  });
  await tell('window/rect', { width: 390, height: 844 });
  await tell('url', { url: address });

  return {
    run,
    goto: (url: string) => tell('url', { url }),
    /** Taps what has this name, as soon as nothing covers it. */
    tap: (name: RegExp) => onceFound('button, a, input', name, 'click', {}),
    type: (name: RegExp, text: string) => onceFound('input', name, 'value', { text }),
    /** Waits until the page shows a text. */
    see: (text: RegExp) =>
      vi.waitFor(async () => {
        const shown = await run(() => document.body.textContent);
        if (!text.test(shown)) throw new Error(`${text} isn't among this:\n${shown}`);
      }, patience),
  };
}
