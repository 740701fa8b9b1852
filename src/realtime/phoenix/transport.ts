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

export const openWebSocket: OpenTransport = (url, events) => {
  const socket = new WebSocket(url);
  socket.onopen = () => events.onOpen();
  socket.onmessage = ({ data }) => events.onFrame(data);
  socket.onerror = (error) => events.onError(error);
  socket.onclose = ({ code, reason }) => events.onEnd(code, reason);
  return socket;
};
