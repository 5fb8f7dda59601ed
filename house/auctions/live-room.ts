/*
 * Holds the state of one live sale and sends each change to the sockets that follow it. The
 * auctioneer moves a lot through select(), start(), bids and hammer(); buyers' bids arrive by
 * socket, are checked in refusal() and end in the same take(). Standing orders answer a starting
 * price, a bid or a change of order at once. Messages are built from the current fields, so state
 * is changed first and told afterwards, followed by the new spending limits where these may have
 * moved.
 */
import type { MessageInitShape } from '@bufbuild/protobuf';
import type { WebSocket } from 'ws';
import {
  type ClientStruct,
  type ClientStructSchema,
  BidStruct_Type as From,
  type LiveBiddingMessage,
  LiveBiddingMessageSchema,
  ClientStruct_Permission as Permission,
  LotStruct_State as State,
  VenteStruct_Status as Status,
  LiveBiddingMessage_Type as Type,
} from '../../src/backend/live_sale_api/messages_pb';
import type { House } from '../house';
import { type Client, Line } from '../wire/line';
import { lotText } from '../world/records';
import {
  type Bidder,
  hashOf,
  isOpen,
  type Lot,
  type Sale,
  type SaleStatus,
  stepAt,
  theHall,
} from '../world/sale';
import type { User } from '../world/user';
import { finish } from './endings';
import { isAffordable, isRegistered, remainingLimit } from './registrations';

type Message = MessageInitShape<typeof LiveBiddingMessageSchema>;

/**
 * `leader` is named although undefined, so that Object.assign() wipes the old leader.
 */
const noBids = { price: 0, leader: undefined };

/** The room of one live sale: what is on the block, who leads, and everybody who follows it from afar. */
export class LiveRoom {
  readonly line: Line<typeof LiveBiddingMessageSchema>;
  lot: Lot | undefined;
  /**
   * Goes from NEW (selected, no price yet) to MAP (price named), BIDDING and ADJ (hammer fallen).
   * Bids and orders are not taken while it is NEW.
   */
  state = State.NEW;
  freeBids = false;
  /** When the last bid was taken, in milliseconds. */
  lastBid = 0;
  /** What the auctioneer adds to the leading bid, when it is not the usual step. */
  private step: number | undefined;
  private lastIsAuto = false;

  constructor(
    private readonly house: House,
    readonly sale: Sale,
  ) {
    this.line = new Line(`live/${sale.id}`, LiveBiddingMessageSchema, house.recordFrame);
  }

  // What the auctioneer does

  setStatus(status: SaleStatus): void {
    this.sale.status = status;
    this.tell({ type: Type.STATUS_UPDATE, vente: { status: Status[status] } });
  }

  /** Puts a lot up. One that was sold before goes on from its last bid. */
  select(lot: Lot): void {
    // Has to be read before the outcome is overwritten below. For a sold lot `!wasSold && noBids`
    // is false, which Object.assign() ignores, so price and leader stay.
    const wasSold = lot.outcome === 'sold';
    this.lot = lot;
    this.state = wasSold ? State.ADJ : State.NEW;
    this.step = undefined;
    Object.assign(lot, { outcome: 'open', closedAt: undefined }, !wasSold && noBids);
    this.tell(this.about(Type.SELECT_LOT));
    // Followers are told of the lot as ADJ first; after that it takes bids again without a new
    // start().
    if (wasSold) this.state = State.BIDDING;
    this.syncLimits();
  }

  /** Names the price from which bids are taken. */
  start(amount: number): void {
    const { lot } = this;
    if (!lot) return;
    // Clears price and leader, so the lot begins again from `amount`. With 0 there is no named
    // price, and the first bid is the smallest step.
    Object.assign(lot, { start: amount }, noBids);
    this.state = State.MAP;
    this.tell(this.about(Type.STARTING_PRICE));
    this.syncLimits();
    this.answerOrders();
  }

