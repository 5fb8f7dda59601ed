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
  await new Promise((_, reject) => {
    const end = (error: unknown) => {
      view.stop();
      // A line that opens only after this would stay open.
      connecting.catch(() => view.stop());
      reject(error);
    };
    const fail = (error: { status?: number }) => {
      // Without a status nobody has answered yet.
      if (error.status) end(error);
      throw error;
    };
    const view = new View('', async () => answers.pop() ?? subscribe().catch(fail));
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
      await wait(longestSilence);
      if (!view.isActive()) end(new Error('The stream does not come back'));
    });
    const connecting = view.connect();
    answerOf(connecting).catch(end);
  });
});
