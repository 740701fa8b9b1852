import http from 'node:http';
import { WebSocket } from 'ws';
import { emit, expoModules, reactModules, silent } from './modules';

interface Part {
  headers: Record<string, string> | [string, string][];
  string?: string;
  uri?: string;
}

interface Call {
  method: string;
  url: string;
  headers: Record<string, string>;
  data: { string?: string; formData?: Part[] };
  timeout: number;
  withCredentials: boolean;
}

const requests = new Map<number, http.ClientRequest>();
/** Those that carry a file. */
const uploads = new Set<http.ClientRequest>();
const sockets = new Map<number, WebSocket>();

function noteUpload(request: http.ClientRequest): void {
  uploads.add(request);
  request.on('close', () => uploads.delete(request));
}

/** What phones do to an app that nobody looks at, some of them within seconds. */
export function cutUploads(): void {
  for (const request of uploads) request.destroy(new Error('The network connection was lost.'));
}

const BOUNDARY = 'part-of-this-form';

/** A file is read where it lies. */
function encodePart({ headers, string, uri }: Part): Buffer {
  const told = Object.fromEntries(Array.isArray(headers) ? headers : Object.entries(headers));
  if (uri && !told['content-type']) throw new Error('Android sends no file without its type.');
  const head = Object.entries(told).map(([name, value]) => `${name}: ${value}\r\n`);
  const content = uri ? new (require('expo-file-system').File)(uri).bytesSync() : string;
  const start = `--${BOUNDARY}\r\n${head.join('')}\r\n`;
  return Buffer.concat([start, content, '\r\n'].map((part) => Buffer.from(part)));
}

function encodeBody({ string = '', formData }: Call['data']) {
  if (!formData) return { body: Buffer.from(string), type: {} };
  const body = Buffer.concat([...formData.map(encodePart), Buffer.from(`--${BOUNDARY}--\r\n`)]);
  return { body, type: { 'content-type': `multipart/form-data; boundary=${BOUNDARY}` } };
}

/** What stands between app and site may set a cookie first, and all come as one line. */
const BALANCER = 'balancer=7,8; Expires=Tue, 05 Jan 2038 10:00:00 GMT; Path=/';

const joinHeaders = ({ headers }: http.IncomingMessage): Record<string, string> =>
  Object.fromEntries(
    Object.entries({ ...headers, 'set-cookie': [BALANCER, ...(headers['set-cookie'] ?? [])] }).map(
      ([name, it]) => [name, [it].flat().join(', ')],
    ),
  );

function send(id: number, { method, url, headers, data, timeout, withCredentials }: Call) {
  if (withCredentials) throw new Error('The app has asked for cookies of the system.');
  const { body, type } = encodeBody(data);
  const request = http.request(url, {
    ...{ method, timeout, agent: false },
    headers: { ...headers, ...type, 'content-length': String(body.length) },
  });
  request.on('finish', () => emit('didSendNetworkData', [id, body.length, body.length]));
  request.on('response', async (answer) => {
    emit('didReceiveNetworkResponse', [id, answer.statusCode, joinHeaders(answer), url]);
    answer.setEncoding('utf8');
    let text = '';
    for await (const part of answer) text += part;
    emit('didReceiveNetworkData', [id, text]);
    emit('didCompleteNetworkResponse', [id, null]);
  });
  request.on('error', (error) => emit('didCompleteNetworkResponse', [id, String(error), false]));
  request.on('close', () => requests.delete(id));
  requests.set(id, request);
  if (data.formData) noteUpload(request);
  request.end(body);
}

/** Expo's way to send a file, which never holds all of it. */
function uploadFile(
  url: string,
  { uri }: { uri: string },
  options: {
    headers: Record<string, string>;
    parameters: Record<string, string>;
    fieldName: string;
    mimeType: string;
  },
) {
  const place = (name: string) => `form-data; name="${name}"`;
  const name = uri.slice(uri.lastIndexOf('/') + 1);
  const texts = Object.entries(options.parameters).map(([field, string]): Part => {
    return { headers: { 'content-disposition': place(field) }, string };
  });
  const headers = {
    'content-disposition': `${place(options.fieldName)}; filename="${name}"`,
    'content-type': options.mimeType,
  };
  const { body, type } = encodeBody({ formData: [...texts, { headers, uri }] });
  return new Promise((resolve, reject) => {
    const request = http.request(url, {
      method: 'POST',
      agent: false,
      headers: { ...options.headers, ...type, 'content-length': String(body.length) },
    });
    noteUpload(request);
    request.on('error', reject);
    request.on('response', async (answer) => {
      let text = '';
      for await (const part of answer.setEncoding('utf8')) text += part;
      resolve({ status: answer.statusCode, headers: joinHeaders(answer), body: text });
    });
    request.end(body);
  });
}

let lastRequest = 0;

/** The two systems are asked in ways of their own. */
const sendRequest = {
  ios(call: Call, listener: (id: number) => void) {
    if (call.data.formData?.some(({ uri = '' }) => /\.(mov|mp4)$/i.test(uri)))
      throw new Error('An iPhone has no room for a film in its memory.');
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
  connect(
    url: string,
    protocols: string[] | null,
    { headers }: { headers: Record<string, string> },
    id: number,
  ) {
    // Both systems name the socket's own host where the app names none.
    const origin = new URL(url.replace(/^ws/, 'http')).origin;
    const socket = new WebSocket(url, protocols ?? [], { headers: { origin, ...headers } });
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

const network = { type: 'WIFI', listeners: new Set<(state: object) => void>() };

/** Wi-Fi gives way to mobile data: nobody tells the app that its open sockets are dead. */
export function leaveWifi(): void {
  for (const socket of sockets.values()) socket.removeAllListeners().on('error', () => {});
  network.type = 'CELLULAR';
  for (const tell of network.listeners) tell({ type: network.type });
}

/** Below React Native's own XMLHttpRequest and WebSocket. */
export function connectNetwork(system: 'android' | 'ios'): void {
  reactModules.Networking = {
    ...silent,
    abortRequest: (id: number) => requests.get(id)?.destroy(),
    clearCookies: (done: (hadSome: boolean) => void) => done(false),
    sendRequest: sendRequest[system],
  };
  const { UploadTask } = require('expo-file-system');
  Object.getPrototypeOf(new UploadTask()._nativeTask).start = uploadFile;
  network.type = 'WIFI';
  network.listeners.clear();
  expoModules.ExpoNetwork = {
    addListener: (_event: string, tell: (state: object) => void) => network.listeners.add(tell),
    getNetworkStateAsync: async () => ({ type: network.type }),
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
