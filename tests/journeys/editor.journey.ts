import type { Locator, Page } from '@playwright/test';
import {
  expect,
  faults,
  holdAnswers,
  pickPicture,
  restingPlace,
  signIn,
  siteRequests,
  startWriting,
  test,
} from './journey.ts';

/** The editor for one kind of text, on the page of the style guide that has them all. */
async function openEditor(page: Page, context: string) {
  await signIn(page, 'staff');
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name: 'Editors' }).click();
  const section = page.getByRole('region', { name: context });
  const text = section.frameLocator('iframe').getByRole('textbox');
  await startWriting(text);
  return {
    section,
    text,
    tool: (name: string) => section.getByRole('button', { name, exact: true }),
    save: section.getByRole('button', { name: 'Save' }),
    saved: section.getByRole('article'),
  };
}

test('an editor that comes late says so, and one that failed is fetched again', async ({
  page,
}) => {
  await signIn(page, 'demo');
  const letGo = await holdAnswers(page, '/editor.');
  await page.route('**/editor.*', (route) => route.abort(), { times: 1 });
  await page.goto('/');
  await page.getByRole('navigation').getByRole('button', { name: 'Post' }).click();
  // The page itself has loaded.
  await expect(page.getByRole('button', { name: 'Add Image' })).toBeVisible();
  await expect(page.getByRole('progressbar', { name: 'Loading' })).toBeVisible();
  letGo();
  const text = page.frameLocator('iframe').getByRole('textbox');
  await startWriting(text);
  await page.keyboard.type('At last');
  await expect(text).toHaveText('At last');
  await expect(page.getByRole('progressbar', { name: 'Loading' })).toHaveCount(0);
});

test('the letter typed right before "Save" is saved', async ({ page }) => {
  const { save, saved } = await openEditor(page, 'user-comment');
  await page.keyboard.type('Hello worl');
  await expect(save).toBeEnabled();
  await page.keyboard.type('d');
  await save.click();
  await expect(saved).toHaveText('Hello world');
});

test('addresses and tags lead somewhere, whatever stands in them or follows', async ({ page }) => {
  const { text, save, saved } = await openEditor(page, 'user-comment');
  // Right after it got the focus, ProseMirror undoes a jump to the start: it could be the browser's.
  await page.keyboard.type('#frogs, www.a.example/b?c=1,2! #gamedev', { delay: 10 });
  await page.keyboard.press('Home');
  await page.keyboard.type('See ');
  await expect(text.getByRole('link')).toHaveAttribute('href', 'https://www.a.example/b?c=1,2');
  await save.click();
  const links = saved.getByRole('link');
  await expect(links).toHaveText(['#frogs', 'www.a.example/b?c=1,2', '#gamedev']);

  // It is one link again after it was corrected.
  await text.fill('');
  await page.keyboard.type('See #gulls http://b.exmaple ok');
  for (let i = 0; i < 3; i++) await page.keyboard.press('ArrowLeft');
  for (let i = 0; i < 5; i++) await page.keyboard.press('Backspace');
  await page.keyboard.type('ample');
  await save.click();
  await expect(links).toHaveText(['#gulls', 'http://b.example']);
});

