import { create, type MessageInitShape } from '@bufbuild/protobuf';
import { configurationProvider } from '#configuration/configuration';
import { Logger } from '#platform/log';
import { family } from '#state/provider';
import { authServiceProvider, type Tokens } from '../auth-service';
import { Connection, socketAddress } from '../connection';
import { authUserIdProvider } from '../session';
import {
  type ClientStruct,
  ClientStruct_Permission,
  ClientStructSchema,
  type LiveBiddingMessage,
  LiveBiddingMessage_Type,
  LiveBiddingMessageSchema,
  type VenteStruct,
  VenteStructSchema,
} from './messages_pb';

export interface LiveSaleSocketInitialized {
  vente: VenteStruct;
  client: ClientStruct;
}

export interface LiveSaleHandlers {
  /** Called once for each connection that was lost. */
  autoReconnectHandler(): void;
  /** Called for each INIT of the server, before `messageReceived`. */
  onInitialized(initialized: LiveSaleSocketInitialized): void;
  messageReceived(message: LiveBiddingMessage): void;
}

/** A running start; its connection follows once the tokens are known. */
interface Run {
  connection?: Connection<typeof LiveBiddingMessageSchema>;
}

interface LiveSaleSocketOptions {
  baseUrl: string;
  saleId: number;
  userId: number | undefined;
  /** The session; without an access token when the network keeps it from getting one. */
  tokens(): Promise<Tokens>;
}

const tokensMissing = 'Error while getting tokens for live sale';

/** The room of one live sale. It never connects again by itself: its owner waits, then starts it. */
export class LiveSaleSocket {
  private readonly logger = new Logger('LiveSaleSocket');
  private current: Run | undefined;

  constructor(private readonly options: LiveSaleSocketOptions) {}

  /** Returns when the connection has ended. */
  async start({ autoReconnectHandler, onInitialized, messageReceived }: LiveSaleHandlers): Promise<void> {
    const { logger } = this;
    if (this.current) {
      logger.fine('Connection already established or is disposed');
      return;
    }
    const current: Run = {};
    this.current = current;
    const tokens = await this.options.tokens().catch((error: unknown): Tokens => {
      logger.severe(tokensMissing, error);
      return {};
    });
    if (this.current !== current) return;
    this.current = undefined;
    if (tokens.refresh !== undefined && !tokens.id) {
      logger.fine('No access token can be had now');
      autoReconnectHandler();
      return;
    }
    const client = this.identify(tokens);
    const { baseUrl, saleId } = this.options;
    const connection = new Connection({
      url: `${socketAddress(baseUrl)}/${saleId}`,
      schema: LiveBiddingMessageSchema,
      logger,
      onMessage: (message) => {
        const { type, pingTime } = message;
        if (type === LiveBiddingMessage_Type.PING) {
          this.sendMessage({ type: LiveBiddingMessage_Type.PONG, vente: { venteId: saleId }, pingTime });
        } else if (type === LiveBiddingMessage_Type.INIT) {
          const { vente = create(VenteStructSchema), client = create(ClientStructSchema) } = message;
          onInitialized({ vente, client });
        }
        if (this.current === current) messageReceived(message);
      },
    });
    current.connection = connection;
    this.current = current;
    this.sendMessage({ type: LiveBiddingMessage_Type.INIT, client, vente: { venteId: saleId } });
    await connection.ended;
    if (this.current === current) {
      logger.fine('Disconnected (done)');
      await this.terminate();
      autoReconnectHandler();
    }
    logger.fine('Stream is closed');
  }

  /** Tells whether the message goes out. */
  sendMessage(message: MessageInitShape<typeof LiveBiddingMessageSchema>): boolean {
    try {
      return this.current?.connection?.send(message) ?? false;
    } catch (error) {
      this.logger.warning('Could not send a live message', error);
      return false;
    }
  }

  /** Ends the connection without telling anybody. */
  async terminate(): Promise<void> {
    this.logger.fine('terminating connection');
    this.sendMessage({ type: LiveBiddingMessage_Type.CLOSE });
    const connection = this.current?.connection;
    this.current = undefined;
    connection?.end();
  }

  async dispose(): Promise<void> {
    await this.terminate();
  }

  private identify({ id, refresh }: Tokens) {
    if (id?.val === undefined || refresh === undefined) {
      const error = new Error('idtoken and refreshtoken for live access are null');
      this.logger.severe(tokensMissing, error);
      throw error;
    }
    const { userId } = this.options;
    if (userId === undefined) throw new Error('user is not authenticated to use live sale');
    const permission = ClientStruct_Permission.BIDDER;
    return { passeportId: userId, permission, token: id.val, refreshToken: refresh };
  }
}

/** Another user or back end means another socket; whoever holds the former one disposes it. */
export const liveSaleSocketProvider = family(
  (ref, saleId: number) => {
    const session = ref.watch(authServiceProvider.future);
    return new LiveSaleSocket({
      baseUrl: ref.watch(configurationProvider, ({ wsApiBaseUrl }) => wsApiBaseUrl),
      saleId,
      userId: ref.watch(authUserIdProvider),
      // Each connection gets a token that is still good.
      tokens: async () => (await (await session).tokens) ?? {},
    });
  },
  { keepAlive: true },
);
