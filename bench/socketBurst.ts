// Sends 10,000 events at once over the live connection and tells how many frames come late.
import { openSlowBrowser, recordFrames, reportFigures } from './slowBrowser.ts';

const EVENTS = 10_000;
const LATE_MS = 34;

const { page, gateway, close } = await openSlowBrowser({ slowdown: 1, account: 'demo' });
const { site, connections } = gateway.demoSite;
await page.goto('/');
// Polls for up to about ten seconds, 100 tries of 100 ms, until some connection lists the
// `comment` topic, since the burst goes out under that topic.
for (let tries = 0; ![...connections].some(({ topics }) => topics.includes('comment')); tries++) {
  if (tries === 100) throw new Error('The app did not connect.');
  await page.waitForTimeout(100);
}
await page.waitForLoadState('networkidle');

const lateFrames = async (events: number) => {
  const frames = await recordFrames(page, async () => {
    for (let i = 0; i < events; i++) {
      const deltas = [{ emoji_id: 5, emoji_short_name: 'heart', delta_inc: [i], delta_dec: [] }];
      const payload = { comment_id: 1, deltas };
      site.events.emit('message', { topic: 'comment', event: 'update-reactions', payload });
    }
    // The loop emits without waiting for the page, so the recording has to go on while the events
    // are worked off. The run with 0 events lasts these three seconds too, which gives both counts
    // a like stretch of time.
    await page.waitForTimeout(3000);
  });
  return frames.filter((took) => took > LATE_MS).length;
};

const unit = `frames over ${LATE_MS} ms`;
reportFigures([
  { name: 'at rest', value: await lateFrames(0), unit },
  { name: `during ${EVENTS} events`, value: await lateFrames(EVENTS), unit, goal: 3 },
]);
await close();
