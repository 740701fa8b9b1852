import { type HttpAnswer, type HttpCall, transport } from '@/platform/transport';
import type { JsonMap } from './jsonTypes';

/** An answer of the site, as tests write it. */
export const siteAnswer = (payload: JsonMap, status = 200): HttpAnswer => ({
  status,
  headers: { 'content-type': ['application/json'] },
  text: JSON.stringify({ payload }),
});

/** Answers every request alike; null leaves them without an answer. Returns the last question. */
export function answerAlways(payload: JsonMap | null): () => JsonMap {
  const send = jest.mocked(transport).mockReset();
  send.mockImplementation(async () => {
    if (!payload) throw new Error('offline');
    return siteAnswer(payload);
  });
  return () => JSON.parse(String(send.mock.lastCall?.[0].body));
}

/** Answers each request by a part of its address; null refuses it. Returns the paths asked for. */
export function answerPaths(answers: Record<string, JsonMap | null>): string[] {
  const asked: string[] = [];
  jest.mocked(transport).mockImplementation(async ({ url }: HttpCall) => {
    asked.push(url.slice(url.indexOf('/web')));
    const payload = Object.entries(answers).find(([part]) => url.includes(part))?.[1];
    if (!payload) throw new Error('offline');
    return siteAnswer(payload);
  });
  return asked;
}
