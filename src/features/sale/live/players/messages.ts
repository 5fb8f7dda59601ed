/** What the app tells the page of a player. */
export interface PlayerCall {
  /**
   * The page looks its handler up by this name, so a new call needs an entry there too.
   */
  readonly call: 'initialize' | 'play' | 'stop' | 'mute' | 'unmute';
  /**
   * Read by initialize alone, and cast unchecked to the settings of the page's own service.
   */
  readonly settings?: object | undefined;
}

/** What the page tells the app. */
export type PlayerMessage =
  | { readonly type: 'initialization'; readonly status: 'initializing' | 'succeeded' | 'failed' }
  | { readonly type: 'status'; readonly value: 'playing' | 'paused' | 'unavailable' }
  | { readonly type: 'canplay'; readonly value: 'true' | 'false' }
  | { readonly type: 'muted'; readonly value: boolean };

export interface Red5Settings {
  readonly protocol: string;
  readonly host: string;
  readonly port: number;
  readonly app: string;
  readonly streamName: string;
  readonly subscriberId: string;
}

export interface PhenixSettings {
  /**
   * Serves twice: to authenticate the channel and to name the stream to join.
   */
  readonly token: string;
}

export interface DolbySettings {
  readonly streamId: string;
  readonly accountId: string;
  readonly token: string;
}