for (const height of [844, 500]) {
  test(`every tool does what it says on a screen that is ${height} high`, async ({ page }) => {
    await page.setViewportSize({ width: 390, height });
    const { text, tool, save, saved } = await openEditor(page, 'emberlit-post-article');
    await page.keyboard.press('ControlOrMeta+a');
    await page.keyboard.type('word');
    const looks: [string, string][] = [
      ['Bold', 'strong'],
      ['Italic', 'em'],
      ['Strikethrough', 's'],
      ['Code', 'code'],
      ['Heading Level 1', 'h1'],
      ['Heading Level 2', 'h2'],
    ];
    await page.keyboard.press(height > 500 ? 'ControlOrMeta+a' : 'Shift+Home');
    for (const [name, element] of looks) {
      await tool(name).click();
      await expect(text.locator(element)).toHaveText('word');
      await expect(tool(name)).toHaveAttribute('aria-pressed', 'true');
      await tool(name).click();
      await expect(text.locator(element)).toHaveCount(0);
    }
    await tool('Link').click();
    await page.getByRole('textbox', { name: 'Link' }).fill('javascript:alert(document.domain)');
    await expect(page.getByText('You must enter a valid link.')).toBeVisible();
    await page.getByRole('textbox', { name: 'Link' }).fill('a.example/x');
    await page.getByRole('button', { name: 'Insert Link' }).click();
    await expect(text.locator('a')).toHaveAttribute('href', '//a.example/x');
    await page.keyboard.press('Tab');
    await tool('Link').press('Enter');
    await expect(text.locator('a')).toHaveCount(0);
    await expect(text).toBeFocused();

    const blocks: [string, string][] = [
      ['Add a bulleted list', 'ul li'],
      ['Add a numbered list', 'ol li'],
      ['Add a spoiler', '.spoiler'],
      ['Add a quote', 'blockquote'],
      ['Add a code block', 'pre'],
    ];
    await page.keyboard.press('End');
    for (const [name, element] of blocks) {
      await tool(name).click();
      await expect(text.locator(element)).toHaveText('word');
      await tool(name).click();
      await expect(text.locator(element)).toHaveCount(0);
    }
    await tool('Add a separator').click();
    await expect(text).toBeFocused();
    await page.keyboard.type('below');
    await save.click();
    await expect(saved.getByRole('separator')).toBeVisible();
    await expect(saved).toHaveText('wordbelow');
  });
}

test('people, emojis and GIFs come into the text where the cursor was', async ({ page }) => {
  const { text, tool, save, saved, section } = await openEditor(page, 'user-comment');
  await page.keyboard.type('Hi @max');
  await section.getByRole('button', { name: 'Mention maximilienne' }).click();
  await expect(text).toBeFocused();
  await page.keyboard.type('look ');
  await tool('Add an emoji').click();
  await page.getByRole('button', { name: ':qvslime:' }).first().click();
  await expect(text).toBeFocused();
  await page.keyboard.type(' yes');
  await expect(text).toHaveText('Hi @maximilienne look  yes');

  await tool('Add a GIF').click();
  await page.getByRole('button', { name: 'frog' }).click();
  await page.getByRole('button', { name: /^GIF/ }).first().click();
  await expect(text).toBeFocused();
  await page.keyboard.type('after');
  await expect(text.locator('video')).toHaveCount(1);
  await save.click();
  await expect(saved).toContainText('@maximilienne');
  await expect(saved.getByRole('img', { name: 'slime' })).toBeVisible();
  await expect(saved.getByRole('img', { name: 'GIF' })).toBeVisible();
  await expect(saved).toContainText('after');
});

test('another opening of the emojis asks for no group again', async ({ page }) => {
  const { tool } = await openEditor(page, 'user-comment');
  for (const _ of [1, 2, 3]) {
    await tool('Add an emoji').click();
    await page.getByRole('tab', { name: 'Flags' }).click();
    await expect(page.getByRole('button', { name: /^:g8/ }).first()).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('tab', { name: 'Flags' })).toHaveCount(0);
  }
  const asked = (await siteRequests(page))
    .filter(({ path }) => path.includes('emojis-in-view'))
    .flatMap(({ body }) => (body as { group_ids: number[] }).group_ids);
  expect(asked.length).toBeGreaterThan(0);
  expect(new Set(asked).size, 'groups that were asked for once').toBe(asked.length);
});

