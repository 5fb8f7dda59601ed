import { Director, View } from '@millicast/sdk';
import type { DolbySettings } from './messages';
import { answerOf, servePlayer } from './player-page';

/** The service finds the stream again by itself once it has let the page in. */
servePlayer<DolbySettings>(async ({ streamId, accountId, token }, { video, tellAvailable }) => {
  const subscribe = () =>
    Director.getSubscriber({ streamName: streamId, streamAccountId: accountId, subscriberToken: token });
  // A view that is refused its first answer would go on asking, beside each later one.
  const answers = [await answerOf(subscribe())];
  const view = new View('', async () => answers.pop() ?? subscribe());
  view.on('track', ({ streams: [stream] }: RTCTrackEvent) => {
    if (video.srcObject === stream) return;
    // After a lost connection the picture is another one, which has to be played anew.
    if (video.srcObject) tellAvailable(false);
    video.srcObject = stream!;
  });
  view.on('broadcastEvent', ({ name }: { name: string }) => {
    if (name === 'inactive') tellAvailable(false);
    // A camera that comes back goes on in the same element.
    if (name === 'active' && video.srcObject) tellAvailable(true);
  });
  const connecting = view.connect();
  try {
    await answerOf(connecting);
  } catch (error) {
    view.stop();
    // A line that opens only after this would stay open.
    connecting.catch(() => view.stop());
    throw error;
  }
  await new Promise(() => {});
});
