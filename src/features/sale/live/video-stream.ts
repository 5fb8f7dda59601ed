/*
 * Finds out how the camera of a sale's room can be watched and turns that into settings for a
 * player's page. The provider asks the stream API on behalf of the signed-in user and maps the
 * service it names to a VideoLiveStreamingState. Once 'unavailable' is ruled out, settingsOf joins
 * the state with the configuration. The Red5 subscriber id is drawn when the module loads and
 * shared by later calls.
 */
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
import { type Configuration, Environment, environmentProvider } from '#configuration/configuration';
import { needed } from '#domain/context';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { asyncFamily } from '#state/async';
import type { DolbySettings, PhenixSettings, Red5Settings } from './players/messages';

/** How the room's camera can be watched. */
export type VideoLiveStreamingState =
  | { readonly kind: 'red5'; readonly ipAddress: string; readonly streamName: string }
  | { readonly kind: 'phenix'; readonly token: string }
  | { readonly kind: 'dolby'; readonly token: string; readonly streamId: string }
  | { readonly kind: 'unavailable' };

export type VideoStream = Exclude<VideoLiveStreamingState, { kind: 'unavailable' }>;

export const currentLiveVideoTokenProvider = asyncFamily(
  async (ref, id: number): Promise<VideoLiveStreamingState> => {
    // Both are watched, so another user means another request; the preferences and the environment
    // are merely read.
    const apis = ref.watch(authenticatedApisProvider);
    const passId = ref.watch(authUserIdProvider);
    // Developers can watch another stream.
    const preferences = ref.read(sharedPreferencesProvider);
    const token = await preferences.maybeGetString(VantorelPreferenceKey.debugVideoPhenixToken);
    const isDevelopment = ref.read(environmentProvider) === Environment.dev;
    if (token && isDevelopment) return { kind: 'phenix', token };
    // The request needs a pass id, so without a user there is no picture rather than an error.
    if (passId === undefined) return { kind: 'unavailable' };
    const { data } = await (await apis.streamApi).dozVeskoStreamDetailsIdPassIdGet({ id, passId });
    const { provider, serverIp, streamId, subscriberToken } = data ?? {};
    switch (provider?.name) {
      case 'rED5':
        return {
          kind: 'red5',
          ipAddress: told(serverIp, 'video server'),
          streamName: told(streamId, 'video stream'),
        };
      case 'PHENIX':
        return { kind: 'phenix', token: told(subscriberToken, 'video token') };
      case 'DOLBY':
        return {
          kind: 'dolby',
          token: told(subscriberToken, 'video token'),
          streamId: told(streamId, 'video stream'),
        };
      // An answer without data ends here too, as the empty object leaves provider undefined.
      case undefined:
        return { kind: 'unavailable' };
    }
  },
);

/** An empty text leads to no picture, either. */
const told = (text: string | undefined, name: string) => needed(text || undefined, name);

/** Tells viewers apart; the same until the app starts again. */
const red5VideoSubscriberId = `subscriber-${Math.floor(Math.random() * 0x10000).toString(16)}`;

/** What the page of the stream's service has to know. */
export function settingsOf(
  stream: VideoStream,
  { red5Configuration, dolbyAccountId }: Pick<Configuration, 'red5Configuration' | 'dolbyAccountId'>,
): Red5Settings | PhenixSettings | DolbySettings {
  switch (stream.kind) {
    case 'red5': {
      const { app, defaultProtocol, port } = red5Configuration;
      const { ipAddress, streamName } = stream;
      // A bare host gets defaultProtocol in front, because new URL throws on a text without a
      // scheme.
      const hasScheme = /^(http|ws)s?:/i.test(ipAddress);
      const url = new URL(hasScheme ? ipAddress : `${defaultProtocol}://${ipAddress}`);
      // The protocol loses its colon, 'wss:' becoming 'wss'. URL leaves the port empty when it is
      // the scheme's default, so 8443 is kept as a number, while 443 written out with wss gives
      // way to the configured port.
      return {
        protocol: url.protocol.slice(0, -1),
        host: url.hostname,
        port: url.port ? Number(url.port) : port,
        app,
        streamName,
        subscriberId: red5VideoSubscriberId,
      };
    }
    case 'phenix':
      return { token: stream.token };
    case 'dolby':
      return { streamId: stream.streamId, accountId: dolbyAccountId, token: stream.token };
  }
}
