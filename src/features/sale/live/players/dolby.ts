import { Director, View } from '@millicast/sdk';
import { wait } from '#platform/timer';
import type { DolbySettings } from './messages';
import { answerOf, longestSilence, servePlayer } from './player-page';

/** After a lost line the view connects again by itself; of a refusal, or of silence, it tells nobody. */
servePlayer<DolbySettings>(async ({ streamId, accountId, token }, { video, tellAvailable, tellWaiting }) => {
  const access = { streamName: streamId, streamAccountId: accountId, subscriberToken: token };
  const subscribe = () => answerOf(Director.getSubscriber(access));
  // A view that is refused its first answer would go on asking, beside each later one.
  const answers = [await subscribe()];
  let end!: (error: unknown) => void;
  const ended = new Promise<never>((_, reject) => {
    end = reject;
  });
  const refuse = (error: { status?: number }) => {
    // Without a status nobody has answered yet.
    if (error.status) end(error);
    throw error;
  };
  // An answer that comes after the end would open another line, beside that of the next view.
  const view = new View('', async () => answers.pop() ?? Promise.race([subscribe().catch(refuse), ended]));
  view.on('track', ({ streams: [stream] }: RTCTrackEvent) => {
    if (video.srcObject === stream) return;
    // After a lost connection the picture is another one, which has to be played anew.
    tellWaiting();
    video.srcObject = stream!;
  });
  view.on('broadcastEvent', ({ name }: { name: string }) => {
    if (name === 'inactive') tellAvailable(false);
    // A camera that comes back goes on in the same element.
    if (name === 'active' && video.srcObject) tellAvailable(true);
  });
  view.on('reconnect', async () => {
    tellWaiting();
    // By then it has tried for half a minute, and would pause for as long.
    await wait(longestSilence + 5000);
    if (!view.isActive()) end(new Error('The stream does not come back'));
  });
  const connecting = view.connect();
  answerOf(connecting).catch(end);
  try {
    await ended;
  } finally {
    view.stop();
    // A line that opens only after this would stay open.
    connecting.catch(() => view.stop());
  }
});
