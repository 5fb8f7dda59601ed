import { Director, View } from '@millicast/sdk';
import type { DolbySettings } from './messages';
import { servePlayer } from './player-page';

/** The service finds the stream again by itself once it has let the page in. */
servePlayer<DolbySettings>(async ({ streamId, accountId, token }, { video, tellAvailable }) => {
  const subscribe = () =>
    Director.getSubscriber({ streamName: streamId, streamAccountId: accountId, subscriberToken: token });
  const view = new View('', subscribe);
  view.on('track', ({ streams }: RTCTrackEvent) => {
    video.srcObject = streams[0]!;
  });
  view.on('broadcastEvent', ({ name }: { name: string }) => {
    if (name === 'inactive') tellAvailable(false);
    // A camera that comes back goes on in the same element.
    if (name === 'active' && video.srcObject) tellAvailable(true);
  });
  await view.connect();
  await new Promise(() => {});
});
