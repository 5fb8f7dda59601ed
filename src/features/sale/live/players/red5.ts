import { RTCSubscriber } from 'red5pro-webrtc-sdk';
import type { Red5Settings } from './messages';
import { servePlayer } from './player-page';

const ends = [
  'Connect.Failure',
  'Subscribe.Connection.Closed',
  'Subscribe.Fail',
  'Subscribe.InvalidName',
  'Subscribe.Play.Unpublish',
];

servePlayer<Red5Settings>(async ({ subscriberId, ...stream }, { video }) => {
  const { protocol, host, port, app, streamName } = stream;
  // A plain web server holds a clip instead of a room: development has no camera.
  if (protocol === 'http') {
    video.loop = true;
    video.src = `http://${host}:${port}/${app}/${streamName}.webm`;
    await new Promise((_, reject) => video.addEventListener('error', reject));
  }
  const subscriber = new RTCSubscriber();
  const ended = new Promise<void>((end) => {
    subscriber.on('*', ({ type }) => ends.includes(type) && end());
  });
  try {
    await subscriber.init({ ...stream, subscriptionId: subscriberId, mediaElementId: video.id });
    await subscriber.subscribe();
    await ended;
  } finally {
    await subscriber.unsubscribe();
  }
});
