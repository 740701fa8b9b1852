import { appVersion } from '@/platform/appInfo';
import { type HttpAnswer, type HttpCall, transport, type UploadFile } from '@/platform/transport';
import { loggableAddress } from './address';
import { HttpError } from './failures';
import { answerAhead } from './headStart';
import type { JsonMap } from './jsonTypes';
import { AppLogger } from './logger';
import { readCredentialHeaders } from './session';

export type { UploadFile } from '@/platform/transport';
export { HttpError } from './failures';

const apiLogger = new AppLogger('API');

const ANSWER_TIMEOUT_MS = 60_000;

/** By them the site tells the app from a browser. */
export const appHeaders = { 'user-agent': 'QVApp', 'x-qv-app-version': appVersion };

export interface ApiResponse<T = unknown> {
  data: T;
  headers: Record<string, string[]>;
  receivedAt?: number;
}

export interface SendOptions<T> {
  /** Its presence makes the request a POST, also when it is empty. */
  data?: JsonMap;
  sendAsForm?: boolean;
  uploadFile?: UploadFile;
  withAuth?: boolean;
  headers?: Record<string, string>;
  onSendProgress?: (sent: number, total: number) => void;
  /** How long an answer may take, where somebody waits for it who can't do anything else. */
  timeoutMs?: number;
  /** Ends the transfer when it is aborted. */
  signal?: AbortSignal;
  /** Checks the decoded body; the request fails if it says no. */
  expects?: (body: unknown) => body is T;
}

/** Puts one request on the wire and gives back the decoded answer. Every failure is logged once. */
export async function apiSend<T = unknown>(
  url: string,
  options: SendOptions<T> = {},
): Promise<ApiResponse<T>> {
  const method: HttpCall['method'] = isPost(options) ? 'POST' : 'GET';
  try {
    const question = { url, method, headers: requestHeaders(options), body: requestBody(options) };
    const credentials = options.withAuth ? await readCredentialHeaders() : {};
    const answer =
      (await answerAhead(question)) ??
      (await connect({
        ...question,
        headers: { ...question.headers, ...credentials },
        timeoutMs: options.uploadFile ? null : (options.timeoutMs ?? ANSWER_TIMEOUT_MS),
        onSendProgress: options.onSendProgress,
        signal: options.signal,
      }));
    return readAnswer(answer, options.expects);
  } catch (error) {
    apiLogger.severe('API call failed.', error, {
      url: loggableAddress(url),
      method,
      status: error instanceof HttpError ? (error.response?.status ?? null) : null,
    });
    throw error;
  }
}

async function connect(call: HttpCall): Promise<HttpAnswer> {
  try {
    return await transport(call);
  } catch (error) {
    throw new HttpError(error instanceof Error ? error.message : 'The request failed.');
  }
}

const isPost = ({ data, uploadFile, sendAsForm }: SendOptions<never> | SendOptions<unknown>) =>
  data !== undefined || uploadFile !== undefined || sendAsForm === true;

/** All but who sends it. */
function requestHeaders<T>(options: SendOptions<T>): Record<string, string> {
  const json = options.data !== undefined && !options.uploadFile && !options.sendAsForm;
  return {
    ...appHeaders,
    ...options.headers,
    // A multipart body names its own type, with its boundary.
    ...(json ? { 'content-type': 'application/json' } : {}),
  };
}

function requestBody<T>({ data, uploadFile, sendAsForm }: SendOptions<T>) {
  if (uploadFile || sendAsForm) return { fields: data ?? {}, file: uploadFile };
  return data === undefined ? null : JSON.stringify(data);
}

function readAnswer<T>(
  { status, headers, text, receivedAt }: HttpAnswer,
  expects?: (body: unknown) => body is T,
): ApiResponse<T> {
  const data = decodeBody(text, headers['content-type']?.[0]);
  if (status < 200 || status > 299) {
    throw new HttpError(`The request was answered with status ${status}.`, {
      status,
      data,
      headers,
      receivedAt,
    });
  }
  // Nothing in it says no: the site may have done what it was asked.
  if (expects && !expects(data)) throw new HttpError('The answer has an unexpected form.');
  return { data: data as T, headers, receivedAt };
}

function decodeBody(text: string, type = ''): unknown {
  if (!/\bjson\b/.test(type)) return text;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
