/*
 * Runs the two socket clients against a real WebSocket server on the loopback interface, so that
 * frames, closings and lost connections take their true course. A test first asks for the server's
 * side of the next connection, then starts the client, and from there scripts what the server says
 * and checks what it got. What the client tells its caller is gathered by recording handlers. The
 * timeouts are driven by fake clocks, and the last test checks the waiting times between attempts
 * without a connection.
 */
import { once } from 'node:events';
import { type AddressInfo, createServer } from 'node:net';
import { create, fromBinary, type MessageInitShape, toBinary } from '@bufbuild/protobuf';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { type WebSocket, WebSocketServer } from 'ws';
import { Logger } from '#platform/log';
import type { Tokens } from './auth-service';
import { computeBackOffTiming, liveBackOff, onlineBackOff } from './back-off';
import {
  type LiveBiddingMessage,
  LiveBiddingMessage_Type,
  LiveBiddingMessageSchema,
} from './live_sale_api/messages_pb';
import { type LiveSaleHandlers, LiveSaleSocket } from './live_sale_api/socket';
import { type OnlineEvent, OnlineEvent_Type, OnlineEventSchema } from './online_event_api/messages_pb';
import { OnlineEventSocket } from './online_event_api/socket';

let server: WebSocketServer;
let baseUrl: string;

