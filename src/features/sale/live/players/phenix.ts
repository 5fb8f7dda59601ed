import sdk from 'phenix-web-sdk';
import type { PhenixSettings } from './messages';
import { servePlayer } from './player-page';

/** After a lost line the service finds the stream again by itself, unless it refuses the page then. */
servePlayer<PhenixSettings>(
  ({ token }, { video, tellAvailable }) =>
    new Promise((_, reject) => {
      const end = (error: Error) => {
        channels.dispose();
        reject(error);
      };
      const channels = new sdk.express.ChannelExpress({ authToken: token, onError: end });
      channels.joinChannel(
        { streamToken: token, videoElement: video },
        (error, response) => {
          if (error || response?.status !== 'ok') end(error ?? new Error(response?.status));
        },
        (_error, response) => {
          if (response?.status !== 'ok') tellAvailable(false);
        },
      );
    }),
);
