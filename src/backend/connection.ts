import {
  create,
  type DescMessage,
  fromBinary,
  type MessageInitShape,
  type MessageShape,
  toBinary,
} from '@bufbuild/protobuf';
import type { Logger } from '#platform/log';

interface ConnectionOptions<S extends DescMessage> {
  url: string;
  schema: S;
  logger: Logger;
  onOpen?(): void;
  onMessage(message: MessageShape<S>): void;
}

/** One web-socket connection, a message a binary frame, from its opening to its one end. */
export class Connection<S extends DescMessage> {
  readonly ended: Promise<void>;
  private readonly socket: WebSocket;
  private readonly waiting: Uint8Array<ArrayBuffer>[] = [];
  private settle!: () => void;

  constructor(private readonly options: ConnectionOptions<S>) {
    this.ended = new Promise((settle) => {
      this.settle = settle;
    });
    this.socket = new WebSocket(options.url);
    this.socket.binaryType = 'arraybuffer';
    this.socket.onopen = () => {
      for (const frame of this.waiting.splice(0)) this.socket.send(frame);
      options.onOpen?.();
    };
    this.socket.onmessage = ({ data }) => {
      const message = this.decode(data);
      if (message) options.onMessage(message);
    };
    this.socket.onclose = () => this.end();
    // The browser's error event does not say more than the end does.
    this.socket.onerror = () => this.end();
  }

  /** What is sent before the connection is open goes out once it is. Tells whether it does go out. */
  send(message: MessageInitShape<S>): boolean {
    const { schema } = this.options;
    const frame = new Uint8Array(toBinary(schema, create(schema, message)));
    const { readyState } = this.socket;
    if (readyState === WebSocket.CONNECTING) this.waiting.push(frame);
    // A browser drops what is sent over a closing connection without a word.
    else if (readyState === WebSocket.OPEN) this.socket.send(frame);
    return readyState <= WebSocket.OPEN;
  }

  /** Ends at once: on a dead network the browser would report the end many seconds later. */
  end() {
    this.socket.onopen = this.socket.onmessage = this.socket.onclose = null;
    this.socket.onerror = () => {};
    this.socket.close();
    this.settle();
  }

  private decode(data: unknown): MessageShape<S> | undefined {
    try {
      if (!(data instanceof ArrayBuffer)) throw new TypeError('A frame of text instead of bytes');
      return fromBinary(this.options.schema, new Uint8Array(data));
    } catch (error) {
      this.options.logger.severe('Dropped a frame that cannot be read', error);
      return undefined;
    }
  }
}

/** The address of a socket that is configured with the scheme of a web page. */
export function socketAddress(address: string): string {
  return address.replaceAll('https://', 'wss://').replaceAll('http://', 'ws://');
}
