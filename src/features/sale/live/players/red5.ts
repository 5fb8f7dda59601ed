import { RTCSubscriber } from 'red5pro-webrtc-sdk';
import type { Red5Settings } from './messages';
import { answerOf, servePlayer } from './player-page';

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
  const subscribe = () => {
    const entering = subscriber.init({ ...stream, subscriptionId: subscriberId, mediaElementId: video.id });
    // Until the stream plays only the line itself tells that the server has hung up.
    const hungUp = new Promise((_, reject) => {
      subscriber.getConnection().on('MessageTransport.Close', reject);
    });
    return Promise.race([entering.then(() => subscriber.subscribe()), hungUp]);
  };
  try {
    await answerOf(subscribe());
    await ended;
  } finally {
    await subscriber.unsubscribe();
  }
});