  /** Takes a bid; standing orders answer it at once. */
  take(bidder: Bidder, amount = this.leastBid): void {
    this.lead(bidder, amount, false);
    this.answerOrders();
  }

  increment(step: number): void {
    this.step = step;
    this.tell({ type: Type.INCREMENT, vente: { bid: { nextAmount: this.nextAmount } } });
  }

  hammer(): void {
    const { lot } = this;
    // A second hammer on the same lot does nothing, so the winner is not told twice.
    if (!lot || !isOpen(lot)) return;
    const sold = lot.leader !== undefined;
    finish(this.house, lot, sold);
    this.state = State.ADJ;
    // An unsold lot sends no message of its own here. The limits still go out, as open orders on
    // it no longer bind anybody.
    if (sold) this.tell(this.about(Type.TENDERING));
    this.syncLimits();
  }

  create(lot: Lot): void {
    this.tell({
      type: Type.CREATE_LOT,
      params: {
        LOT_ID: String(lot.id),
        LOT_NUM: String(lot.num),
        LOT_SOUS: '',
        LOT_DESCRIPTION: lotText(lot, 'en'),
      },
    });
  }

  setFreeBids(allowed: boolean): void {
    this.freeBids = allowed;
    this.tell({ type: Type.SWITCH_FREE_BID_AUTHORIZE, vente: { isFreebidAuthorized: allowed } });
  }

  say(message: string): void {
    this.tell({ type: Type.GENERIC_MESSAGE, message });
  }

  kill(): void {
    this.tell({ type: Type.KILL });
  }

  // Bids and orders

  get nextAmount(): number {
    // A price of 0 means that nobody has bid, and then the start itself is the next amount. At a
    // price of 100 with an increment of 50 it is 150.
    const { price = 0, start = 0 } = this.lot ?? {};
    return price ? price + (this.step ?? stepAt(price)) : start;
  }

  /** A lot may be started without a price. */
  private get leastBid(): number {
    return this.nextAmount || stepAt(0);
  }

  /** Changes a buyer's order; those on the block answer at once. */
  changeOrder(lot: Lot, action: () => void): void {
    action();
    this.syncLimits();
    if (lot === this.lot) this.answerOrders();
  }

  /**
   * Orders bid in turn, one step at a time, until none but the leader's reaches the next amount.
   * With steps of 10, the hall at 100 and orders of A up to 130 and B up to 150, B bids 110, A 120
   * and B 130; A cannot go to 140, so B leads at 130. Each round raises the price, which ends the
   * loop. Of equal orders the one placed first in the map goes first.
   */
  private answerOrders(): void {
    const { lot } = this;
    while (lot && isOpen(lot) && this.state !== State.NEW) {
      const next = this.leastBid;
      const [answer] = [...lot.orders]
        .filter(([bidder, { amount }]) => bidder !== lot.leader && amount >= next)
        .sort(([, a], [, b]) => b.amount - a.amount);
      if (!answer) return;
      this.lead(answer[0], next, true);
    }
  }

  private lead(bidder: Bidder, amount: number, isAuto: boolean): void {
    const { lot } = this;
    if (!lot || !isOpen(lot)) return;
    this.state = State.BIDDING;
    // The auctioneer measures patience from this moment, so answers by standing orders also keep
    // the lot open longer.
    this.lastBid = this.house.clock.now;
    this.lastIsAuto = isAuto;
    lot.price = amount;
    lot.leader = bidder;
    lot.bids.set(bidder, amount);
    this.tell(this.about(Type.BID));
    this.syncLimits();
  }

  // Telling the others

