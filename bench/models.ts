import { registerService } from '@/core/services';
import { EmberlitPost, ModelService } from '@/models';
import { feedPayload } from './feedPayload.ts';

const POSTS = 1000;
const GOAL_MS = 100;

const store = registerService(new ModelService());
// Parsed from text, as answers are: objects that were built by code are laid out differently.
const text = JSON.stringify(feedPayload(POSTS));

function takeIn(what: string): number {
  const payload = JSON.parse(text);
  const started = performance.now();
  const posts = EmberlitPost.registerList(payload);
  const ms = performance.now() - started;
  if (posts.value.length !== POSTS) throw new Error('Some posts did not parse.');
  console.log(`${what}: ${ms.toFixed(1)} ms, ${notifications} notifications`);
  notifications = 0;
  return ms;
}

let notifications = 0;
const first = takeIn(`${POSTS} posts with all that they hold`);
console.log(`  ${store.models.size} records`);
for (const ref of store.models.values()) ref.addListener(() => notifications++);
const second = takeIn('the same again, with a view on every record');

if (first > GOAL_MS || second > GOAL_MS) {
  console.error(`The goal is ${GOAL_MS} ms.`);
  process.exitCode = 1;
}
