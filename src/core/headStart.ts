import { pageAnswers } from '@/platform/pageAnswers';
import { type HttpAnswer, type HttpCall, transport } from '@/platform/transport';
import { LocalPref } from './prefs';
import { readCredentialHeaders } from './session';

/*
 * The requests for the first post are sent at once, not one after the other: each start remembers
 * them, without who sent them, and the next one sends them before anything else. The app's own
 * request for the same then gets that answer.
 */

const FIRST_PATHS = ['/mobile/feature', '/web/dash/shell', '/web/posts/for-you'];

type Question = Pick<HttpCall, 'url' | 'method' | 'headers' | 'body'>;

const firstRequestsPref = new LocalPref<string[]>('first-requests', []);

/** By path: what this start has asked first. */
const asked = new Map<string, string>();
let answers = pageAnswers ?? new Map<string, Promise<HttpAnswer | null>>();

/** For phones: sends what the last start asked first. In browsers the page has done so. */
export async function takeHeadStart(): Promise<void> {
  if (pageAnswers) return;
  const questions = await firstRequestsPref.get();
  const credentials = await readCredentialHeaders();
  for (const question of questions) {
    const { headers, ...call }: Question = JSON.parse(question);
    if (asked.has(pathOf(call.url) ?? '')) continue;
    const sent = transport({ ...call, headers: { ...headers, ...credentials }, timeoutMs: 60_000 });
    const arrived = sent.then((answer) => ({ ...answer, receivedAt: Date.now() }));
    answers.set(
      question,
      arrived.catch(() => null),
    );
  }
}

/**
 * Takes the answer to a request that was sent ahead; null where there is none. Only the first
 * request of its kind gets it, so that no old answer turns up later.
 */
export async function answerAhead(call: Question): Promise<HttpAnswer | null> {
  const path = pathOf(call.url);
  if (!path || asked.has(path)) return null;
  const question = JSON.stringify(call);
  asked.set(path, question);
  void firstRequestsPref.set([...asked.values()]);
  const answer = answers.get(question);
  answers.delete(question);
  return answer ?? null;
}

/** Forgets the answers, when another page comes first than expected, or somebody else is signed in. */
export function dropHeadStart(): void {
  answers = new Map();
}

const pathOf = (url: string) => FIRST_PATHS.find((path) => url.includes(`/site-api${path}`));