test('a text is saved with its pictures, and not without one that failed', async ({ page }) => {
  const { text, tool, save, saved } = await openEditor(page, 'user-comment');
  await page.keyboard.type('Look:');
  await faults(page, { match: 'media-items/add-one', status: 500, times: 1, delayMs: 1500 });
  await pickPicture(page, () => tool('Add an image').click());
  await expect(text.getByRole('progressbar')).toBeVisible();
  await save.click();
  await expect(page.getByText('Failed to upload your image.')).toBeVisible();
  await expect(text.getByRole('progressbar')).toHaveCount(0);
  await expect(saved).toHaveCount(0);

  await faults(page, { match: 'media-items/add-one', delayMs: 1500 });
  await startWriting(text);
  await pickPicture(page, () => tool('Add an image').click());
  await expect(text.getByRole('progressbar')).toBeVisible();
  await save.click();
  await expect(saved.getByRole('button', { name: 'Picture' })).toBeVisible();
});

test('a picture can be chosen however slow the site is, and a choice can be made again', async ({
  page,
}) => {
  const { text, tool } = await openEditor(page, 'user-comment');
  const limits = 'dash/media-items';
  await page.keyboard.type('Look:');
  await faults(page, { match: limits, status: 500, times: 1, delayMs: 7000 });
  const opened = async (button: Locator) => {
    const choice = page.waitForEvent('filechooser');
    await button.click();
    return choice;
  };
  const first = await opened(tool('Add an image'));
  await first.setFiles('demo-site/media/files/desk/gull-trouble.webp');
  const retry = page.getByRole('button', { name: 'Retry' });
  await expect(retry).toBeInViewport({ ratio: 1 });
  await retry.click();
  await page.getByRole('button', { name: '1 Confirm' }).click();
  await expect(text.getByRole('img')).toHaveCount(1);

  await startWriting(text);
  // The picture may have been tapped, which nothing can be inserted into.
  await text.getByText('Look:').click();
  const cancelled = await opened(tool('Add an image'));
  await cancelled.element().dispatchEvent('cancel');
  const again = await opened(page.getByRole('button', { name: 'Choose files' }));
  await again.setFiles({ name: 'a.png', mimeType: 'image/png', buffer: Buffer.from('No picture') });
  await expect(page.getByText('Ineligible file')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Confirm' })).toHaveCount(0);
  const better = await opened(page.getByRole('button', { name: 'Choose files' }));
  await better.setFiles('demo-site/media/files/desk/gull-trouble.webp');
  await expect(page.getByRole('button', { name: '1 Confirm' })).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Photo 1' })).toBeChecked();
  await expect(page.locator('input[type=file]')).toHaveCount(0);
  // A tap beside it closes the sheet, whatever folder is open.
  await page.mouse.click(195, 60);
  await expect(page.getByRole('button', { name: '1 Confirm' })).toHaveCount(0);
});

test('a picture arrives in its text also while another page lies above', async ({ page }) => {
  const { text, tool, save, saved } = await openEditor(page, 'user-comment');
  await page.keyboard.type('Look:');
  await faults(page, { match: 'media-items/add-one', delayMs: 3000 });
  await pickPicture(page, () => tool('Add an image').click());
  await expect(text.getByRole('progressbar')).toBeVisible();
  await page.getByRole('button', { name: 'A whole page' }).click();
  await expect(page.locator('iframe')).toHaveCount(1);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(text).toHaveText('Look:');
  await save.click();
  await expect(saved.getByRole('button', { name: 'Picture' })).toBeVisible();
});

test('addresses on a line of their own are embedded, and pasted content does no harm', async ({
  page,
}) => {
  const { text, save, saved } = await openEditor(page, 'emberlit-post-article');
  await page.keyboard.press('ControlOrMeta+End');
  await page.keyboard.press('Enter');
  await page.keyboard.type('https://www.youtube.com/watch?v=M7lc1UVf-VE');
  await page.keyboard.press('Enter');
  await expect(text.locator('.film')).toBeVisible();
  await page.keyboard.type('https://soundcloud.com/someone/a-song');
  await page.keyboard.press('Enter');
  await expect(text.getByText('Listen on SoundCloud')).toBeVisible();
  await text.evaluate((element) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData(
      'text/html',
      '<h1>Big</h1><p><a href="java&#10;script:alert(1)">trap</a> <b>bold</b><img src=x onerror=alert(1)></p><table><tr><td>cell</td></tr></table>',
    );
    element.dispatchEvent(
      new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
    );
  });
  await expect(text.locator('strong').last()).toHaveText('bold');
  await expect(text.locator('h1')).toHaveText('Big');
  await expect(text.getByText('trap')).toBeVisible();
  await expect(text.locator('a[href^="java"]')).toHaveCount(0);
  await save.click();
  await expect(saved.getByRole('link', { name: 'Watch the video' })).toBeVisible();
  await expect(saved.getByRole('link', { name: 'Listen on SoundCloud' })).toBeVisible();
});