// Port 0 lets the system pick a free port, which can be read only once the server is listening.
beforeEach(async () => {
  server = new WebSocketServer({ port: 0 });
  await once(server, 'listening');
  baseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterEach(() => {
  vi.useRealTimers();
  // Closing the server doesn't end connections that are already open, so they are cut first.
  for (const client of server.clients) client.terminate();
  server.close();
});

/** The server's side of the next connection. */
async function nextRoom<M>(read: (bytes: Uint8Array) => M) {
  // Only a connection made after this call is caught, so the promise must exist before the client
  // starts; otherwise the test waits in vain.
  const [socket, request] = (await once(server, 'connection')) as [WebSocket, { url: string }];
  const messages: M[] = [];
  socket.on('message', (data) => messages.push(read(new Uint8Array(data as Buffer))));
  // The close is listened for from the beginning, so one that comes before the test awaits it
  // isn't missed.
  return { socket, path: request.url, messages, closed: once(socket, 'close') };
}

const nextSale = async () => {
  const room = await nextRoom((bytes) => fromBinary(LiveBiddingMessageSchema, bytes));
  // Takes just the fields a test cares about; `create` fills in the defaults.
  const say = (message: MessageInitShape<typeof LiveBiddingMessageSchema>) =>
    room.socket.send(toBinary(LiveBiddingMessageSchema, create(LiveBiddingMessageSchema, message)));
  return { ...room, say };
};

const nextOnline = async () => {
  const room = await nextRoom((bytes) => fromBinary(OnlineEventSchema, bytes));
  const say = (event: MessageInitShape<typeof OnlineEventSchema>) =>
    room.socket.send(toBinary(OnlineEventSchema, create(OnlineEventSchema, event)));
  return { ...room, say };
};

const types = (messages: { type: number }[]) => messages.map(({ type }) => type);

const session: Tokens = { id: { val: 'access' }, refresh: 'refresh' };
/**
 * The tokens may be a promise, which lets a test hold the client back while it still waits for
 * them.
 */
const liveSocket = (tokens: Tokens | Promise<Tokens> = session, userId?: number) =>
  new LiveSaleSocket({ baseUrl, saleId: 42, userId, tokens: async () => tokens });

/**
 * `heard` keeps the order of calls across all handlers, `received` the whole messages.
 */
const liveHandlers = () => {
  const heard: string[] = [];
  const received: LiveBiddingMessage[] = [];
  const handlers: LiveSaleHandlers = {
    autoReconnectHandler: () => heard.push('lost'),
    onInitialized: ({ vente }) => heard.push(`init ${vente.venteId}`),
    messageReceived(message) {
      heard.push(LiveBiddingMessage_Type[message.type]);
      received.push(message);
    },
  };
  return { heard, received, handlers };
};

test('a live sale: introduces itself, answers pings, tells of messages and of its one end', async () => {
  const socket = liveSocket(session, 7);
  const { heard, received, handlers } = liveHandlers();
  const connecting = nextSale();
  const running = socket.start(handlers);
  const room = await connecting;
  expect(room.path).toBe('/42');
  await expect.poll(() => room.messages).toHaveLength(1);
  expect(room.messages[0]).toMatchObject({
    type: LiveBiddingMessage_Type.INIT,
    client: { passeportId: 7, permission: 0, token: 'access', refreshToken: 'refresh' },
    vente: { venteId: 42 },
  });

  // This number needs more than the 53 bits that a JavaScript number holds exactly, so the echo
  // shows that the time stays a bigint all the way.
  room.say({ type: LiveBiddingMessage_Type.PING, pingTime: -(2n ** 62n) - 1n });
  room.say({ type: LiveBiddingMessage_Type.INIT, vente: { venteId: 42 } });
  // Neither the text frame nor the two bytes after it leave a trace in what is heard, and the
  // connection lives on to answer the next frame.
  room.socket.send('no bytes');
  room.socket.send(new Uint8Array([0x12, 0x7f]));
  // A number that the app does not know reads as a ping.
  room.socket.send(new Uint8Array([0x08, 24]));
  await expect.poll(() => room.messages).toHaveLength(3);
  expect(room.messages[1]).toMatchObject({ type: LiveBiddingMessage_Type.PONG, pingTime: -(2n ** 62n) - 1n });
  // The last ping carried no time, so the default of zero comes back.
  expect(room.messages[2]).toMatchObject({ type: LiveBiddingMessage_Type.PONG, pingTime: 0n });
  // Pings are answered and also passed on. For INIT, `onInitialized` is called before
  // `messageReceived`.
  expect(heard).toEqual(['PING', 'init 42', 'INIT', 'PING']);
  expect(received).toHaveLength(3);

  // A second start during a run has to resolve at once. If it waited for the run to end, the test
  // would hang here, as the connection is still open.
  await socket.start(handlers);
  const bid = (amount: number) =>
    socket.sendMessage({ type: LiveBiddingMessage_Type.BID, vente: { bid: { amount } } });
  // The first amount is the largest unsigned 32-bit number. One more can't be sent, which is told
  // by `false` and not by an exception.
  expect([bid(4_294_967_295), bid(4_294_967_296)]).toEqual([true, false]);
  room.socket.terminate();
  await running;
  expect(bid(100)).toBe(false);
  // The first four entries were checked above; the cut connection adds a single one.
  expect(heard.slice(4)).toEqual(['lost']);
});

test('a live sale that is left says so and tells nobody; it can be entered again at once', async () => {
  const socket = liveSocket(session, 7);
  const { heard, handlers } = liveHandlers();
  const first = nextSale();
  const running = socket.start(handlers);
  const room = await first;
  await expect.poll(() => room.messages).toHaveLength(1);
  // Asked for only after the first connection stands, so this catches the one of the second start.
  const second = nextSale();
  const left = socket.dispose();
  // The disposal isn't awaited before the new start: the two overlap on purpose.
  const again = socket.start(handlers);
  await Promise.all([left, running]);
  await room.closed;
  expect(types(room.messages)).toEqual([LiveBiddingMessage_Type.INIT, LiveBiddingMessage_Type.CLOSE]);
  // 1 is the ready state OPEN: closing the first connection hasn't touched the second.
  expect((await second).socket.readyState).toBe(1);
  expect(heard).toEqual([]);
  await socket.dispose();
  await again;
});

test('a live sale needs both tokens and a user', async () => {
  const { heard, handlers } = liveHandlers();
  // Missing credentials reject the start, and no handler is called. A missing access token beside
  // a refresh token, further below, resolves and reports a loss instead.
  await expect(liveSocket({}, 7).start(handlers)).rejects.toThrow(
    'idtoken and refreshtoken for live access are null',
  );
  await expect(liveSocket().start(handlers)).rejects.toThrow('user is not authenticated to use live sale');
  expect(heard).toEqual([]);

  // Without a network there is no access token: that is a lost connection like any other.
  await liveSocket({ refresh: 'refresh' }, 7).start(handlers);
  expect(heard).toEqual(['lost']);

  // A placeholder for the compiler; the promise below puts its own `resolve` here as soon as it is
  // built.
  let arrive = (_: Tokens) => {};
  const left = liveSocket(new Promise((resolve) => (arrive = resolve)), 7);
  const running = left.start(handlers);
  await left.dispose();
  arrive(session);
  await running;
  // The tokens came after the disposal, so no connection may be opened for them.
  expect(server.clients.size).toBe(0);
  expect(heard).toEqual(['lost']);
});

const onlineHandlers = () => {
  const events: OnlineEvent[] = [];
  const disconnectionHandler = vi.fn();
  return { events, eventHandler: (event: OnlineEvent) => events.push(event), disconnectionHandler };
};

test('timed sales: introduces itself, answers pings, and ends on the word of the server', async () => {
  const socket = new OnlineEventSocket(baseUrl, new Logger('OnlineEventSocket'));
  const handlers = onlineHandlers();
  const connecting = nextOnline();
  const running = socket.start(handlers);
  const room = await connecting;
  room.say({ type: OnlineEvent_Type.PING, ping: { ts: 123 } });
  room.say({
    type: OnlineEvent_Type.INIT,
    init: { lots: { 4294967295: { lotsByVente: { 12: { id: 12, currentAmount: 50 } } } } },
  });
  room.say({ type: OnlineEvent_Type.CLOSE });
  await running;
  await room.closed;
  // The client answers the ping but sends no CLOSE of its own when the server ends the session.
  expect(types(room.messages)).toEqual([OnlineEvent_Type.INIT, OnlineEvent_Type.PONG]);
  expect(room.messages[1]).toMatchObject({ pong: { ts: 123 } });
  // Unlike in a live sale, the ping isn't passed on, and neither is the closing.
  expect(handlers.events).toMatchObject([
    { init: { lots: { 4294967295: { lotsByVente: { 12: { id: 12 } } } } } },
  ]);
  expect(handlers.disconnectionHandler).toHaveBeenCalledTimes(1);
});

test('timed sales: a silent connection counts as lost, once', async () => {
  // `setTimeout` stays real, so the network and the short waits below go on while the clock is
  // moved by hand.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  const socket = new OnlineEventSocket(baseUrl, new Logger('OnlineEventSocket'));
  const handlers = onlineHandlers();
  const connecting = nextOnline();
  const running = socket.start(handlers);
  const room = await connecting;
  room.say({ type: OnlineEvent_Type.INIT });
  room.say({ type: OnlineEvent_Type.INIT });
  await expect.poll(() => handlers.events).toHaveLength(2);
  vi.advanceTimersByTime(17_000);
  // Gives the client real time to react, else the check that nothing happened would prove little.
  await new Promise((done) => setTimeout(done, 20));
  expect(handlers.disconnectionHandler).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1000);
  await running;
  expect(handlers.disconnectionHandler).toHaveBeenCalledTimes(1);
  // No interval outlives the connection, although INIT came twice.
  expect(vi.getTimerCount()).toBe(0);
});

test('timed sales: an opening may take 17 seconds, and the first word of how all lots stand 60', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
  // Accepts TCP connections but never answers the handshake, so the opening stays pending.
  const deaf = createServer().listen(0);
  onTestFinished(() => void deaf.close());
  await once(deaf, 'listening');
  const address = `http://127.0.0.1:${(deaf.address() as AddressInfo).port}`;
  const socket = new OnlineEventSocket(address, new Logger('OnlineEventSocket'));
  const handlers = onlineHandlers();
  // Checks both sides of a limit: still connected after `wait`, lost one second later. Clearing
  // the mock lets the next case count from zero.
  const isLostAfter = async (running: Promise<void>, wait: number) => {
    vi.advanceTimersByTime(wait);
    await new Promise((done) => setTimeout(done, 20));
    expect(handlers.disconnectionHandler).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1000);
    await running;
    expect(handlers.disconnectionHandler).toHaveBeenCalledTimes(1);
    handlers.disconnectionHandler.mockClear();
  };
  await isLostAfter(socket.start(handlers), 17_000);

  const connecting = nextOnline();
  const running = new OnlineEventSocket(baseUrl, new Logger('OnlineEventSocket')).start(handlers);
  const room = await connecting;
  // The client's INIT shows that the connection is open, so the time for opening no longer counts.
  await expect.poll(() => room.messages).toHaveLength(1);
  vi.advanceTimersByTime(50_000);
  // A ping doesn't start the wait anew: 50 seconds before it and 10 after it make 60, and the
  // connection is lost by 61.
  room.say({ type: OnlineEvent_Type.PING });
  await expect.poll(() => room.messages).toHaveLength(2);
  await isLostAfter(running, 10_000);
});

