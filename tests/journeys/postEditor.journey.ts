import type { Locator, Page } from '@playwright/test';
import sharp from 'sharp';
import {
  type Account,
  expect,
  type Fault,
  faults,
  mainBar,
  pickPicture,
  signIn,
  siteRequests,
  startWriting,
  test,
} from './journey.ts';

const SAVE = '/web/posts/manage/save/';

/** Opens a new post, as most people do: with the button below every feed. */
async function openEditor(page: Page, account: Account = 'demo') {
  await signIn(page, account);
  await page.goto('/');
  await page.getByRole('button', { name: 'Post', exact: true }).click();
  return editorOf(page);
}

async function pickPictures(page: Page, names: string[]) {
  const choice = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Add Image' }).click();
  await (await choice).setFiles(names.map((name) => `demo-site/media/files/desk/${name}.webp`));
  await page.getByRole('button', { name: `${names.length} Confirm` }).click();
}

async function editorOf(page: Page) {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const text = page.frameLocator('iframe').getByRole('textbox');
  await startWriting(text);
  return { text, button };
}

const asked = async (page: Page, part: string) =>
  (await siteRequests(page)).filter(({ method, path }) => method === 'POST' && path.includes(part));

const sent = async (page: Page) =>
  (await asked(page, SAVE)).map(({ body }) => body as Record<string, unknown>);

test('a line of text is published, with the last letter and only once', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/');
  await page.getByRole('button', { name: 'Post', exact: true }).dblclick();
  const { button } = await editorOf(page);
  await page.keyboard.type('A frog walks into a ba');
  await expect(button('Publish')).toBeEnabled();
  await page.keyboard.type('r');
  await button('Publish').dblclick();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  await expect(button('Publish')).toHaveCount(0);
  expect(await asked(page, 'new-post')).toHaveLength(1);
  const saves = await sent(page);
  expect(saves).toHaveLength(1);
  expect(saves[0]).toMatchObject({ status: 'active', mediaItemIds: [], video_id: 0, game_id: 0 });
  expect(saves[0]?.lead_content).toContain('"A frog walks into a bar"');
});

