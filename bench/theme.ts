// Drags a finger over the colors of the theme picker, in a browser slowed down to a modest phone,
// and tells how long the frames take while the page turns into each of them.
import { openSlowBrowser, percentile, recordFrames, reportFigures } from './slowBrowser.ts';

const MOVES = 240;

const { page, devTools, close } = await openSlowBrowser({ account: 'demo' });
await page.goto('/settings/theme');
await page.getByRole('button', { name: 'Theme', exact: true }).click();
await page.getByRole('tab', { name: 'Custom' }).click();

async function drag(name: string): Promise<number[]> {
  const area = await page.getByRole('slider', { name }).boundingBox();
  if (!area) throw new Error(`There is no ${name} to drag over.`);
  const touch = (type: 'touchStart' | 'touchMove', step: number) => {
    const turn = (step / MOVES) * 4 * Math.PI;
    const x = area.x + area.width * (0.5 + 0.4 * Math.sin(turn));
    const y = area.y + area.height * (0.5 + 0.4 * Math.cos(turn));
    return devTools.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y }] });
  };
  await touch('touchStart', 0);
  const frames = await recordFrames(page, async () => {
    for (let step = 1; step <= MOVES; step++) await touch('touchMove', step);
  });
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  return frames;
}

for (const name of ['Shade', 'Hue']) {
  await drag(name);
  const frames = await drag(name);
  reportFigures([
    { name: `${name}, median frame`, value: percentile(frames, 0.5), goal: 17 },
    { name: `${name}, 95 of 100 frames`, value: percentile(frames, 0.95), goal: 34 },
  ]);
}
await close();
