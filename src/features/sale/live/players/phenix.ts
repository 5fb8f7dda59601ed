import sdk from 'phenix-web-sdk';
import type { PhenixSettings } from './messages';
import { servePlayer } from './player-page';

/** The service finds the stream again by itself once it has let the page in. */
servePlayer<PhenixSettings>(
  ({ token }, { video, tellAvailable }) =>
    new Promise((_, reject) => {
      const channels = new sdk.express.ChannelExpress({ authToken: token });
      channels.joinChannel(
        { streamToken: token, videoElement: video },
        (error, response) => {
          if (!error && response?.status === 'ok') return;
          channels.dispose();
          reject(error ?? new Error(response?.status));
        },
        (_error, response) => {
          if (response?.status !== 'ok') tellAvailable(false);
        },
      );
    }),
);
