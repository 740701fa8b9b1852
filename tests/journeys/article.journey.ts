/*
 * Edits an article at random in the browser and in a plain model side by side, and compares the
 * two after each step. `PlainArticle` holds the expected rows and the cursor; the actions make the
 * same change to it and to the page, and `rowsIn` reads back what is shown. The order of actions
 * comes from a seeded generator, so a failing run can be repeated. At the end everything is undone
 * and done again, and the published content is compared with the same rows.
 */
import type { Locator, Page } from '@playwright/test';
import { seededRandom } from '../seededRandom.ts';
import { expect, faults, signIn, siteRequests, startWriting, test } from './journey.ts';

type Row = string | number;

/** The text as it should be: one string for each line, and pictures, which their width tells apart. */
class PlainArticle {
  rows: Row[] = [''];
  /**
   * `row` points into `rows`, pictures included, and `at` counts the letters before the cursor in
   * that line. The cursor belongs in a line of text, never on a picture, since `words` would read
   * a picture's width as text.
   */
  row = 0;
  at = 0;

  private get words() {
    return String(this.rows[this.row]);
  }

  /** Lines and pictures; the first and the last go on in the line of the cursor. */
  insert(rows: readonly Row[]) {
    // The line is split at the cursor, and the new rows go between the halves. With 'abcd', the
    // cursor at 2 and the rows 'x' and 'y', the result is 'abx' and 'ycd', with the cursor behind
    // the 'y'.
    const [before, after] = [this.words.slice(0, this.at), this.words.slice(this.at)];
    // `with` makes a copy, so the clipboard that is passed in stays as it was and can be pasted
    // again.
    const added = rows.with(0, `${before}${rows[0]}`);
    // Measured before the rest of the old line is added, so the cursor ends behind what was
    // inserted and not at the end of the line.
    this.at = String(added.at(-1)).length;
    this.rows.splice(this.row, 1, ...added.with(-1, `${added.at(-1)}${after}`));
    this.row += rows.length - 1;
  }

  write(text: string) {
    this.insert(text.split('\n'));
  }

  put(picture: number) {
    // A picture takes the place of an empty line. Otherwise it goes above the line if the cursor
    // is at its start, and below the whole line if not; the line itself is never split.
    const isEmpty = this.words === '';
    const place = this.at > 0 ? this.row + 1 : this.row;
    this.rows.splice(place, isEmpty ? 1 : 0, picture);
    this.goBelow(place);
  }

  /** Below a picture there is always a line to write in. */
  goBelow(picture: number) {
    this.row = picture + 1;
    this.at = 0;
    // The row below may be another picture or may not exist. From 'a', 101 the rows become 'a',
    // 101 and an empty line, which holds the cursor.
    if (typeof this.rows[this.row] !== 'string') this.rows.splice(this.row, 0, '');
  }

  /** Goes to an end of a line, and tells which one of the lines it is. */
  go(share: number, toEnd: boolean): number {
    // Keeps the indexes of the text rows only. With the rows 'a', 101, 'b' and a share of 0.5, the
    // lines are 0 and 2; the cursor goes to row 2, and 1 is returned, because the page's
    // paragraphs are counted without pictures. The share must be below 1.
    const lines = this.rows.flatMap((row, i) => (typeof row === 'string' ? i : []));
    const line = Math.floor(share * lines.length);
    this.row = lines[line] ?? 0;
    this.at = toEnd ? this.words.length : 0;
    return line;
  }

  /** How many letters and ends of lines lie between the cursor and the next picture above. */
  get room(): number {
    // With 'ab' above 'cde' and the cursor at 2 in the lower line, this is 2 + 2 + 1 = 5. The loop
    // ends at a picture or above the first row.
    let room = this.at;
    for (let i = this.row - 1; typeof this.rows[i] === 'string'; i--) {
      room += String(this.rows[i]).length + 1;
    }
    return room;
  }

  takeAll(): Row[] {
    // The old array is handed over and a new one put in its place, so later edits can't change
    // what was cut.
    const taken = this.rows;
    Object.assign(this, { rows: [''], row: 0, at: 0 });
    return taken;
  }

  /** Takes out what lies before the cursor. */
  take(count: number): Row[] {
    // Works like Backspace, one letter or line end at a time. From 'ab' and 'cd', with the cursor
    // behind the 'c', taking 3 leaves 'ad' and returns 'b' and 'c'. The count must not exceed
    // `room`, or a picture would be joined to a line.
    const taken = [''];
    for (let left = count; left > 0; left--) {
      if (this.at > 0) {
        this.at -= 1;
        taken[0] = `${this.words[this.at]}${taken[0]}`;
        this.rows[this.row] = this.words.slice(0, this.at) + this.words.slice(this.at + 1);
      } else {
        const [rest] = this.rows.splice(this.row, 1);
        this.row -= 1;
        // Set before the lines are joined, so the cursor stands at the seam.
        this.at = this.words.length;
        this.rows[this.row] = `${this.words}${rest}`;
        taken.unshift('');
      }
    }
    return taken;
  }
}

