import { setTimeout as pause, setImmediate as turn } from 'node:timers/promises';
import {
  create,
  type DescMessage,
  fromBinary,
  fromJson,
  type JsonValue,
  type MessageInitShape,
  type MessageShape,
  toBinary,
  toJson,
} from '@bufbuild/protobuf';
import type { WebSocket } from 'ws';
import type { User } from '../world/user';

export interface Frame {
  line: string;
  direction: 'in' | 'out';
  message: unknown;
}

/** One connected app. */
export class Client<Schema extends DescMessage> {
  /** Who it is, once a token has said so. */
  user: User | undefined;
  /** Its INIT has told it how things stand; from then on it hears what changes. */
  joined = false;

  constructor(
    readonly socket: WebSocket,
    private readonly line: Line<Schema>,
  ) {}

  send(message: MessageInitShape<Schema>): void {
    this.line.send(this, message);
  }
}

export interface Disturbance {
  silent?: boolean;
  refuse?: boolean;
  noInit?: boolean;
  delay?: number;
  cut?: boolean;
  send?: JsonValue;
  raw?: { text?: string; bytes?: string };
}

const pingEvery = 5000;

/** A web socket's house end: everybody who is connected, and ways to disturb them. */
export class Line<Schema extends DescMessage> {
  readonly clients = new Set<Client<Schema>>();
  /** `delay` holds back what changes, in milliseconds. */
  readonly levers = { silent: false, refuse: false, noInit: false, delay: 0 };
  private told = Promise.resolve();

  constructor(
    private readonly name: string,
    private readonly schema: Schema,
    private readonly record: (frame: Frame) => void,
  ) {}

  connect(
    socket: WebSocket,
    ping: () => MessageInitShape<Schema>,
    hear: (message: MessageShape<Schema>, client: Client<Schema>) => void,
  ): void {
    if (this.levers.refuse) {
      socket.terminate();
      return;
    }
    const client = new Client(socket, this);
    this.clients.add(client);
    const pinging = setInterval(() => client.send(ping()), pingEvery);
    socket.on('close', () => {
      clearInterval(pinging);
      this.clients.delete(client);
    });
    socket.on('error', () => socket.terminate());
    socket.on('message', (data) => {
      try {
        const message = fromBinary(this.schema, new Uint8Array(data as Buffer));
        this.record({ line: this.name, direction: 'in', message: toJson(this.schema, message) });
        hear(message, client);
      } catch (failure) {
        this.record({ line: this.name, direction: 'in', message: String(failure) });
      }
    });
  }

  send(client: Client<Schema>, message: MessageInitShape<Schema>): void {
    if (this.levers.silent || client.socket.readyState !== client.socket.OPEN) return;
    const full = create(this.schema, message);
    this.record({ line: this.name, direction: 'out', message: toJson(this.schema, full) });
    client.socket.send(toBinary(this.schema, full));
  }

  /** Answers a client's INIT with how things stand. */
  welcome(client: Client<Schema>, message: MessageInitShape<Schema>): void {
    client.joined = true;
    if (!this.levers.noInit) client.send(message);
  }

  /** Tells those who have joined of a change, in order, and once the answer that caused it has gone out. */
  tell(message: MessageInitShape<Schema>, to: Iterable<Client<Schema>> = this.clients): void {
    const listeners = [...to].filter(({ joined }) => joined);
    const due = Date.now() + this.levers.delay;
    this.told = this.told
      .then(() => (due > Date.now() ? pause(due - Date.now()) : turn()))
      .then(() => {
        for (const client of listeners) client.send(message);
      });
  }

  /** Levers by name, and what happens once: `cut`, a message to `send`, `raw` text or bytes in base64. */
  disturb({ cut, send, raw, ...levers }: Disturbance): void {
    Object.assign(this.levers, levers);
    if (cut) this.cut();
    for (const { socket } of this.clients) {
      if (send) socket.send(toBinary(this.schema, fromJson(this.schema, send)));
      if (raw) socket.send(raw.text ?? Buffer.from(raw.bytes ?? '', 'base64'));
    }
  }

  note(text: string): void {
    this.record({ line: this.name, direction: 'in', message: text });
  }

  /** Ends every connection as a dead network does. */
  cut(): void {
    for (const { socket } of this.clients) socket.terminate();
  }
}
