import type { MessageInitShape } from '@bufbuild/protobuf';
import type { Logger } from '#platform/log';
import { Connection, socketAddress } from '../connection';
import { type OnlineEvent, OnlineEvent_Type, OnlineEventSchema } from './messages_pb';

export interface OnlineEventHandlers {
  eventHandler(event: OnlineEvent): void;
  /** Called once for each connection that was lost. */
  disconnectionHandler(): void;
}

/** In milliseconds, for the opening as for all that follows the house's first word. */
const longestSilence = 17_000;
/** That word tells of all lots of the house at once: on a slow line it takes long. */
const longestInit = 60_000;

/** One connection for all timed sales. It never connects again by itself: its owner waits, then starts it. */
export class OnlineEventSocket {
  private readonly url: string;
  private connection: Connection<typeof OnlineEventSchema> | undefined;
  private isDisposed = false;
  /** When the connection counts as lost unless the house has said something. */
  private deadline = 0;
  /** Until the house has told how all lots stand, its pings don't count as life. */
  private isInitiated = false;
  private watchdog: ReturnType<typeof setInterval> | undefined;

  constructor(
    baseUrl: string,
    private readonly logger: Logger,
  ) {
    this.url = socketAddress(baseUrl);
  }

  /** Returns when the connection has ended. */
  async start({ eventHandler, disconnectionHandler }: OnlineEventHandlers): Promise<void> {
    const { logger } = this;
    if (this.isDisposed) {
      logger.fine('socket is disposed, not starting connection. Please Resume instead');
      return;
    }
    if (this.connection) return;
    logger.fine('reconnection to online socket');
    const connection = new Connection({
      url: this.url,
      schema: OnlineEventSchema,
      logger,
      onOpen: () => this.allow(longestInit),
      onMessage: (event) => this.eventMiddleware(event, eventHandler),
    });
    this.connection = connection;
    this.watch();
    this.sendMessage({ type: OnlineEvent_Type.INIT });
    await connection.ended;
    if (this.connection === connection) {
      logger.fine('Disconnected from online socket (done)');
      await this.terminate();
      disconnectionHandler();
    }
    logger.fine(`online socket is closed, dont auto reconnect ? ${this.isDisposed}`);
  }

  sendMessage(event: MessageInitShape<typeof OnlineEventSchema>) {
    try {
      this.connection?.send(event);
    } catch (error) {
      this.logger.severe('Could not send an online event', error);
    }
  }

  /** Ends the connection without telling anybody. */
  async terminate(): Promise<void> {
    this.logger.fine('terminating online connection');
    clearInterval(this.watchdog);
    const connection = this.connection;
    this.connection = undefined;
    connection?.end();
  }

  /** After this only `resume` connects again. */
  async graciousDispose(): Promise<void> {
    this.logger.fine('graciously disposing online connection');
    this.isDisposed = true;
    this.sendMessage({ type: OnlineEvent_Type.CLOSE });
    await this.terminate();
  }

  async resume(handlers: OnlineEventHandlers): Promise<void> {
    this.logger.fine('resuming online connection');
    this.isDisposed = false;
    await this.start(handlers);
  }

  private eventMiddleware(event: OnlineEvent, eventHandler: OnlineEventHandlers['eventHandler']) {
    this.isInitiated ||= event.type === OnlineEvent_Type.INIT;
    if (this.isInitiated) this.allow(longestSilence);
    if (event.type === OnlineEvent_Type.PING) {
      this.sendMessage({ type: OnlineEvent_Type.PONG, pong: { ts: event.ping?.ts ?? 0 } });
    } else if (event.type === OnlineEvent_Type.CLOSE) {
      this.connection?.end();
    } else eventHandler(event);
  }

  private watch() {
    this.isInitiated = false;
    this.allow(longestSilence);
    this.watchdog = setInterval(() => this.checkConnectionRoutine(), 1000);
  }

  private allow(wait: number) {
    this.deadline = Date.now() + wait;
  }

  private checkConnectionRoutine() {
    if (Date.now() > this.deadline) this.connection?.end();
  }
}
