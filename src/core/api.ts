import { siteBaseUrl, uploadBaseUrl } from '@/platform/addresses';
import { noteFailedQuestion, takeBackErrorGrowl } from './errors';
import { HttpError, OutdatedAppError } from './failures';
import { defineHook } from './hook';
import { type ApiResponse, apiSend, type SendOptions } from './http';
import { isMap, type JsonMap } from './jsonTypes';
import { countAsOpen } from './openRequests';
import { updateServerTimeOffset } from './serverTime';
import { storeSessionCookie } from './session';

export { apiPath, secretSegment } from './address';

let epoch = 0;

/** Called at every sign-in and sign-out: answers to what was asked before no longer touch the session. */
export function beginSessionEpoch(): void {
  epoch++;
}

export interface AnswerContext {
  path: string;
  headers: Record<string, string[]>;
  receivedAt?: number;
  /** The request left before the last sign-in or sign-out. */
  isFromEarlierSession: () => boolean;
}

export type AnswerStep = (body: JsonMap, context: AnswerContext) => void | Promise<void>;

/** Asked when an answer says that the app is outdated, before its request fails. */
export const leaveOutdatedApp = defineHook<() => void>('leaveOutdatedApp', () => {});

function checkOutdated(body: JsonMap): void {
  if (body.outdated !== true) return;
  leaveOutdatedApp();
  throw new OutdatedAppError();
}

/**
 * Steps that run on every answer, failed ones too, in the order written here. The services that own
 * `user` and `actions` put their step in when they start.
 */
export const answerSteps: Record<
  'session' | 'outdated' | 'user' | 'serverTime' | 'actions',
  AnswerStep
> = {
  session: async (_body, { headers, isFromEarlierSession }) => {
    if (!isFromEarlierSession()) await storeSessionCookie(headers);
  },
  outdated: checkOutdated,
  user: () => {},
  serverTime: (body, { receivedAt }) => {
    if (isMap(body.payload)) updateServerTimeOffset(body.payload.serverTime, receivedAt);
  },
  actions: () => {},
};

/** Hears the path of every request that succeeded. */
export const afterSuccess = defineHook<(path: string) => void>('afterSuccess', () => {});

export type ApiOptions = Pick<
  SendOptions<JsonMap>,
  'data' | 'sendAsForm' | 'uploadFile' | 'onSendProgress' | 'signal' | 'timeoutMs'
>;

/** The one way to the site: sends, lets the app take its parts of the answer, returns the payload. */
export function apiRequest(path: string, options: ApiOptions = {}): Promise<JsonMap> {
  const request = ask(path, options);
  // Nobody waits for an upload: it can take minutes, and its answer tells of nothing else.
  return options.uploadFile ? request : countAsOpen(request);
}

/** What a request wants to read; null where it sends something, which another one doesn't make up for. */
function questionOf(path: string, { data, uploadFile, sendAsForm }: ApiOptions): string | null {
  if (uploadFile || sendAsForm) return null;
  if (data === undefined) return path;
  return '_fields' in data ? path + JSON.stringify(data) : null;
}

async function ask(path: string, options: ApiOptions): Promise<JsonMap> {
  const askedIn = epoch;
  const question = questionOf(path, options);
  const process = async (body: JsonMap, { headers, receivedAt }: Omit<ApiResponse, 'data'>) => {
    const context = { path, headers, receivedAt, isFromEarlierSession: () => askedIn !== epoch };
    for (const step of Object.values(answerSteps)) await step(body, context);
  };

  const base = options.uploadFile ? uploadBaseUrl : siteBaseUrl;
  let body: JsonMap;
  try {
    const response = await apiSend<JsonMap>(`${base}/site-api${path}`, {
      ...options,
      withAuth: true,
      headers: { accept: 'image/webp,application/json' },
      expects: isMap,
    });
    body = response.data;
    await process(body, response);
  } catch (error) {
    if (error instanceof HttpError) {
      if (question !== null) noteFailedQuestion(error, question);
      if (isMap(error.response?.data)) await process(error.response.data, error.response);
    }
    throw error;
  }
  if (question !== null) takeBackErrorGrowl(question);
  afterSuccess(path);
  return isMap(body.payload) ? body.payload : {};
}

/** The raw list of time zones, the same for all users, so it is requested without credentials. */
export async function fetchTimezoneList(): Promise<unknown[]> {
  const { data } = await apiSend<unknown[]>(`${siteBaseUrl}/site-api/web/timezones/get-list`, {
    expects: Array.isArray,
  });
  return data;
}