/** Lets go of words, or pastes them, as another app hands them over. */
const handOver = (text: Locator, type: 'paste' | 'drop', words: string, place = { x: 0, y: 0 }) =>
  text.evaluate(
    async (element, [type, words, { x, y }]) => {
      // The browser tells of the last move of the cursor only now.
      await new Promise(requestAnimationFrame);
      // Events made by a script don't trigger the browser's own pasting or dropping, so the words
      // arrive only if the editor handles the event itself.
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
  // Waiting starts before the click, so the chooser can't open unnoticed.
  const choice = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Add an image' }).click();
  await (await choice).setFiles({ name: 'picture.png', mimeType: 'image/png', buffer });
  await page.getByRole('button', { name: '1 Confirm' }).click();
}

/** The lines and pictures that one sees. */
const rowsIn = (text: Locator) =>
  text.evaluate((element) =>
    [...element.children].map((row) =>
      row instanceof HTMLElement && row.matches('.picture')
        ? Number.parseInt(row.style.aspectRatio, 10)
        : row.textContent,
    ),
  );

/** Writes as a composing keyboard does, which puts each letter in place of all that came before it. */
async function startComposing(page: Page, text: Locator) {
  // The key events have to go to the frame that holds the text, so the session is opened for that
  // frame. Such sessions exist in Chromium only.
  const frame = await (await text.elementHandle())?.ownerFrame();
  if (!frame) throw new Error('The text is gone.');
  const keyboard = await page.context().newCDPSession(frame);
  const key = { windowsVirtualKeyCode: 229, key: 'Process' };
  return async (words: string) => {
    // For 'word' it sends 'w', 'wo', 'wor' and 'word', each replacing the one before. The final
    // `insertText` then settles the word, so it is not written twice.
    for (let end = 1; end <= words.length; end++) {
      await keyboard.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', ...key });
      const part = { text: words.slice(0, end), selectionStart: end, selectionEnd: end };
      await keyboard.send('Input.imeSetComposition', part);
      await keyboard.send('Input.dispatchKeyEvent', { type: 'keyUp', ...key });
    }
    await keyboard.send('Input.insertText', { text: words });
  };
}

test('an article is what one has written, cut, pasted, dropped and uploaded, and undo takes all back', async ({
  page,
}) => {
  test.slow();
  // `npm run journeys -- article --repeat-each=30` writes thirty articles.
  const random = seededRandom(8 + test.info().repeatEachIndex);
  const article = new PlainArticle();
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
  const compose = await startComposing(page, text);
  const press = async (key: string, times = 1) => {
    // As long as a quick finger: the browser tells of the cursor's moves a little later.
    for (let i = 0; i < times; i++) await page.keyboard.press(key, { delay: 20 });
  };

  let pictures = 0;
  let clipboard: Row[] = [''];
  // The page goes first and the model follows with the same words. An action that changes only one
  // of them makes the comparison after its step fail.
  const type = async (words: string) => {
    await page.keyboard.type(words);
    article.write(words);
  };
  const composeWord = async (word: string) => {
    await compose(word);
    article.write(word);
  };
  const goToLine = async () => {
    const toEnd = random() < 0.5;
    // `go` moves the model's cursor and returns the matching paragraph, so the click below lands
    // in the same line.
    const line = text.locator('p').nth(article.go(random(), toEnd));
    await line.scrollIntoViewIfNeeded();
    const { width, height } = (await line.boundingBox()) ?? { width: 0, height: 0 };
    await line.click({ position: toEnd ? { x: width - 1, y: height - 8 } : { x: 1, y: 8 } });
  };

  const actions: Record<string, (step: number) => Promise<void>> = {
    typeWord: (step) =>
      type([`word${step} `, ` #tag${step}, `, `www.a${step}.example `][step % 3] ?? ''),
    composeWord: (step) => composeWord(`word${step}`),
    beginLine: () => type('\n'),
    goToLine,
    async dropWords(step) {
      const line = text.locator('p').nth(article.go(random(), true));
      await line.scrollIntoViewIfNeeded();
      // Measured inside the frame, because the drop event counts its coordinates from there as
      // well.
      const place = await line.evaluate((element) => {
        const { right, bottom } = element.getBoundingClientRect();
        return { x: right - 1, y: bottom - 8 };
      });
      await handOver(text, 'drop', `dropped${step}`, place);
      article.write(`dropped${step}`);
      // The dropped text is selected: move behind it.
      await press('ArrowRight');
    },
    async pasteFromElsewhere(step) {
      // Half of the time there is an empty line and an indented one too, which shows whether blank
      // lines and leading spaces survive.
      const words = `pasted${step}${random() < 0.5 ? '\n\n  below' : ''}`;
      await handOver(text, 'paste', words);
      article.write(words);
    },
    async cutOrCopyBefore() {
      // At most 12, and no further than the next picture above, so the selection holds text only.
      // At the very start of the text there is nothing to select.
      const count = Math.min(article.room, Math.ceil(random() * 12));
      if (count === 0) return;
      const isCut = random() < 0.5;
      await press('Shift+ArrowLeft', count);
      await press(isCut ? 'Control+x' : 'Control+c');
      // `take` removes the words from the model in both cases. After a copy they are put back,
      // which leaves the cursor behind them, just where ArrowRight puts it on the page.
      clipboard = article.take(count);
      if (isCut) return;
      article.insert(clipboard);
      await press('ArrowRight');
    },
    async cutAll() {
      // A string is never strictly equal to a number, so this is false just for pictures.
      // Everything is cut only if the article begins and ends with a line of text, as `insert`
      // joins both ends to text.
      const isWhole = [article.rows.at(0), article.rows.at(-1)].every((it) => it !== Number(it));
      if (!isWhole) return;
      await press('Control+a');
      await press('Control+x');
      clipboard = article.takeAll();
    },
    async pasteIt() {
      await press('Control+v');
      article.insert(clipboard);
    },
    async writeBesidePicture(step) {
      const place = article.rows.findIndex((row) => typeof row === 'number');
      if (place < 0) return;
      await text.locator('.picture').first().click();
      article.goBelow(place);
      await (step % 2 ? type : composeWord)(`beside${step}`);
    },
    async leaveName() {
      await type(' @mo');
      // The names must be on offer before Escape; the new line afterwards shows that Enter no
      // longer picks one.
      await expect(page.getByRole('button', { name: /^Mention/ }).first()).toBeVisible();
      await press('Escape');
      await type('\n');
    },
    async takeName() {
      await type(' @maxim');
      await page.getByRole('button', { name: 'Mention maximilienne' }).waitFor();
      await press('Enter');
      article.write('ilienne ');
      await press('ArrowLeft');
      article.at -= 1;
      await type('!');
    },
    async addPicture() {
      pictures += 1;
      // Behind an "@" there are names in place of the tools.
      await type(' ');
      // The answer to the upload takes up to four seconds, so the next steps often edit the
      // article while a picture is still on its way.
      await faults(page, { match: 'add-one', delayMs: Math.round(random() * 4000) });
      const count = await text.locator('.picture').count();
      await choosePicture(page, 100 + pictures);
      article.put(100 + pictures);
      await expect(text.locator('.picture')).toHaveCount(count + 1);
      await expect(text).toBeFocused();
    },
  };
  // Pictures come at fixed steps, 3, 13 and so on up to 53, so each run adds six, with the widths
  // 101 to 106.
  const names = Object.keys(actions).filter((name) => name !== 'addPicture');
  const done: string[] = [];
  for (let step = 0; step < 60; step++) {
    const name =
      step % 10 === 3 ? 'addPicture' : (names[Math.floor(random() * names.length)] ?? '');
    done.push(name);
    await actions[name]?.(step);
    await expect.poll(() => rowsIn(text), `after ${done.slice(-4)}`).toEqual(article.rows);
  }
  await type('The end');
  await expect(text.getByRole('progressbar')).toHaveCount(0);

  const pressUntilNothingChanges = async (key: string) => {
    let before: unknown;
    // Five presses at a time, until a round leaves the rows as they were. This way the test needs
    // no knowledge of how the editor groups its undo steps.
    for (let now = await rowsIn(text); String(now) !== String(before); now = await rowsIn(text)) {
      before = now;
      await press(key, 5);
    }
  };
  await pressUntilNothingChanges('Control+z');
  expect(await rowsIn(text), 'all undone').toEqual(['']);
  await pressUntilNothingChanges('Control+y');
  expect(await rowsIn(text), 'all done again').toEqual(article.rows);

  const publish = page.getByRole('button', { name: 'Publish' });
  await expect(async () => {
    // It is refused while a picture is on its way, be it one that was cut out.
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await publish.waitFor({ timeout: 2000 });
  }).toPass();
  await publish.click();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  const saves = (await siteRequests(page)).filter(
    ({ method, path }) => method === 'POST' && path.includes('/posts/manage/save/'),
  );
  // The first save is the one that the article's own 'Save' sends. The content is a JSON text
  // inside the body and has to be parsed separately.
  const { article_content } = (saves[0]?.body ?? {}) as { article_content?: string };
  const blocks: { attrs: { width: number } | null; content: { text: string }[] }[] = JSON.parse(
    article_content ?? '{}',
  ).content;
  // A picture is known by its width. A line may be stored in several pieces, which are joined
  // before the comparison.
  const sent = blocks.map(
    ({ attrs, content }) => attrs?.width ?? content.map(({ text }) => text).join(''),
  );
  expect(sent).toEqual(article.rows);
});