const both = ['draft', 'active'];
const troubles: [name: string, fault: Omit<Fault, 'match'>, told: RegExp, saves: string[]][] = [
  ['refused', { body: { payload: { success: false } } }, /^Couldn't save your post as draft/, both],
  // Nobody knows whether the post is out, which a draft would take back.
  ['dropped', { status: 0 }, /^Something went wrong/, ['active']],
  [
    'answered without the post',
    { body: { payload: { success: true } } },
    /^Something went wrong/,
    both,
  ],
];
for (const [name, fault, told, statuses] of troubles) {
  test(`a save that is ${name} loses nothing, and goes out again`, async ({ page }) => {
    const { text, button } = await openEditor(page);
    await page.keyboard.type('Every letter counts');
    await faults(page, { match: SAVE, ...fault });
    await button('Save draft').click();
    await expect(page.getByText(told)).toBeVisible();
    await expect(text).toHaveText('Every letter counts');
    await faults(page);
    await button('Publish').click();
    await expect(page.getByText('Your post was published.')).toBeVisible();
    const saves = await sent(page);
    expect(saves.map(({ status }) => status)).toEqual(statuses);
    expect(saves.at(-1)?.lead_content).toBe(saves[0]?.lead_content);
    expect(new Set((await asked(page, SAVE)).map(({ path }) => path)).size).toBe(1);
  });
}

test('a save that is taken without an answer is found on the site, and not sent again', async ({
  page,
}) => {
  const { button } = await openEditor(page);
  await page.keyboard.type('Did that arrive?');
  await faults(page, { match: SAVE, losesAnswer: true });
  await button('Publish').click();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  await expect(button('Publish')).toHaveCount(0);
});

test('a silent site is told of, and who leaves knows what may come of it', async ({ page }) => {
  const { button } = await openEditor(page);
  await page.keyboard.type('Anybody there?');
  await faults(page, { match: SAVE, delayMs: 12_000 });
  await button('Publish').click();
  await expect(page.getByText('Still waiting for an answer...')).toBeVisible({ timeout: 10_000 });
  await button('Close').click();
  await expect(page.getByText(/may still be published/)).toBeVisible();
  await button('Leave').click();
  await expect(button('Publish')).toHaveCount(0);
  await expect(page.getByText('Your post was published.')).toBeVisible();
});

test('a picture stays away that was discarded with its article while it came', async ({ page }) => {
  const { button } = await openEditor(page);
  const text = page.frameLocator('iframe').last().getByRole('textbox');
  await button('Article').click();
  await startWriting(text);
  await faults(page, { match: 'media-items/add-one', delayMs: 3000 });
  const arrived = page.waitForResponse(/add-one/);
  await pickPicture(page, () => button('Add an image').click());
  await expect(text.getByRole('progressbar')).toBeVisible();
  await button('Back').click();
  await button('Yes').click();
  await button('Article').click();
  await startWriting(text);
  await page.keyboard.type('Another one');
  await arrived;
  await page.waitForTimeout(300);
  await expect(text.locator('.picture')).toHaveCount(0);
});

test('the question whether to leave a post goes when the site answers', async ({ page }) => {
  const { text, button } = await openEditor(page);
  await page.keyboard.type('Anybody there?');
  const publish = async (fault: Omit<Fault, 'match'>) => {
    await faults(page, { match: SAVE, delayMs: 8000, times: 1, ...fault });
    await button('Publish').click();
    await expect(page.getByText('Still waiting for an answer...')).toBeVisible({ timeout: 8000 });
    await button('Close').click();
    await expect(button('Leave')).toBeVisible();
  };
  await publish({ status: 500 });
  await expect(button('Leave')).toHaveCount(0);
  await expect(text).toHaveText('Anybody there?');
  await publish({});
  await expect(page.getByText('Your post was published.')).toBeVisible();
  await expect(button('Leave')).toHaveCount(0);
  await expect(button('Publish')).toHaveCount(0);
});

/** The site forgets who is signed in, which the app learns by the next tap. */
async function loseSession(page: Page, next: Locator) {
  await page.request.post('/site-api/web/dash/account/logout', { data: {} });
  await next.click();
  await expect(page.getByText("You've been logged out.")).toBeVisible();
}

async function enterAgain(page: Page, name: string) {
  await page.getByRole('button', { name: 'Log in', exact: true }).first().click();
  await page.getByLabel('Username').fill(name);
  await page.getByLabel('Password', { exact: true }).fill(`${name}-pass`);
  await page.getByRole('button', { name: 'Login', exact: true }).first().click();
}

test('a post that a sign-out interrupts goes on after the next sign-in', async ({ page }) => {
  await signIn(page, 'demo');
  await page.goto('/c/shaders');
  await page.getByRole('tab', { name: 'Not water' }).click();
  await page.getByRole('button', { name: 'New post' }).click();
  const { button } = await editorOf(page);
  await page.keyboard.type('The lighthouse hums at night');
  await pickPictures(page, ['boss-plan']);
  await button('Article').click();
  await startWriting(page.frameLocator('iframe').last().getByRole('textbox'));
  await page.keyboard.type('It was built for the fog');
  await button('Save').click();
  await expect(button('Publish')).toBeEnabled();
  await loseSession(page, button('Publish'));

  const enter = (name: string) => enterAgain(page, name);
  const offer = page.getByRole('heading', { name: 'Keep writing?' });
  const isNothingOffered = async () => {
    await expect(mainBar(page)).toBeVisible();
    await page.waitForTimeout(500);
    await expect(offer).toHaveCount(0);
  };
  await enter('creator');
  await isNothingOffered();
  await page.request.post('/site-api/web/dash/account/logout', { data: {} });
  await button('Post').click();
  await enter('demo');
  await expect(page.getByText(/"The lighthouse hums at night"/)).toBeVisible();
  await button('Keep writing').click();
  await expect(page.frameLocator('iframe').getByRole('textbox')).toHaveText(/hums at night/);
  await button('Publish').click();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  const post = (await sent(page)).at(-1);
  expect(post?.lead_content).toContain('The lighthouse hums at night');
  expect(post?.mediaItemIds).toHaveLength(1);
  expect(post?.article_content).toContain('It was built for the fog');
  expect(post?.attached_communities).toEqual([
    { community_id: expect.any(Number), channel_id: expect.any(Number) },
  ]);

  await page.request.post('/site-api/web/dash/account/logout', { data: {} });
  await button('Post').click();
  await enter('demo');
  await isNothingOffered();
});

test('a text waits until its page could be read, also beside another one', async ({ page }) => {
  const { button } = await openEditor(page);
  await page.keyboard.type('First thought');
  await loseSession(page, button('Publish'));
  await enterAgain(page, 'demo');
  await faults(page, { match: '/web/posts/manage/', status: 500 });
  await button('Keep writing').click();
  await expect(button('Retry')).toBeVisible();
  await button('Back').click();
  await faults(page);
  await button('Post').click();
  await editorOf(page);
  await page.keyboard.type('Second thought');
  await loseSession(page, button('Publish'));
  await enterAgain(page, 'demo');
  await expect(page.getByText(/"First thought", "Second thought"/)).toBeVisible();
  await button('Keep writing').click();
  const text = page.frameLocator('iframe').last().getByRole('textbox');
  for (const words of ['Second thought', 'First thought']) {
    await expect(text).toHaveText(words);
    await button('Publish').click();
  }
  await expect(text).toHaveCount(0);
  const published = (await sent(page)).slice(-2).map(({ lead_content }) => lead_content);
  expect(published).toEqual([
    expect.stringContaining('Second thought'),
    expect.stringContaining('First thought'),
  ]);
});

test('a post with everything is scheduled, and each value arrives', async ({ page }) => {
  const { button } = await openEditor(page, 'creator');
  await page.keyboard.type('All of it');
  const uploads = page.getByRole('progressbar', { name: 'Upload' });
  await pickPictures(page, ['boss-plan', 'item-sheet']);
  await expect(uploads).toHaveCount(0);
  await pickPictures(page, ['soggy-level']);
  await expect(uploads).toHaveCount(0);
  await page.getByRole('button', { name: 'Move Picture 3', exact: true }).focus();
  await page.keyboard.press('ArrowLeft');

  await button('Article').click();
  await startWriting(page.frameLocator('iframe').last().getByRole('textbox'));
  await page.keyboard.type('A long story');
  await button('Save').click();

  await button('Poll').click();
  await page.getByRole('textbox', { name: 'Choice 1' }).fill('Yes');
  await button('Save').click();
  await expect(page.getByText('Polls need at least 2 choices filled out.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Choice 2' }).fill('No');
  await button('Save').click();

  await button('Schedule').click();
  await page.getByRole('button', { name: /^Timezone/ }).click();
  await page.getByRole('tab', { name: 'Asia' }).click();
  await page.getByRole('radio', { name: /Tokyo/ }).click();
  await button('Select').click();
  await page.getByRole('button', { name: /^Date and Time/ }).click();
  const day = `${new Date().getFullYear() + 1}-07-24`;
  await page.getByRole('textbox', { name: 'Date and Time' }).fill(`${day}T18:30`);
  await button('Select').click();
  await button('Save').click();

  await button('Extras').click();
  await page.getByRole('radio', { name: 'Friends only' }).click();
  await button('Save').click();

  await button('Add Game').click();
  await button('Lampwick Point').click();
  await button('Add ...').click();
  await button('Add realm').click();
  await button('Cities').click();
  await button('Save').click();
  await button('Add ...').click();
  await button('Add community').click();
  await page.getByRole('button', { name: /^Shader Wizards/ }).click();
  await page.getByRole('button', { name: 'Not water' }).click();
  await page.getByRole('tab', { name: 'Picture 1' }).click();

  await expect(button('Save draft')).toHaveCount(0);
  await page.getByRole('button', { name: 'Schedule', exact: true }).first().click();
  await expect(page.getByText(/^Scheduled your post/)).toBeVisible();
  const [body] = await sent(page);
  expect(body).toMatchObject({
    status: 'draft',
    scheduled_for: Date.parse(`${day}T18:30:00+09:00`),
    scheduled_for_timezone: 'Asia/Tokyo',
    poll_item_count: 2,
    poll_item1: 'Yes',
    poll_item2: 'No',
    poll_duration: 86_400,
    allow_comments: 2,
    post_to_user_profile: true,
    as_game_owner: false,
    attached_realms: [expect.any(Number)],
    attached_communities: [{ community_id: expect.any(Number), channel_id: expect.any(Number) }],
  });
  expect(body?.article_content).toContain('A long story');
  expect(body?.game_id).toBeGreaterThan(0);
  expect(body?.background_id).toBeGreaterThan(0);
  // The third picture, which arrived with the highest id, was put before the second.
  const ids = body?.mediaItemIds as number[];
  expect(ids).toHaveLength(3);
  expect(ids[1]).toBe(Math.max(...ids));
});

test('a post is scheduled by the clock of another place, and shows that hour again', async ({
  page,
  browser,
  baseURL,
}) => {
  test.setTimeout(200_000);
  const year = new Date().getFullYear() + 1;
  // New York's clocks skip an hour on this night.
  const sunday = 14 - ((new Date(Date.UTC(year, 2, 1)).getUTCDay() + 6) % 7);
  const skipped = `${year}-03-${String(sunday).padStart(2, '0')}T02:30`;
  const rows: [device: string, region: string, zone: string, chosen: string, offset: string][] = [
    ['Asia/Calcutta', 'Asia', 'Asia/Kolkata', `${year}-01-15T00:30`, '+05:30'],
    ['America/New_York', 'UTC', 'UTC', `${year}-07-15T12:00`, 'Z'],
    ['America/New_York', 'UTC', 'UTC', skipped, 'Z'],
    ['Europe/London', 'America', 'America/New_York', `${year}-01-15T23:15`, '-05:00'],
    ['Australia/Sydney', 'America', 'America/New_York', `${year}-07-15T23:15`, '-04:00'],
  ];
  const { button } = await openEditor(page);
  await page.keyboard.type('At the right time');
  await button('Save draft').click();
  await expect(page.getByText('Saved your post as a draft.')).toBeVisible();
  const [draft] = await asked(page, SAVE);
  const storageState = await page.context().storageState();
  let before: { zone: string; time: string } | null = null;

  for (const [timezoneId, region, zone, chosen, offset] of rows) {
    const device = await browser.newContext({ baseURL, timezoneId, storageState });
    const there = await device.newPage();
    const button = (name: string | RegExp) => there.getByRole('button', { name, exact: true });
    await there.goto(`/post-feed?post=${draft?.path.split('/').at(-1)}`);
    await button('Edit post').click();
    await button(/^Schedule(, added)?$/)
      .last()
      .click();
    const place = button(/^Timezone/);
    const time = button(/^Date and Time/);
    await expect(place).toHaveAccessibleName(new RegExp(`\\) ${before?.zone ?? zone}$`));
    if (before) await expect(time).toHaveAccessibleName(`Date and Time: ${before.time}`);

    await place.click();
    await there.getByRole('tab', { name: region, exact: true }).click();
    await there.getByRole('radio', { name: new RegExp(`\\) ${zone}$`) }).click();
    await button('Select').click();
    await time.click();
    const input = there.getByRole('textbox', { name: 'Date and Time' });
    if (!before) {
      await input.fill('2020-01-01T10:00');
      await button('Select').click();
      await expect(there.getByText(/^Choose a date between today/)).toBeVisible();
    }
    await input.fill(chosen);
    await button('Select').click();
    const [day, clock] = ['dateStyle', 'timeStyle'].map((style) =>
      new Date(`${chosen}Z`)
        .toLocaleString('en-US', { timeZone: 'UTC', [style]: 'medium' })
        .replace('\u202f', ' '),
    );
    before = { zone, time: `${day} ${clock}` };
    await expect(time).toHaveAccessibleName(`Date and Time: ${before.time}`);
    await button('Save').click();
    await button('Schedule').first().click();
    await expect(there.getByText(/^Scheduled your post/)).toBeVisible();
    expect((await sent(page)).at(-1)).toMatchObject({
      scheduled_for: Date.parse(`${chosen}${offset}`),
      scheduled_for_timezone: zone,
    });
    await device.close();
  }
});

test('pictures are reached by mouse, and one drag takes the last to the front', async ({
  page,
}) => {
  await openEditor(page);
  await page.keyboard.type('Eight of them');
  await pickPictures(page, ['boss-plan']);
  const picture = (number: number) =>
    page.getByRole('group', { name: `Picture ${number}`, exact: true });
  const handle = (number: number) =>
    page.getByRole('button', { name: `Move Picture ${number}`, exact: true });
  await expect(picture(1)).toBeVisible();
  await expect(handle(1)).toHaveCount(0);
  await pickPictures(page, ['item-sheet', 'soggy-level', 'sprite-sheet', 'mushroom-physics']);
  await pickPictures(page, ['item-sheet', 'soggy-level', 'sprite-sheet']);
  await expect(page.getByRole('progressbar', { name: 'Upload' })).toHaveCount(0);
  const last = await picture(8).locator('img').first().getAttribute('src');

  await picture(1).hover();
  await page.mouse.wheel(0, 2000);
  await expect(page.getByRole('button', { name: 'Add Image' })).toBeInViewport({ ratio: 0.9 });
  for (const [from, to] of [
    [60, 380],
    [60, 380],
  ] as const) {
    await page.mouse.move(from, 100);
    await page.mouse.down();
    await page.mouse.move(to, 100, { steps: 5 });
    await page.mouse.up();
  }
  await expect(picture(5)).toBeInViewport({ ratio: 0.5 });

  for (let time = 1; time <= 2; time += 1) {
    await handle(8).scrollIntoViewIfNeeded();
    await handle(8).hover();
    await page.mouse.down();
    await page.mouse.move(200, 150, { steps: 5 });
    await page.mouse.move(8, 150, { steps: 5 });
    await expect(picture(1)).toBeInViewport({ ratio: 0.9 });
    await page.mouse.up();
    await expect(picture(time).locator('img').first()).toHaveAttribute('src', last ?? '');
  }
});

test('the third of five pictures breaks off, and nothing else is lost', async ({ page }) => {
  const { text, button } = await openEditor(page);
  await page.keyboard.type('Five of them');
  const slow = { match: 'add-media', delayMs: 3000 };
  await faults(page, { ...slow, times: 2 }, { ...slow, times: 1, status: 500 }, slow);
  await pickPictures(page, [
    'boss-plan',
    'item-sheet',
    'mushroom-physics',
    'soggy-level',
    'sprite-sheet',
  ]);
  await expect(page.getByRole('group', { name: /^Picture/ })).toHaveCount(5);
  await button('Publish').click();
  await expect(page.getByText('You must wait for uploads to finish.')).toBeVisible();
  await expect(page.getByRole('group', { name: /^Picture/ })).toHaveCount(4);
  await expect(page.getByRole('progressbar', { name: 'Upload' })).toHaveCount(0);
  // The others have arrived since, which doesn't make up for it.
  await expect(page.getByText(/^Something went wrong/)).toBeVisible();
  await expect(text).toHaveText('Five of them');
  await button('Publish').click();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  const [body] = await sent(page);
  expect(body?.mediaItemIds).toHaveLength(4);
});

test('the page of the editor is reloaded in mid-sentence, and has every letter', async ({
  page,
}) => {
  const { text, button } = await openEditor(page);
  await page.keyboard.type('Half a sen');
  await page.locator('iframe').evaluate((frame: HTMLIFrameElement) => {
    const { srcdoc } = frame;
    frame.srcdoc = srcdoc;
  });
  await expect(text).toHaveText('Half a sen');
  await startWriting(text);
  await page.keyboard.press('ControlOrMeta+End');
  await page.keyboard.type('tence');
  await button('Publish').click();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  expect((await sent(page))[0]?.lead_content).toContain('"Half a sentence"');
});

test('a draft is found again, finished and published', async ({ page }) => {
  const { button } = await openEditor(page);
  await page.keyboard.type('To be');
  await button('Save draft').click();
  await expect(page.getByText('Saved your post as a draft.')).toBeVisible();
  const [save] = await asked(page, SAVE);
  await page.goto(`/post-feed?post=${save?.path.split('/').at(-1)}`);
  await button('Edit post').click();
  const { text } = await editorOf(page);
  await page.keyboard.press('ControlOrMeta+End');
  await page.keyboard.type(' continued');
  await expect(text).toHaveText('To be continued');
  await button('Publish').click();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  const saves = await sent(page);
  expect(saves.map(({ status }) => status)).toEqual(['draft', 'active']);
  expect(saves[1]?.lead_content).toContain('"To be continued"');
});

test('an old post that is saved untouched goes back as it came', async ({ page }) => {
  await signIn(page, 'demo');
  const made = await page.request.post('/site-api/web/posts/manage/new-post', { data: {} });
  const { id } = (await made.json()).payload.post;
  const text = (said: string) => ({
    type: 'text',
    text: said,
    marks: [],
    content: [],
    attrs: null,
  });
  const content = [
    { type: 'paragraph', text: '', attrs: null, marks: [], content: [text('An old one')] },
    { type: 'hologram', depth: 3, content: [{ type: 'ghost' }] },
  ];
  const head = { version: '1.0.0', createdOn: 1_700_000_000, hydration: [] };
  const before = {
    lead_content: JSON.stringify({ ...head, context: 'emberlit-post-lead', content }),
    article_content: JSON.stringify({ ...head, context: 'emberlit-post-article', content }),
    status: 'active',
    allow_comments: 2,
    post_to_user_profile: false,
    attached_realms: [],
    poll_item_count: 2,
    poll_item1: 'Yes',
    poll_item2: 'No',
    poll_duration: 7200,
  };
  await page.request.post(`/site-api${SAVE}${id}`, { data: before });

  await page.goto(`/post-feed?post=${id}`);
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const edit = async () => {
    await button('More options').first().click();
    await button('Edit Post').click();
    await expect(page.frameLocator('iframe').getByText('An old one')).toBeVisible();
  };
  // Closing without a change asks nothing.
  await edit();
  await button('Close').click();
  await expect(button('Save')).toHaveCount(0);
  await edit();
  await button('Save').click();
  await expect(page.getByText('Your post was edited.')).toBeVisible();
  const after = (await sent(page)).at(-1) ?? {};
  const { lead_content, article_content, ...values } = before;
  expect(after).toMatchObject(values);
  expect(JSON.parse(String(after.lead_content))).toEqual(JSON.parse(lead_content));
  expect(JSON.parse(String(after.article_content))).toEqual(JSON.parse(article_content));
});

test('a picture that the site would refuse goes out in another form, still transparent', async ({
  page,
}) => {
  const { button } = await openEditor(page);
  const nothing = sharp({ create: { width: 64, height: 64, channels: 4, background: '#0000' } });
  const choice = page.waitForEvent('filechooser');
  await button('Add Image').click();
  await (await choice).setFiles({
    ...{ name: 'ghost.avif', mimeType: 'image/avif' },
    buffer: await nothing.avif().toBuffer(),
  });
  await button('1 Confirm').click();
  await expect
    .poll(async () => (await asked(page, 'add-media')).map(({ body }) => body))
    .toEqual([{ file: expect.objectContaining({ name: 'ghost.png', type: 'image/png' }) }]);
  await expect(page.getByRole('progressbar', { name: 'Upload' })).toHaveCount(0);
  await expect(button('Remove Picture 1')).toBeVisible();
});

test('a video is sent, made ready by the site, and published alone', { tag: '@names' }, async ({
  page,
}) => {
  const { button } = await openEditor(page);
  await page.keyboard.type('It moves');
  const choice = page.waitForEvent('filechooser');
  await button('Add Video').click();
  await (await choice).setFiles('demo-site/media/files/films/deep-dive.mp4');
  await button('1 Confirm').click();
  // A request that breaks off takes nothing away.
  await faults(page, { match: 'add-video-progress', status: 500, times: 1 });
  await expect(page.getByText('Processing...')).toBeVisible();
  await expect(button('Add Image')).toHaveCount(0);
  await expect(page.getByText('Processing...')).toHaveCount(0);
  await button('Publish').click();
  await expect(page.getByText('Your post was published.')).toBeVisible();
  const [body] = await sent(page);
  expect(body).toMatchObject({ mediaItemIds: [], video_id: expect.any(Number) });
  expect(body?.video_id).toBeGreaterThan(0);
});

/**
 * Films a flicker for two seconds, in parts: the first one can't tell the length. Of a small film
 * browsers find it out by themselves.
 */
const recordFilm = (page: Page) =>
  page.evaluate(async () => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 320, height: 240 });
    const context = canvas.getContext('2d');
    const drawing = setInterval(() => {
      const picture = new ImageData(320, 240);
      for (let at = 0; at < picture.data.length; at++) picture.data[at] = Math.random() * 256;
      context?.putImageData(picture, 0, 0);
    }, 50);
    const recorder = new MediaRecorder(canvas.captureStream(), { mimeType: 'video/webm' });
    const parts: Blob[] = [];
    recorder.ondataavailable = ({ data }) => parts.push(data);
    recorder.start(500);
    setTimeout(() => recorder.stop(), 2300);
    await new Promise((end) => recorder.addEventListener('stop', end));
    clearInterval(drawing);
    return [...new Uint8Array(await new Blob(parts).arrayBuffer())];
  });

