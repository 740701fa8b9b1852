/*
 * Serves the "/demo/" switches that steer the site from outside: reset, second names, faults, live
 * events and the record of requests. The account chooser is asked first, and a true result from it
 * ends the work. Otherwise control reads the body, acts on the site's shared state and returns
 * what to send as JSON. A BadRequest becomes a 400 with its message, while other errors go on to
 * the caller.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { answerAccountChooser } from './accountChooser.ts';
import type { Fault } from './faults.ts';
import { BadRequest, readBody } from './requests.ts';
import type { Site, SocketEvent } from './site.ts';

/**
 * Only "match" is checked; the other fields are taken as they come.
 */
function isFault(value: unknown): value is Fault {
  return typeof value === 'object' && value !== null && typeof (value as Fault).match === 'string';
}

function isSocketEvent(value: unknown): value is SocketEvent {
  // The fallback lets null be taken apart; it then fails the test below.
  const { topic, event } = (value ?? {}) as Partial<SocketEvent>;
  return typeof topic === 'string' && typeof event === 'string';
}

async function control(site: Site, req: IncomingMessage): Promise<unknown> {
  const { fields } = await readBody(req);
  switch (`${req.method} ${req.url?.split('?')[0]}`) {
    case 'POST /demo/reset':
      site.reset({ keepSessions: fields.keepSessions === true });
      return { ok: true };
    case 'POST /demo/names':
      site.usesSecondNames = fields.second === true;
      return { ok: true };
    case 'POST /demo/faults':
      // A JSON array also arrives as "fields". An empty one passes this check and so clears the
      // faults.
      if (!Array.isArray(fields) || !fields.every(isFault)) {
        throw new BadRequest('Send a list of {"match", "status", "body", "delayMs", "times"}.');
      }
      // The list is replaced before the event goes out, so a listener that reads site.faults finds
      // the new one.
      site.faults = fields;
      site.events.emit('faults');
      return { ok: true, faults: fields.length };
    case 'POST /demo/events':
      // A single event is treated as a list of one. Events ahead of a malformed one have already
      // gone out when the 400 is sent.
      for (const event of Array.isArray(fields) ? fields : [fields]) {
        if (!isSocketEvent(event)) throw new BadRequest('Send {"topic", "event", "payload"}.');
        site.events.emit('message', event);
      }
      return { ok: true };
    case 'GET /demo/requests':
      return site.requests;
    default:
      return undefined;
  }
}

/** The switches that only this stand-in has, for tests and for trying things by hand. */
export async function answerControl(site: Site, req: IncomingMessage, res: ServerResponse) {
  if (answerAccountChooser(req, res)) return;
  let status = 200;
  let answer: unknown;
  try {
    answer = await control(site, req);
    // Undefined stands for an unknown address, which gets a 404 with "{}".
    if (answer === undefined) status = 404;
  } catch (error) {
    if (!(error instanceof BadRequest)) throw error;
    status = 400;
    answer = { error: error.message };
  }
  res.writeHead(status, { 'content-type': 'application/json' });
  res.end(JSON.stringify(answer ?? {}));
}
