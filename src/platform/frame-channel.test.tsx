/*
 * Loads small pages into real iframes that echo each message to their parent, and checks which
 * echoes a channel passes on.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { openFrameChannel } from './frame-channel';

const frameWith = async (script: string) => {
  const frame = document.createElement('iframe');
  frame.srcdoc = `<script>${script}</script>`;
  document.body.append(frame);
  onTestFinished(() => frame.remove());
  await new Promise((loaded) => frame.addEventListener('load', loaded));
  return frame;
};

test('hears only its own frame, and only from the right origin', async () => {
  const echo = 'onmessage = ({ data }) => parent.postMessage(document.title + data, "*")';
  const [own, other] = [await frameWith(`document.title = "own:"; ${echo}`), await frameWith(echo)];
  const [heard, heardByStranger] = [vi.fn(), vi.fn()];
  const channel = openFrameChannel(own, window.origin, heard);
  // A srcdoc frame has the origin of this page, so this channel has the right window but the wrong
  // origin.
  const stranger = openFrameChannel(other, 'https://bank.example', heardByStranger);
  onTestFinished(() => [channel, stranger].forEach((one) => void one.close()));

  // Posted first, so its echo has a head start on the awaited one and the check for silence means
  // something.
  other.contentWindow!.postMessage('one', '*');
  channel.send('two');
  await expect.poll(() => heard.mock.calls).toEqual([['own:two']]);
  expect(heardByStranger).not.toHaveBeenCalled();
});