test('a video that a browser has recorded has a length', async ({ page }) => {
  const { button } = await openEditor(page);
  const buffer = Buffer.from(await recordFilm(page));
  const choice = page.waitForEvent('filechooser');
  await button('Add Video').click();
  await (await choice).setFiles({ name: 'film.webm', mimeType: 'video/webm', buffer });
  await expect(page.getByRole('checkbox', { name: 'Video, 0:02 1' })).toBeChecked();
});

test('a video that the site knows nothing of goes, and one in processing keeps its text', async ({
  page,
}) => {
  const { button } = await openEditor(page);
  await page.keyboard.type('Give it a minute');
  const addVideo = async () => {
    const choice = page.waitForEvent('filechooser');
    await button('Add Video').click();
    await (await choice).setFiles('demo-site/media/files/films/deep-dive.mp4');
    await button('1 Confirm').click();
  };
  await faults(page, { match: 'add-video-progress', status: 404, times: 1 });
  await addVideo();
  await expect(page.getByText(/^Something went wrong while processing/)).toBeVisible();
  await addVideo();
  await expect(page.getByText('Processing...')).toBeVisible();
  await faults(page, { match: 'save-post-progress', status: 500 });
  await button('Publish').click();
  await expect(page.getByText(/^Your post is processing/)).toBeVisible();
  await page.goto(`/post-feed?post=${(await asked(page, SAVE))[0]?.path.split('/').at(-1)}`);
  await expect(page.getByText(/^Your post is being processed/)).toBeVisible();
  await expect(page.getByText('Give it a minute')).toBeVisible();
});

