import { siteBaseUrl } from '@/platform/addresses';

/** An open WebSocket, or one that is about to open. */
export interface SocketTransport {
  send(text: string): void;
  close(code?: number, reason?: string): void;
}

/** Events of a transport. None comes before the call that opens it has returned. */
export interface TransportEvents {
  onOpen(): void;
  onFrame(frame: unknown): void;
  onError(error: unknown): void;
  onEnd(code?: number, reason?: string): void;
}

export type OpenTransport = (url: string, events: TransportEvents) => SocketTransport;

/** That of phones, which browsers don't share, takes headers. */
type PhoneWebSocket = new (
  url: string,
  protocols: undefined,
  options: { headers: Record<string, string> },
) => WebSocket;

export const openWebSocket: OpenTransport = (url, events) => {
  const PhoneWebSocket: PhoneWebSocket = WebSocket;
  // Phones would name the socket's own host, and the site refuses those that it doesn't know.
  const headers = { origin: new URL(siteBaseUrl).origin };
  const socket = new PhoneWebSocket(url, undefined, { headers });
  socket.onopen = () => events.onOpen();
  socket.onmessage = ({ data }) => events.onFrame(data);
  socket.onerror = (error) => events.onError(error);
  socket.onclose = ({ code, reason }) => events.onEnd(code, reason);
  return socket;
};