test('a long article on a phone with its keyboard open: sheets, pages and brightness come and go', async ({
  page,
}) => {
  await signIn(page, 'staff');
  await page.setViewportSize({ width: 390, height: 500 });
  await page.goto('/dev/styleguide');
  await page.getByRole('button', { name: 'Editors' }).click();
  const open = page.getByRole('button', { name: 'A whole page' });
  const text = page.frameLocator('iframe').last().getByRole('textbox');
  const question = page.getByText('Are you sure you want to discard your unsaved changes?');

  const back = page.getByRole('button', { name: 'Back' }).last();

  // Nothing was typed, so nothing is asked.
  await open.click();
  await text.getByText('Nobody had told them to.').first().click();
  await back.click();
  await expect(open).toBeVisible();

  await open.click();
  await text.getByText('Nobody had told them to.').first().click();
  await expect(page.getByRole('toolbar')).toBeInViewport({ ratio: 1 });
  await expect(text).toBeFocused();
  await page.keyboard.type('First. ');
  await page.getByRole('button', { name: 'Add an emoji' }).click();
  await expect(page.getByRole('tab').first()).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(text).toBeFocused();
  await page.keyboard.type('Second. ');
  await page.getByRole('button', { name: 'Add a GIF' }).click();
  await expect(page.getByText('Find a GIF')).toBeVisible();
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await expect(text).toBeFocused();
  await page.keyboard.type('Third. ');
  await expect(text).toContainText('First. Second. Third. ');

  // A key that is pressed in the text finds its way, too.
  await page.keyboard.press('Escape');
  await expect(question).toBeVisible();
  // Who stays goes on writing, however they were about to leave.
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(text).toBeFocused();
  await expect(question).toHaveCount(0);
  await back.click();
  await expect(question).toBeVisible();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  await expect(text).toBeFocused();
});

/** As on phones: over the page, which may have been moved up beneath it, or be zoomed. */
const layKeyboard = (page: Page, height: number, pageTop = 0, scale = 1) =>
  page.evaluate(
    ([keyboard, pageTop, scale]) => {
      const view = visualViewport as VisualViewport;
      const [width, height] = [innerWidth / scale, (innerHeight - keyboard) / scale];
      for (const [name, value] of Object.entries({ width, height, pageTop, scale }))
        Object.defineProperty(view, name, { value, configurable: true });
      view.dispatchEvent(new Event('resize'));
    },
    [height, pageTop, scale] as const,
  );

test('the tools of a text stand on a keyboard that lies over the page, wherever that is moved', async ({
  page,
}) => {
  await openEditor(page, 'user-comment');
  await page.getByRole('button', { name: 'A whole page' }).click();
  await startWriting(page.frameLocator('iframe').last().getByRole('textbox'));
  const tools = page.getByRole('toolbar').last();
  const end = () =>
    tools.evaluate((it) => Math.round(it.getBoundingClientRect().bottom - innerHeight));
  await expect.poll(end).toBe(0);
  for (const [height, moved, zoom] of [
    [336, 0, 1],
    [336, 100, 1],
    [336, 0, 1.25],
    [0, 0, 1.25],
    [0, 0, 1],
  ] as const) {
    await layKeyboard(page, height, moved, zoom);
    await expect.poll(end).toBe(moved - height);
  }
});