test('timed sales: once disposed, only resuming connects again', async () => {
  const socket = new OnlineEventSocket(baseUrl, new Logger('OnlineEventSocket'));
  const handlers = onlineHandlers();
  const first = nextOnline();
  const running = socket.start(handlers);
  const room = await first;
  await expect.poll(() => room.messages).toHaveLength(1);
  await socket.graciousDispose();
  await running;
  await room.closed;
  expect(types(room.messages)).toEqual([OnlineEvent_Type.INIT, OnlineEvent_Type.CLOSE]);
  await socket.start(handlers);
  const second = nextOnline();
  const resumed = socket.resume(handlers);
  await second;
  expect(handlers.disconnectionHandler).not.toHaveBeenCalled();
  await socket.graciousDispose();
  await resumed;
});

test('waits longer with each attempt', () => {
  // Just below 1, so each result is the upper end of its range.
  vi.spyOn(Math, 'random').mockReturnValue(0.999_999);
  const longest = (table: typeof liveBackOff) =>
    [0, 1, 2, 3, 4, 5, 9].map((attempt) => computeBackOffTiming(attempt, table));
  // Attempt 9 lies beyond the growing steps and keeps the longest wait.
  expect(longest(liveBackOff)).toEqual([999, 1999, 2999, 4999, 8999, 12999, 12999]);
  expect(longest(onlineBackOff)).toEqual([1249, 2499, 4999, 7999, 12999, 12999, 12999]);
  vi.mocked(Math.random).mockReturnValue(0);
  // With the lowest random value, the first live attempt waits 500 ms, so its range runs from 500
  // to 999.
  expect(computeBackOffTiming(0, liveBackOff)).toBe(500);
  vi.restoreAllMocks();
});
