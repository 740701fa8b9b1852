// Collects the rewards of a quest, twenty of which fly out of the backpack, in a browser slowed down
// to a modest phone. Tells how long the frames take.
import { openSlowBrowser, percentile, recordFrames, reportFigures } from './slowBrowser.ts';

const FLIGHTS = 20;
/** Its rewards wait to be collected. */
const QUEST = '/quests/1007';

const { page, close } = await openSlowBrowser({ account: 'demo' });
try {
  const data = { _fields: { ownedStickers: true } };
  const answer = await page.request.post('/site-api/mobile/sticker', { data });
  const [sticker] = (await answer.json()).payload.ownedStickers.stickers;
  await page.route('**/claim_all_rewards/*', async (route) => {
    const response = await route.fetch();
    const json = await response.json();
    json.payload.rewards = [{ id: 1, type: 1, stickers: [{ sticker, amount: FLIGHTS }] }];
    await route.fulfill({ response, json });
  });
  await page.goto(QUEST);
  const collect = page.getByRole('button', { name: 'Collect rewards' });
  await collect.waitFor();
  await page.waitForTimeout(2000);
  const title = page.getByText('Your Rewards');
  const frames = await recordFrames(page, async () => {
    await collect.click();
    await title.waitFor();
    await title.waitFor({ state: 'detached' });
  });
  reportFigures([
    { name: 'median frame', value: percentile(frames, 0.5) },
    { name: '95 of 100 frames', value: percentile(frames, 0.95), goal: 34 },
    { name: 'longest frame', value: Math.max(...frames) },
  ]);
} finally {
  await close();
}