test('a keyboard takes its height from a dialog, and not again from the text in it', async ({
  page,
}) => {
  await signIn(page, 'creator');
  await page.goto('/creator/supporters');
  await page.getByRole('button', { name: /^(Create|Edit) template/ }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByRole('toolbar')).toBeVisible();
  const frame = dialog.locator('iframe');
  const { y, height } = await restingPlace(frame);
  await layKeyboard(page, 336);
  await expect.poll(async () => (await frame.boundingBox())?.y).toBeLessThan(y);
  expect((await restingPlace(frame)).height).toBe(height);
});

test('a notice lies over the tools of neither a post nor its article', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await page.getByRole('navigation').getByRole('button', { name: 'Post' }).click();
  const expectFree = async (notice: RegExp, tools: string) => {
    const { y, height } = await restingPlace(page.getByRole('alert').filter({ hasText: notice }));
    const bar = await page.getByRole('toolbar', { name: tools, exact: true }).boundingBox();
    expect(y + height).toBeLessThan(bar?.y ?? 0);
  };
  await faults(page, { match: 'add-media', status: 500 }, { match: 'add-one', status: 500 });
  await pickPicture(page, () => page.getByRole('button', { name: 'Add Image' }).click());
  await expectFree(/went wrong/, 'Post');
  await page.getByRole('button', { name: 'Article' }).click();
  await startWriting(page.frameLocator('iframe').getByRole('textbox'));
  await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
  await expectFree(/Failed to upload/, 'Text tools');
});

test('a text outlives a page above it and another brightness', async ({ page }) => {
  const { text, save, saved } = await openEditor(page, 'user-comment');
  await page.keyboard.type('kept');
  await page.getByRole('button', { name: 'Light', exact: true }).click();
  await expect(text).toHaveCSS('color', 'rgb(0, 0, 0)');
  await page.getByRole('button', { name: 'A whole page' }).click();
  await expect(page.getByText('Post Article')).toBeVisible();
  // The page is taken away once the other one has covered it.
  await expect(page.locator('iframe')).toHaveCount(1);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(text).toHaveText('kept');
  await expect(text).toHaveCSS('color', 'rgb(0, 0, 0)');
  await startWriting(text);
  await page.keyboard.press('End');
  await page.keyboard.type('!');
  await save.click();
  await expect(saved).toHaveText('kept!');
});

test('pictures of an article that a lost connection kept back come once it is there again', async ({
  page,
  context,
}) => {
  await signIn(page, 'creator');
  await page.goto('/post-feed?post=9233');
  await page.getByRole('button', { name: 'More options' }).last().click();
  await page.getByRole('button', { name: 'Edit Post' }).click();
  const article = page.getByRole('button', { name: 'Article, added' });
  await article.waitFor();
  // One is cut off before its address is known, the other one after that.
  await faults(page, { match: '/content/hydrate', status: 503, times: 1 });
  await page.route('**/shots/lighthouse*', (route) => route.abort());
  const failure = page.waitForResponse((answer) => answer.status() === 503);
  await article.click();
  await failure;
  const pictures = page.frameLocator('iframe').last().locator('.picture');
  const widths = () =>
    pictures.evaluateAll((all) => all.map((it) => it.querySelector('img')?.naturalWidth));
  // The frame of the post's own text goes meanwhile.
  await expect(async () => expect(await widths()).toEqual([undefined, 0])).toPass();
  await context.setOffline(true);
  await page.unroute('**/shots/lighthouse*');
  await context.setOffline(false);
  await expect.poll(widths).toEqual([900, 1280]);
});
