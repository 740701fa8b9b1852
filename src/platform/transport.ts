import { fileType } from './fileType';
import { sendFilm } from './sendFilm';

/** A file picked on the device: an address on phones, its content in browsers. */
export interface UploadFile {
  name: string;
  type?: string;
  uri?: string;
  blob?: Blob;
  /** Removes what was written only to be sent. */
  removeCopy?: () => void;
}

export interface HttpCall {
  url: string;
  method: 'GET' | 'POST';
  headers: Record<string, string>;
  /** Text, or the parts of a multipart form, whose file comes last. */
  body: string | { fields: Record<string, unknown>; file?: UploadFile } | null;
  /** Null waits for as long as it takes. */
  timeoutMs: number | null;
  onSendProgress?: (sent: number, total: number) => void;
  signal?: AbortSignal;
}

export interface HttpAnswer {
  status: number;
  /** Names in lower case. */
  headers: Record<string, string[]>;
  text: string;
  /** When it came, where it had to wait for whoever asked. */
  receivedAt?: number;
}

/** Headers that browsers keep for themselves and complain about. */
const FORBIDDEN = typeof document === 'undefined' ? [] : ['user-agent', 'cookie'];

/**
 * Sends one request; fails only when no answer came. `XMLHttpRequest` is the one client that both
 * browsers and phones have and that tells how an upload goes on.
 */
export function transport(call: HttpCall): Promise<HttpAnswer> {
  const { body } = call;
  const film =
    typeof body === 'object' && body?.file && sendFilm(call, textsOf(body.fields), body.file);
  return film || sendRequest(call);
}

function sendRequest(call: HttpCall): Promise<HttpAnswer> {
  return new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    const abort = () => request.abort();
    const settle = (run: () => void) => () => {
      call.signal?.removeEventListener('abort', abort);
      run();
    };
    const fail = (why: string) => settle(() => reject(new Error(why)));

    request.open(call.method, call.url);
    // Phones would otherwise keep and send cookies of their own, past a sign-out.
    request.withCredentials = false;
    request.timeout = call.timeoutMs ?? 0;
    for (const [name, value] of Object.entries(call.headers)) {
      if (!FORBIDDEN.includes(name)) request.setRequestHeader(name, value);
    }
    request.onload = settle(() =>
      resolve({
        status: request.status,
        headers: parseHeaders(request.getAllResponseHeaders()),
        text: request.responseText,
      }),
    );
    request.onerror = fail('The connection failed.');
    request.ontimeout = fail('No answer came in time.');
    request.onabort = fail('The request was canceled.');
    if (call.onSendProgress && request.upload) {
      request.upload.onprogress = ({ loaded, total }) => call.onSendProgress?.(loaded, total);
    }
    if (call.signal?.aborted) return fail('The request was canceled.')();
    call.signal?.addEventListener('abort', abort);
    request.send(encodeBody(call.body));
  });
}

function encodeBody(body: HttpCall['body']): string | FormData | null {
  if (body === null || typeof body === 'string') return body;
  const form = new FormData();
  for (const [name, text] of Object.entries(textsOf(body.fields))) form.append(name, text);
  if (body.file) appendFile(form, body.file);
  return form;
}

const textsOf = (fields: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(fields)
      .filter(([, value]) => value !== null && value !== undefined)
      .map(([name, value]) => [
        name,
        typeof value === 'object' ? JSON.stringify(value) : String(value),
      ]),
  );

function appendFile(form: FormData, { name, type, uri, blob }: UploadFile): void {
  if (blob) form.append('file', blob, name);
  // React Native reads the file at `uri`. Android sends no part that doesn't say what it is.
  else form.append('file', { uri, name, type: type ?? fileType(name) } as unknown as Blob);
}

function parseHeaders(text: string | null): Record<string, string[]> {
  const headers: Record<string, string[]> = {};
  for (const line of (text ?? '').split(/\r?\n/)) {
    const colon = line.indexOf(':');
    if (colon < 1) continue;
    const name = line.slice(0, colon).trim().toLowerCase();
    headers[name] = [...(headers[name] ?? []), line.slice(colon + 1).trim()];
  }
  return headers;
}