test('realms: two words are typed, five are chosen, and only Save keeps them', async ({ page }) => {
  const { button } = await openEditor(page);
  const search = page.getByRole('textbox', { name: 'Search...' });
  await button('Add Realm').click();
  await search.pressSequentially('pixel art');
  await expect(search).toHaveValue('pixel art');
  await expect(button('Cities')).toHaveCount(0);
  await button('Pixel Art').click();
  await search.fill('');
  for (const name of ['Cozy Games', 'Horror', 'Space', 'Roguelikes']) await button(name).click();
  await expect(page.getByText('5/5')).toBeVisible();
  await expect(page.getByText('Realm limit reached').first()).toBeVisible();
  await expect(button('Platformers')).toHaveCount(0);
  await button('Remove Horror').click();
  await expect(button('Platformers')).toBeVisible();
  await button('Back').click();
  await expect(button('Add Realm')).toBeVisible();

  await button('Add Realm').click();
  await button('Space').click();
  await button('Save').click();
  await expect(button('Remove Space')).toBeVisible();
});

test('a post that is begun in a community or a realm goes there, and shows at once', async ({
  page,
}) => {
  await signIn(page, 'demo');
  await page.goto('/c/shaders');
  await page.getByRole('tab', { name: 'Not water' }).click();
  const publish = async (words: string) => {
    await page.getByRole('button', { name: 'New post' }).click();
    const { button } = await editorOf(page);
    await page.keyboard.type(words);
    await button('Publish').click();
    await expect(page.getByText('Your post was published.')).toBeVisible();
  };
  const firstTile = page.getByRole('tabpanel').getByRole('button').first();
  await publish('Lava, mostly');
  await expect(firstTile).toHaveAccessibleName(/Lava, mostly/);
  const [body] = await sent(page);
  expect(body?.attached_communities).toEqual([
    { community_id: expect.any(Number), channel_id: expect.any(Number) },
  ]);

  await page.goto('/realm/horror');
  await publish('Boo');
  await expect(firstTile).toHaveAccessibleName(/Boo/);
});

test('after the shown picture is removed from a post, the one before it shows', async ({
  page,
}) => {
  await signIn(page, 'creator');
  await page.goto('/post-feed?post=9097');
  const picture = (number: number) => page.getByRole('img', { name: `Picture ${number}` }).first();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await expect(picture(1)).toBeInViewport();
  for (const next of [2, 3, 4]) {
    await page.keyboard.press('ArrowRight');
    await expect(picture(next)).toBeInViewport({ ratio: 0.9 });
  }
  for (const [last, left] of [
    [4, 3],
    [3, 2],
    [2, 1],
  ] as const) {
    await button('More options').first().click();
    await button('Edit Post').click();
    await button(`Remove Picture ${last}`).click();
    await button('Save').click();
    await expect(page.getByText('Your post was edited.')).toBeVisible();
    await expect(button('Save')).toHaveCount(0);
    await expect(picture(left)).toBeInViewport({ ratio: 0.9 });
  }
});
