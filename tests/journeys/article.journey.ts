import type { Locator, Page } from '@playwright/test';
import { seededRandom } from '../seededRandom.ts';
import { expect, faults, signIn, siteRequests, startWriting, test } from './journey.ts';

/** The text as it should be: one string for each line, and pictures, which their width tells apart. */
class PlainList {
  readonly rows: (string | number)[] = [''];
  row = 0;
  at = 0;

  private get words() {
    return String(this.rows[this.row]);
  }

  write(text: string) {
    const [first = '', ...more] = text.split('\n');
    const lines = [this.words.slice(0, this.at) + first, ...more];
    const last = lines.length - 1;
    const rest = this.words.slice(this.at);
    this.at = String(lines[last]).length;
    lines[last] += rest;
    this.rows.splice(this.row, 1, ...lines);
    this.row += last;
  }

  put(picture: number) {
    const isEmpty = this.words === '';
    const place = this.at > 0 ? this.row + 1 : this.row;
    this.rows.splice(place, isEmpty ? 1 : 0, picture);
    this.row = place + 1;
    this.at = 0;
    if (typeof this.rows[this.row] !== 'string') this.rows.splice(this.row, 0, '');
  }

  /** Goes to an end of a line, and tells which one of the lines it is. */
  go(share: number, toEnd: boolean): number {
    const lines = this.rows.flatMap((row, i) => (typeof row === 'string' ? i : []));
    const line = Math.floor(share * lines.length);
    this.row = lines[line] ?? 0;
    this.at = toEnd ? this.words.length : 0;
    return line;
  }
}

/** Lets go of words, or pastes them, as another app hands them over. */
const handOver = (text: Locator, type: 'paste' | 'drop', words: string, place = { x: 0, y: 0 }) =>
  text.evaluate(
    (element, [type, words, { x, y }]) => {
      const data = new DataTransfer();
      data.setData('text/plain', words);
      const how = { bubbles: true, cancelable: true };
      element.dispatchEvent(
        type === 'paste'
          ? new ClipboardEvent('paste', { ...how, clipboardData: data })
          : new DragEvent('drop', { ...how, dataTransfer: data, clientX: x, clientY: y }),
      );
    },
    [type, words, place] as const,
  );

async function choosePicture(page: Page, width: number) {
  const clip = { x: 0, y: 0, width, height: 60 };
  const buffer = await page.screenshot({ clip });
  const choice = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Add an image' }).click();
  await (await choice).setFiles({ name: 'picture.png', mimeType: 'image/png', buffer });
  await page.getByRole('button', { name: '1 Confirm' }).click();
}

test('typed, pasted, dropped and uploaded things stay where they were put', async ({ page }) => {
  const random = seededRandom(8);
  const list = new PlainList();
  await signIn(page, 'demo');
  await page.goto('/');
  await page.getByRole('button', { name: 'Post', exact: true }).click();
  await startWriting(page.frameLocator('iframe').getByRole('textbox'));
  await page.keyboard.type('Read this');
  await page.getByRole('button', { name: 'Article' }).click();
  // The page below keeps its own text for a while.
  const text = page
    .frameLocator('iframe')
    .last()
    .getByRole('textbox', { name: 'Write your article here...' });
  await startWriting(text);

  let pictures = 0;
  for (let step = 0; step < 36; step++) {
    const kind = random();
    if (kind < 0.3) {
      const words = [`word${step} `, ` #tag${step}, `, `www.a${step}.example `][step % 3] ?? '';
      await page.keyboard.type(words);
      list.write(words);
    } else if (kind < 0.4) {
      await page.keyboard.press('Enter');
      list.write('\n');
    } else if (kind < 0.5) {
      const words = `pasted${step}${random() < 0.5 ? '\nbelow' : ''}`;
      await handOver(text, 'paste', words);
      list.write(words);
    } else if (kind < 0.75) {
      const toEnd = random() < 0.5;
      const line = text.locator('p').nth(list.go(random(), toEnd));
      await line.scrollIntoViewIfNeeded();
      const place = await line.evaluate((element, toEnd) => {
        const { left, right, top, bottom } = element.getBoundingClientRect();
        return toEnd ? { x: right - 1, y: bottom - 8 } : { x: left + 1, y: top + 8 };
      }, toEnd);
      if (random() < 0.5) {
        await handOver(text, 'drop', `dropped${step}`, place);
        list.write(`dropped${step}`);
        // The dropped text is selected: move behind it.
        await page.keyboard.press('ArrowRight');
      } else {
        const box = await line.boundingBox();
        const size = { width: box?.width ?? 0, height: box?.height ?? 0 };
        await line.click({
          position: toEnd ? { x: size.width - 1, y: size.height - 8 } : { x: 1, y: 8 },
        });
      }
    } else if (pictures < 8) {
      pictures += 1;
      await faults(page, { match: 'add-one', delayMs: Math.round(random() * 4000) });
      await choosePicture(page, 100 + pictures);
      list.put(100 + pictures);
      await expect(text.locator('.picture')).toHaveCount(pictures);
      await expect(text).toBeFocused();
    }
  }
  expect(pictures).toBeGreaterThan(3);

  await expect(text.getByRole('progressbar')).toHaveCount(0);
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByRole('button', { name: 'Publish' }).click();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  const saves = (await siteRequests(page)).filter(
    ({ method, path }) => method === 'POST' && path.includes('/posts/manage/save/'),
  );
  const { article_content } = (saves[0]?.body ?? {}) as { article_content?: string };
  const blocks: { attrs: { width: number } | null; content: { text: string }[] }[] = JSON.parse(
    article_content ?? '{}',
  ).content;
  const sent = blocks.map(
    ({ attrs, content }) => attrs?.width ?? content.map(({ text }) => text).join(''),
  );
  expect(sent).toEqual(list.rows);
});
