import http from 'node:http';
import { WebSocket } from 'ws';
import { emit, reactModules, silent } from './modules';

interface Call {
  method: string;
  url: string;
  headers: Record<string, string>;
  data: { string?: string; formData?: unknown };
  timeout: number;
  withCredentials: boolean;
}

const requests = new Map<number, http.ClientRequest>();
const sockets = new Map<number, WebSocket>();

function send(id: number, { method, url, headers, data, timeout, withCredentials }: Call) {
  if (withCredentials) throw new Error('The app has asked for cookies of the system.');
  if (data.formData) throw new Error('This device sends no forms yet.');
  const body = data.string ?? '';
  const length = String(Buffer.byteLength(body));
  const request = http.request(url, {
    ...{ method, timeout, agent: false },
    headers: { ...headers, 'content-length': length },
  });
  request.on('response', async (answer) => {
    const told = Object.entries(answer.headers).map(([name, it]) => [name, [it].flat().join(', ')]);
    emit('didReceiveNetworkResponse', [id, answer.statusCode, Object.fromEntries(told), url]);
    answer.setEncoding('utf8');
    let text = '';
    for await (const part of answer) text += part;
    emit('didReceiveNetworkData', [id, text]);
    emit('didCompleteNetworkResponse', [id, null]);
  });
  request.on('error', (error) => emit('didCompleteNetworkResponse', [id, String(error), false]));
  request.on('close', () => requests.delete(id));
  requests.set(id, request);
  request.end(body);
}

let lastRequest = 0;

/** The two systems are asked in ways of their own. */
const sendRequest = {
  ios(call: Call, listener: (id: number) => void) {
    lastRequest += 1;
    listener(lastRequest);
    send(lastRequest, call);
  },
  android(
    ...[method, url, id, headers, data, , , timeout, withCredentials]: [
      ...[string, string, number, [string, string][], Call['data']],
      ...[responseType: string, isIncremental: boolean, timeout: number, withCredentials: boolean],
    ]
  ) {
    const call = { method, url, headers: Object.fromEntries(headers), data };
    send(id, { ...call, timeout, withCredentials });
  },
};

const webSockets = {
  connect(url: string, protocols: string[] | null, options: object, id: number) {
    const socket = new WebSocket(url, protocols ?? [], options);
    sockets.set(id, socket);
    socket.on('open', () => emit('websocketOpen', { id, protocol: socket.protocol }));
    socket.on('message', (content: Buffer, isBinary) => {
      const data = content.toString(isBinary ? 'base64' : 'utf8');
      emit('websocketMessage', { id, type: isBinary ? 'binary' : 'text', data });
    });
    socket.on('close', (code, why) => emit('websocketClosed', { id, code, reason: String(why) }));
    socket.on('error', (error) => emit('websocketFailed', { id, message: String(error) }));
  },
  send: (text: string, id: number) => sockets.get(id)?.send(text),
  sendBinary: (text: string, id: number) => sockets.get(id)?.send(Buffer.from(text, 'base64')),
  ping: (id: number) => sockets.get(id)?.ping(),
  close: (code: number, reason: string, id: number) => sockets.get(id)?.close(code, reason),
};

/** Below React Native's own XMLHttpRequest and WebSocket. */
export function connectNetwork(system: 'android' | 'ios'): void {
  reactModules.Networking = {
    ...silent,
    abortRequest: (id: number) => requests.get(id)?.destroy(),
    sendRequest: sendRequest[system],
  };
  reactModules.WebSocketModule = { ...silent, ...webSockets };
  for (const [name, path] of Object.entries({
    XMLHttpRequest: 'Network/XMLHttpRequest',
    FormData: 'Network/FormData',
    WebSocket: 'WebSocket/WebSocket',
  })) {
    const value = require(`react-native/Libraries/${path}`).default;
    Object.defineProperty(globalThis, name, { configurable: true, writable: true, value });
  }
}

export function cutNetwork(): void {
  for (const request of requests.values()) request.removeAllListeners().on('error', () => {});
  for (const request of requests.values()) request.destroy();
  for (const socket of sockets.values()) socket.removeAllListeners().on('error', () => {});
  for (const socket of sockets.values()) socket.terminate();
  requests.clear();
  sockets.clear();
}
