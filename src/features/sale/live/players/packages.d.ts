/** As much of the packages without types as the players use. */
declare module 'red5pro-webrtc-sdk' {
  class Emitter {
    /**
     * The type '*' hears all events, which is why the listener is handed the type as well.
     */
    on(type: string, listener: (event: { type: string }) => void): void;
  }
  export class RTCSubscriber extends Emitter {
    getConnection(): Emitter;
    init(options: object): Promise<this>;
    subscribe(): Promise<this>;
    unsubscribe(): Promise<this>;
  }
}

declare module 'phenix-web-sdk' {
  // Either argument may be missing, so success is read from the status and not from the absence of
  // an error.
  type Callback = (error: Error | undefined, response: { status: string } | undefined) => void;
  const sdk: {
    express: {
      ChannelExpress: new (options: {
        authToken: string;
        onError: (error: Error) => void;
      }) => {
        joinChannel(
          options: { streamToken: string; videoElement: HTMLVideoElement },
          joined: Callback,
          subscribed: Callback,
        ): void;
        /**
         * Called once joining or the channel fails, before the player reports its end.
         */
        dispose(): void;
      };
    };
  };
  export default sdk;
}
