import { registerService } from '@/core/services';
import { EmberlitPost, ModelService } from '@/models';
import { feedPayload } from './feedPayload.ts';

const POSTS = 1000;
const GOAL_MS = 100;
/** `npm test` only wants to know whether this still runs: on a busy machine the figures say nothing. */
const isTrial = process.argv.includes('--trial');
const ROUNDS = isTrial ? 1 : 9;

const store = registerService(new ModelService());
// Parsed from text, as answers are: objects that code has built are laid out differently.
const text = JSON.stringify(feedPayload(POSTS));

function takeIn(): number {
  const payload = JSON.parse(text);
  const started = performance.now();
  const posts = EmberlitPost.registerList(payload);
  const ms = performance.now() - started;
  if (posts.value.length !== POSTS) throw new Error('Some posts did not parse.');
  return ms;
}

const records = () => [...store.models.values()].flatMap((shelf) => [...shelf.values()]);
const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1] ?? 0;

const fresh: number[] = [];
const again: number[] = [];
let notifications = 0;

for (let round = 0; round < ROUNDS; round++) {
  store.clear();
  notifications = 0;
  fresh.push(takeIn());
  for (const record of records()) record.addListener(() => notifications++);
  again.push(takeIn());
}

const results = { 'a feed that is new': median(fresh), 'the same feed again': median(again) };
console.log(`${POSTS} posts, ${records().length} records with a view on each, ${ROUNDS} rounds:`);
for (const [what, ms] of Object.entries(results)) console.log(`  ${what}: ${ms.toFixed(1)} ms`);
console.log(`  ${notifications} notifications`);

if (!isTrial && Math.max(...Object.values(results)) > GOAL_MS) {
  console.error(`Too slow: the goal is ${GOAL_MS} ms.`);
  process.exitCode = 1;
}
