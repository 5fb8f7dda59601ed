export interface FrameChannel {
  send(message: unknown): void;
  close(): void;
}

/**
 * Speaks with one page in a frame. Only what comes from that window and that origin is heard, and whatever other
 * page the frame has gone on to gets nothing.
 */
export function openFrameChannel(
  frame: HTMLIFrameElement,
  origin: string,
  onMessage: (message: unknown) => void,
): FrameChannel {
  const hear = ({ source, origin: sender, data }: MessageEvent) => {
    if (source === frame.contentWindow && sender === origin) onMessage(data);
  };
  window.addEventListener('message', hear);
  return {
    send: (message) => frame.contentWindow?.postMessage(message, origin),
    close: () => window.removeEventListener('message', hear),
  };
}
