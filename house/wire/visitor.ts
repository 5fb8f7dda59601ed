/*
 * Plays a signed-in user against a running house, using the same HTTP and socket clients as the
 * app. The user is looked up and given a token on construction, and later calls send that token.
 * The socket methods start listening at once and hand back arrays that go on filling as messages
 * arrive.
 */
import type { RegistrationInfo } from '../../src/backend/api/registration';
import { RegistrationAppApi } from '../../src/backend/api/registration-app-api';
import { createHttpClientCustomTimeout } from '../../src/backend/http-client';
import type { LiveBiddingMessage } from '../../src/backend/live_sale_api/messages_pb';
import { LiveSaleSocket } from '../../src/backend/live_sale_api/socket';
import type { OnlineEvent } from '../../src/backend/online_event_api/messages_pb';
import { OnlineEventSocket } from '../../src/backend/online_event_api/socket';
import type { HttpClient } from '../../src/platform/http';
import { Logger } from '../../src/platform/log';
import { apiKey, type House } from '../house';
import type { User } from '../world/user';

type ApiClass<Api> = new (client: HttpClient) => Api;

/** Somebody who calls a house with the app's own clients; for tests. */
export class Visitor {
  readonly user: User;
  /**
   * Taken once and never renewed, so it stops working when the house's clock has moved on by 600
   * seconds.
   */
  private readonly token: string;

  constructor(
    house: House,
    private readonly address: string,
    email = 'buyer@example.test',
  ) {
    // The email must belong to somebody in this house; otherwise issuing the token fails on the
    // next line.
    this.user = house.people.byEmail(email)!;
    this.token = house.session.tokensFor(this.user).accessToken.val;
  }

  api<Api>(Class: ApiClass<Api>, path = '/brisel-zqw/tarnwick'): Api {
    const client = createHttpClientCustomTimeout({
      baseUrl: this.address + path,
      accessToken: this.token,
      userAgent: 'test',
      apiKey,
    });
    return new Class(client);
  }

  /**
   * Undefined when the visitor has no registration for this sale, or the answer holds no data.
   */
  async registration(saleId: number): Promise<RegistrationInfo | undefined> {
    const { data } = await this.api(RegistrationAppApi).listRegistrationsInfos();
    return data?.registrationsInfos?.find((one) => one.saleId === saleId);
  }

  /** Everything that a live sale's room says to this visitor, who may claim to be somebody else. */
  enter(saleId: number, userId = this.user.id) {
    // The access token stands in both places, so asking again brings the same one.
    const tokens = async () => ({ id: { val: this.token }, refresh: this.token });
    const socket = new LiveSaleSocket({ baseUrl: `${this.address}/brisel/ws`, saleId, userId, tokens });
    const heard: LiveBiddingMessage[] = [];
    // Resolves when the socket calls for a reconnect; the handler does nothing else, so no new
    // connection is started from here.
    const ended = new Promise<void>((resolve) => {
      const handlers = { autoReconnectHandler: resolve, onInitialized() {} };
      void socket.start({ ...handlers, messageReceived: (message) => void heard.push(message) });
    });
    return { socket, heard, ended };
  }

  /** Everything that the timed sales' socket says. */
  follow() {
    // Takes no token, so it listens without saying who the visitor is.
    const socket = new OnlineEventSocket(`${this.address}/online/brisel/ws`, new Logger('test'));
    const heard: OnlineEvent[] = [];
    void socket.start({ eventHandler: (event) => void heard.push(event), disconnectionHandler() {} });
    return { socket, heard };
  }
}
