/*
 * Takes an API request from its arrival to its answer. The request is recorded first, then its
 * body is read, a planned fault may answer in its place, the world catches up with the clock, and
 * only then does the matching route run. The record is one object that gains its body and status
 * along the way, so a request that fails early still shows up in the list. Handlers work on an
 * ApiCall and return a payload, which is wrapped with the user and actions before it is sent.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { apiRoutes } from '../routes/index.ts';
import { ownUserJson } from '../world/people.ts';
import { ApiCall, RawAnswer, SiteError } from './call.ts';
import { catchUp } from './due.ts';
import { holdBack, replacesAnswer, sendFault, takeFault } from './faults.ts';
import {
  BadRequest,
  describeBody,
  type JsonMap,
  type RequestBody,
  type RequestRecord,
  readBody,
  requestOrigin,
  withOrigin,
} from './requests.ts';
import { matchRoute } from './router.ts';
import type { Site } from './site.ts';

function envelope({ user, world, actions, now }: ApiCall, payload: JsonMap): JsonMap {
  return {
    payload: { ...payload, serverTime: now },
    user: user ? ownUserJson(world, user) : null,
    actions,
  };
}

/**
 * Without an origin, "/media/" paths in the text stay relative.
 */
function send(res: ServerResponse, { status, text, setCookie }: Answer, origin = '') {
  res.writeHead(status, {
    'content-type': 'application/json; charset=utf-8',
    'cache-control': 'no-store',
    ...(setCookie && { 'set-cookie': setCookie }),
  });
  res.end(withOrigin(text, origin));
}

interface Answer {
  status: number;
  text: string;
  setCookie?: string;
}

async function runRoute(site: Site, req: IncomingMessage, body: RequestBody): Promise<Answer> {
  const url = new URL(req.url ?? '/', 'http://site');
  // "/site-api/posts/" is looked up as "/posts": the prefix and one closing slash go.
  const found = matchRoute(
    apiRoutes,
    req.method ?? 'GET',
    url.pathname.replace('/site-api', '').replace(/\/$/, ''),
  );
  // The call is made even when no route was found, since the envelope of a 404 needs it too.
  const call = new ApiCall(site, req, url, found?.params ?? {}, body);
  let status = 200;
  let answer: JsonMap | RawAnswer;
  try {
    if (!found) throw new SiteError(404);
    answer = (await found.handler(call)) ?? { success: true };
  } catch (error) {
    // Only a SiteError turns into an answer; anything else rejects and is left to the caller.
    if (!(error instanceof SiteError)) throw error;
    status = error.status;
    answer = error.payload;
  }
  // The envelope reads the user after the handler has run, so signing in or out shows in this same
  // answer.
  return {
    status,
    text: site.textOf(answer instanceof RawAnswer ? answer.body : envelope(call, answer)),
    setCookie: call.setCookie,
  };
}

export async function answerApi(site: Site, req: IncomingMessage, res: ServerResponse) {
  const fault = takeFault(site, req);
  // Read here because the type guard of replacesAnswer narrows the fault to undefined once its
  // branch has returned.
  const losesAnswer = fault?.losesAnswer;
  const record: RequestRecord = {
    method: req.method ?? 'GET',
    path: req.url ?? '',
    headers: req.headers,
    body: null,
  };
  site.requests.push(record);
  const body = await readBody(req).catch((error) => {
    if (error instanceof BadRequest) return undefined;
    throw error;
  });
  if (!body) {
    record.status = 400;
    return send(res, { status: 400, text: '{}' });
  }
  record.body = describeBody(body);
  // A replaced answer leaves before catchUp and the route, so the request changes nothing in the
  // world.
  if (replacesAnswer(fault)) {
    record.status = fault.status ?? 200;
    return sendFault(fault, req, res);
  }
  catchUp(site);
  const result = await runRoute(site, req, body);
  record.status = result.status;
  // The request has made its change already. A late answer tells of the moment at which that
  // happened.
  await holdBack(fault);
  if (losesAnswer) return void req.socket.destroy();
  send(res, result, requestOrigin(req));
}