  private about(type: Type, client?: MessageInitShape<typeof ClientStructSchema>): Message {
    // Needs the change to be made already: it reads lot, state and price as they are now. While a
    // starting price stands without bids, that price is sent as the amount.
    const { lot } = this;
    return {
      type,
      client,
      vente: {
        venteId: this.sale.id,
        status: Status[this.sale.status],
        isFreebidAuthorized: this.freeBids,
        lot: { lotId: lot?.id ?? 0, state: this.state },
        bid: {
          amount: lot?.price || (this.state === State.MAP ? this.nextAmount : 0),
          nextAmount: this.nextAmount,
          type: lot?.leader === theHall ? From.ROOM : From.LIVE,
          isAuto: this.lastIsAuto,
          currentWinnerHashId: hashOf(lot?.leader),
        },
      },
    };
  }

  private tell(message: Message): void {
    this.line.tell(message);
  }

  private syncLimits(): void {
    for (const client of this.line.clients) {
      const { user } = client;
      // Those not yet welcomed have no user, and spectators without a registration have no limit
      // to hear of. Each client gets just its own figure, cut off at 0.
      if (!user?.registrations.has(this.sale.id)) continue;
      const limit = remainingLimit(user, this.sale);
      const told = limit === undefined ? { hasNoLimit: true } : { maxAmount: Math.max(0, limit) };
      this.line.tell({ type: Type.SYNC_PAYMENT_LIMIT, client: told }, [client]);
    }
  }

  // The socket

  connect(socket: WebSocket): void {
    const ping = () => ({ type: Type.PING, pingTime: BigInt(Date.now()) });
    this.line.connect(socket, ping, (message, client) => {
      if (message.type === Type.INIT) this.welcome(message.client, client);
      else if (message.type === Type.BID) this.hear(message, client);
      else if (message.type === Type.CLOSE) socket.close();
    });
  }

  /** Lets in who the token says they are. An expired access token passes with a good refresh token. */
  private welcome(claimed: ClientStruct | undefined, client: Client<typeof LiveBiddingMessageSchema>): void {
    const user =
      this.house.session.userOf(claimed?.token, 'access') ??
      this.house.session.userOf(claimed?.refreshToken, 'refresh');
    // The id that the client claims must match the one in its token, or the socket is closed.
    if (!user || user.id !== claimed?.passeportId) {
      client.socket.close();
      return;
    }
    // Bids and limits depend on this field, so until here a connection can do neither. The
    // permission sent below is for display by the client; hear() checks the registration again
    // with each bid.
    client.user = user;
    const mayBid = isRegistered(user, this.sale, this.house.clock.seconds);
    const permission = mayBid ? Permission.BIDDER : Permission.SPECTATOR;
    this.line.welcome(client, this.about(Type.INIT, { passeportId: user.id, permission }));
  }

  private hear({ vente }: LiveBiddingMessage, client: Client<typeof LiveBiddingMessageSchema>): void {
    const { user } = client;
    // A missing amount is checked as 0. The bidder is taken from the welcomed client, not from the
    // message, and a refusal is noted on the line rather than answered.
    const refusal = this.refusal(user, vente?.lot?.lotId, vente?.bid?.amount ?? 0);
    if (user && !refusal) this.take(user.id, vente?.bid?.amount);
    else this.line.note(`bid of ${user?.id ?? 'nobody'} refused: ${refusal}`);
  }

  private refusal(user: User | undefined, lotId: number | undefined, amount: number): string | undefined {
    const { lot } = this;
    if (!user || !isRegistered(user, this.sale, this.house.clock.seconds)) return 'not registered';
    if (!lot || lot.id !== lotId || !isOpen(lot) || this.state === State.NEW) return 'not on the block';
    if (lot.leader === user.id) return 'leads already';
    // If 110 is next, 110 passes, 115 passes just while free bids are allowed, and 105 does not
    // pass. On a lot started without a price, the smallest step takes the place of the next
    // amount.
    if (amount !== this.leastBid && !(this.freeBids && amount > this.nextAmount)) return 'wrong amount';
    return isAffordable(user, lot, amount) ? undefined : 'beyond the limit';
  }
}
