/*
 * Plays through writing, changing and leaving comments on the demo site's posts, with requests
 * that get lost, doubled or held back on the way. openComments signs in, picks a post that fits a
 * condition, opens its sheet and hands out the helpers that the tests go on with. Routes that
 * disturb a request have to be set before the press that sends it. Where the page alone could
 * mislead, the tests ask the site itself what was saved.
 */
import type { Page } from '@playwright/test';
import {
  expect,
  holdAnswers,
  pickPicture,
  restingPlace,
  sentTwice,
  signIn,
  signInElsewhere,
  siteRequests,
  startWriting,
  test,
} from './journey.ts';

/**
 * Describes only a part of what the site answers, and nothing checks it at run time. If
 * comment_count were missing there, for example, nobodyWrote would be false for each post, and
 * findPost would throw.
 */
interface Post {
  id: number;
  comment_count: number;
  can_comment: boolean;
  allow_comments: number;
  media: unknown[];
  videos: unknown[];
}

/**
 * Uses the cookies of the page, so the sign-in has to come first. It takes the first match among
 * the posts of a single answer, and throws if there is none, so that a test stops here and not
 * later at a sheet that never opens.
 */
async function findPost(page: Page, wanted: (post: Post) => boolean): Promise<Post> {
  const data = { perPage: 200 };
  const answer = await page.request.post('/site-api/web/posts/for-you', { data });
  const { items } = (await answer.json()).payload;
  const posts: Post[] = items.map(
    (it: { action_resource_model: Post }) => it.action_resource_model,
  );
  const post = posts.find(wanted);
  if (!post) throw new Error('The demo site has no such post.');
  return post;
}

const nobodyWrote = (post: Post) => post.comment_count === 0 && post.can_comment;
const someWrote = (post: Post) => post.comment_count > 3 && post.can_comment;
const showsPicture = (post: Post) => post.media.length > 0 && post.videos.length === 0;
const showsNothing = (post: Post) => post.media.length + post.videos.length === 0;

/** Opens the comments of a post, and tells what is found there. */
async function openComments(page: Page, wanted: (post: Post) => boolean) {
  await signIn(page, 'demo');
  const post = await findPost(page, wanted);
  await page.goto(`/post-feed?post=${post.id}`);
  await page.getByRole('button', { name: 'Comments' }).first().click();
  // Looked up anew at each use: when another dialog opens over the first, top and tap mean that
  // one, and after it closes they mean the first again.
  const top = page.getByRole('dialog').last();
  return {
    post,
    top,
    // Takes the last button of that name. After a reply was written, 'More options' therefore
    // means the reply and not the comment above it.
    tap: (name: string | RegExp) => top.getByRole('button', { name }).last().click(),
    // Goes to the end of the text before typing, so what a failed attempt left behind is
    // continued: 'Helo' and then ' there' give 'Helo there'. With an empty text, it only presses
    // the button.
    async write(text: string, button = 'Post') {
      await startWriting(page.frameLocator('iframe').getByRole('textbox'));
      await page.keyboard.press('ControlOrMeta+End');
      await page.keyboard.type(text);
      await page.getByRole('button', { name: button, exact: true }).click();
    },
  };
}

test('people write, answer, react, change and remove, and the post counts along', async ({
  page,
}) => {
  const { top, tap, write } = await openComments(page, nobodyWrote);
  await expect(top.getByText(/start the conversation/)).toBeVisible();
  await tap('Leave a comment');
  await write('First of all');
  await expect(top.getByRole('heading', { name: '1 comment' })).toBeVisible();
  await expect(top.getByText('First of all')).toBeVisible();

  await tap('Reply');
  await write('And second');
  await expect(top.getByRole('heading', { name: '1 reply' })).toBeVisible();
  await tap('Add a reaction');
  await top.getByRole('button', { name: /^:/ }).first().click();
  await expect(top.getByRole('button', { name: /^:.* 1$/, pressed: true })).toBeVisible();
  await tap('More options');
  await tap('Edit Comment');
  await write(' to none', 'Save');
  await expect(top.getByText('And second to none')).toBeVisible();
  await page.keyboard.press('Escape');

  // Escape has led back from the replies to the comments of the post. The number there includes
  // replies: one comment and one reply make 2.
  await expect(top.getByRole('heading', { name: '2 comments' })).toBeVisible();
  await tap('More options');
  await tap('Remove Comment');
  await tap('Yes');
  // The reply goes out of the count with the comment that it belongs to, so one removal leads from
  // 2 to 0.
  await expect(top.getByRole('heading', { name: '0 comments' })).toBeVisible();
  await page.keyboard.press('Escape');
  // The name may leave out a count of zero or say it, and both are right here. A count left over
  // from before, such as 'Comments, 2', isn't matched.
  await expect(page.getByRole('button', { name: /^Comments(, 0)?$/ }).first()).toBeVisible();
});

test('a finger finds the text of a comment wherever it taps on the page', async ({ page }) => {
  const { top, tap } = await openComments(page, nobodyWrote);
  await tap('Leave a comment');
  const text = page.frameLocator('iframe').getByRole('textbox');
  await expect(text).toBeVisible();
  // The taps go to coordinates, so the sheet must have stopped moving before they are measured.
  // The middle of the iframe is tapped and not the text box itself, since the text may fill only a
  // part of it.
  const { x, y, width, height } = await restingPlace(page.locator('iframe'));
  // The second time, while one writes.
  for (const words of ['First', ' of all']) {
    await page.touchscreen.tap(x + width / 2, y + height / 2);
    await expect(text).toBeFocused();
    // As a phone's keyboard does, without a key that would lead to the text by itself.
    await page.keyboard.insertText(words);
  }
  const tools = page.getByRole('toolbar', { name: 'Text tools' });
  await expect(tools).toBeVisible();
  await page.getByRole('button', { name: 'Post', exact: true }).tap();
  await expect(top.getByText('First of all')).toBeVisible();
});

test('a new reply is in view, however long the comment above it is', async ({ page }) => {
  const { top, tap, write } = await openComments(page, nobodyWrote);
  await tap('Leave a comment');
  // 60 times 20 characters make a comment of 1200, which pushes the reply below it far down.
  await write('The gull came back. '.repeat(60));
  await tap('Reply');
  await write('Down here');
  await expect(top.getByText('Down here')).toBeInViewport();
});

/** Cuts off the first answers to a request; `arrives`: the site has done what it was asked. */
async function loseAnswers(page: Page, path: string, { times = 1, arrives = false } = {}) {
  let tries = 0;
  await page.route(path, async (route) => {
    // Requests that pass are counted as well. With times at 1, the first is cut off and the second
    // goes through, and the returned function then tells 2.
    if (++tries > times) return route.continue();
    // The site gets the request and acts on it, but its answer is dropped, and the page sees the
    // same failed connection as if nothing had arrived. Telling these two cases apart is what the
    // page has to manage.
    if (arrives) await route.fetch();
    return route.abort();
  });
  return () => tries;
}

test.describe('a comment without an answer is written once', () => {
  test.beforeEach(async ({ page }) => {
    // The device's clock is ahead of the site's.
    await page.addInitScript(() => {
      // The real function is taken out first, as the new one would otherwise call itself without
      // end. The shift of 600,000 ms is ten minutes, so the page can't find its comment by simply
      // comparing its own time with the site's.
      const { now } = Date;
      Date.now = () => now() + 600_000;
    });
  });

  test('when it never arrived, and stays to be sent again', async ({ page }) => {
    const { top, tap, write } = await openComments(page, nobodyWrote);
    await tap('Leave a comment');
    const tries = await loseAnswers(page, '**/comments/save');
    await write('Through the tunnel');
    await expect(page.getByText(/Check your connection/)).toBeVisible();
    await page.getByRole('button', { name: 'Post', exact: true }).click();
    await expect(top.getByRole('heading', { name: '1 comment' })).toBeVisible();
    await expect(top.getByText('Through the tunnel')).toHaveCount(1);
    // The lost request and the one from the second press make 2. The text had to stay in the
    // editor for that, and the page must not have sent it again by itself.
    expect(tries()).toBe(2);
  });

  test('when only the answer got lost', async ({ page }) => {
    const { top, tap, write } = await openComments(page, nobodyWrote);
    await tap('Leave a comment');
    const tries = await loseAnswers(page, '**/comments/save', { arrives: true });
    await write('Through the tunnel');
    await expect(top.getByRole('heading', { name: '1 comment' })).toBeVisible();
    await expect(top.getByText('Through the tunnel')).toHaveCount(1);
    // A single request shows that the page found the saved comment by looking it up, and didn't
    // simply send it once more.
    expect(tries()).toBe(1);
  });

  test('when it could not be looked up either, and is another one by then', async ({ page }) => {
    const { post, top, tap, write } = await openComments(page, nobodyWrote);
    await tap('Leave a comment');
    await loseAnswers(page, '**/comments/save', { arrives: true });
    // Cuts off the look-up, too, so the page can't know that 'Helo' was saved. The next press must
    // then change that comment into 'Helo there' instead of adding a second one.
    await loseAnswers(page, '**/comments/*/*/you');
    await write('Helo');
    await expect(page.getByText(/Check your connection/)).toBeVisible();
    await write(' there');
    await expect(top.getByRole('heading', { name: '1 comment' })).toBeVisible();
    await expect(top.getByText('Helo there')).toBeVisible();
    // The page might show one comment where the site has two, so the site is asked for what it
    // keeps.
    const answer = await page.request.get(`/site-api/comments/Emberlit_Post/${post.id}/you`);
    expect((await answer.json()).payload.comments).toHaveLength(1);
  });
});

test('a comment that no answer ever came for ends as it was sent last', async ({ page }) => {
  const { post, top, tap, write } = await openComments(page, nobodyWrote);
  await tap('Leave a comment');
  await loseAnswers(page, '**/comments/save', { arrives: true });
  await loseAnswers(page, '**/comments/*/*/you');
  await loseAnswers(page, '**/comments/save/*', { arrives: true });
  const lookUps = await loseAnswers(page, '**/comments/get-comment/*');
  await write('Helo');
  await expect(page.getByText(/Check your connection/)).toBeVisible();
  await write('x');
  // Once this look-up has failed as well, the page can't tell whether the site has 'Helo' or
  // 'Helox'. The text may only be changed back after that point.
  await expect.poll(lookUps).toBe(1);
  await page.frameLocator('iframe').getByRole('textbox').fill('Helo');
  // Types nothing and only presses Post. The text equals what was sent first, but the site has
  // 'Helox' by now, so the page must send it again and not take it for unchanged.
  await write('');
  await expect(top.getByRole('heading', { name: '1 comment' })).toBeVisible();
  const answer = await page.request.get(`/site-api/comments/Emberlit_Post/${post.id}/you`);
  const { comments } = (await answer.json()).payload;
  expect(comments).toHaveLength(1);
  expect(comments[0].comment_content).not.toContain('Helox');
});

test('who leaves a comment that is being sent knows what may come of it', async ({ page }) => {
  const { top, tap, write } = await openComments(page, nobodyWrote);
  await tap('Leave a comment');
  await expect(page.frameLocator('iframe').getByRole('textbox')).toBeVisible();
  const letAnswer = await holdAnswers(page, '/comments/save');
  await write('On its way');
  const back = page.getByRole('button', { name: 'Back' }).last();
  await back.click();
  const question = page.getByText(/what you sent may still go through/);
  await expect(question).toBeVisible();
  // Choosing to wait closes the question and keeps the editor, so Back can ask once more while the
  // answer is still held.
  await page.getByRole('button', { name: 'Wait' }).click();
  await expect(question).toHaveCount(0);
  await back.click();
  await expect(question).toBeVisible();
  // The answer makes the question needless.
  letAnswer();
  await expect(top.getByRole('heading', { name: '1 comment' })).toBeVisible();
  await expect(question).toHaveCount(0);

  await tap('Leave a comment');
  await page.frameLocator('iframe').getByRole('textbox').click();
  await page.keyboard.type(' x');
  // Only the x is erased, so a space remains. That must count as nothing written: there is no Post
  // button, and Back leaves without a question.
  await page.keyboard.press('Backspace');
  await expect(page.getByRole('button', { name: 'Post', exact: true })).toHaveCount(0);
  await back.click();
  await expect(top.getByRole('heading', { name: '1 comment' })).toBeVisible();
  await expect(page.frameLocator('iframe').getByRole('textbox')).toHaveCount(0);
});

test('a comment that the browser sent twice stands there once', async ({ page }) => {
  const { post, top, tap, write } = await openComments(page, nobodyWrote);
  // Counts the POST requests listed by siteRequests whose path contains the given part. The page's
  // own view wouldn't do here, as it doesn't show which requests were made for it.
  const posts = async (path: string) =>
    (await siteRequests(page)).filter((it) => it.method === 'POST' && it.path.includes(path))
      .length;
  await tap('Leave a comment');
  await write('Good');
  await expect(top.getByRole('heading', { name: '1 comment' })).toBeVisible();
  // The same words may be written again.
  await tap('Leave a comment');
  await sentTwice(page, '/comments/save');
  await write('Good');
  await expect.poll(() => posts('/comments/remove/')).toBe(1);
  // One save for the first 'Good' and two for the second make 3, and the one removal leaves 2. The
  // doubled comment must be told from the earlier one with the same words, which has to stay.
  expect(await posts('/comments/save')).toBe(3);
  await expect(top.getByRole('heading', { name: '2 comments' })).toBeVisible();
  await expect(top.getByText('Good', { exact: true })).toHaveCount(2);
  const answer = await page.request.get(`/site-api/comments/Emberlit_Post/${post.id}/you`);
  expect((await answer.json()).payload.comments).toHaveLength(2);
});

test('files can be chosen also where the browser has refused its dialog', async ({ page }) => {
  const { tap } = await openComments(page, nobodyWrote);
  await tap('Leave a comment');
  const text = page.frameLocator('iframe').getByRole('textbox');
  await expect(text).toBeVisible();
  // The code of the picker comes later than browsers wait for after a tap.
  let held = 0;
  // Each script that is asked for from here on is held for 7 seconds. The route must come before
  // the press on 'Add an image', which makes the page load the code of the picker.
  await page.route(/\.js$/, async (route) => {
    held++;
    await new Promise((done) => setTimeout(done, 7000));
    await route.continue();
  });
  await text.click();
  await page.getByRole('button', { name: 'Add an image' }).click();
  // Whatever looks at the page meanwhile counts as a tap.
  await new Promise((done) => setTimeout(done, 8000));
  // Browsers open a file dialog only soon after a tap, and that time has passed. The page
  // therefore offers a button of its own, whose press counts anew. The wait for the dialog begins
  // before the press, so that it isn't missed.
  const choice = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose files' }).click();
  await (await choice).setFiles('demo-site/media/files/desk/gull-trouble.webp');
  await expect(page.getByRole('button', { name: '1 Confirm' })).toBeVisible();
  // If no script had been held, the picker would have been there at once, and the test would have
  // passed without meeting the case it is about.
  expect(held).toBeGreaterThan(0);
});

test('leaving a comment asks first, even if there is only a picture on its way, without which it stays unsent', async ({
  page,
}) => {
  const { post, tap, write } = await openComments(page, nobodyWrote);
  await tap('Leave a comment');
  await startWriting(page.frameLocator('iframe').getByRole('textbox'));
  const letArrive = await holdAnswers(page, 'media-items/add-one');
  await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
  await expect(page.frameLocator('iframe').getByRole('progressbar')).toBeVisible();
  const arrived = page.waitForResponse(/add-one/);
  // Nothing has been typed yet, so the picture on its way is by itself enough to make Back ask.
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.getByText(/^Are you sure you want to discard/)).toBeVisible();
  await page.getByRole('button', { name: 'No', exact: true }).click();
  // Besides typing, this presses Post, and the comment now waits for its picture. Back therefore
  // asks another question than before: it is no longer about a draft but about something that
  // won't be sent.
  await write('Look');
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.getByText(/nothing will be sent/)).toBeVisible();
  await page.getByRole('button', { name: 'Leave', exact: true }).click();
  await expect(page.locator('iframe')).toHaveCount(0);
  // The picture arrives after the editor is gone. The half second that follows gives a comment
  // that was sent after all time to reach the site, before the site is asked and must have none.
  letArrive();
  await arrived;
  await page.waitForTimeout(500);
  const answer = await page.request.get(`/site-api/comments/Emberlit_Post/${post.id}/you`);
  expect((await answer.json()).payload.comments).toEqual([]);
});

test('who would leave a comment whose picture has arrived meanwhile learns that it is sent', async ({
  page,
}) => {
  const { tap, write } = await openComments(page, nobodyWrote);
  await tap('Leave a comment');
  await startWriting(page.frameLocator('iframe').getByRole('textbox'));
  const letArrive = await holdAnswers(page, 'media-items/add-one');
  // This answer is never let go, so the comment stays on its way to the end of the test, and the
  // second question can't disappear by itself.
  await holdAnswers(page, '/comments/save');
  await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
  await write('Look');
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.getByText(/nothing will be sent/)).toBeVisible();
  const sent = page.waitForRequest(/comments\/save/);
  letArrive();
  await sent;
  const leave = page.getByRole('button', { name: 'Leave', exact: true });
  // The question on screen still said that nothing would be sent, but the request has left
  // meanwhile. The first press must therefore not leave: it brings up the question that fits now,
  // and only the second press goes through with it.
  await leave.click();
  await expect(page.getByText(/what you sent may still go through/)).toBeVisible();
  await leave.click();
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('a comment is sent as it was, and one that was erased after it failed is nothing to lose', async ({
  page,
}) => {
  const { top, tap, write } = await openComments(page, nobodyWrote);
  const text = page.frameLocator('iframe').getByRole('textbox');
  await tap('Leave a comment');
  await expect(text).toBeVisible();
  await loseAnswers(page, '**/comments/save');
  await write('Through the tunnel');
  await expect(page.getByText(/Check your connection/)).toBeVisible();
  // The failed attempt had left its text in the editor. Once that is erased, nothing is left to
  // lose, and Back closes the editor without asking.
  await text.fill('');
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page.locator('iframe')).toHaveCount(0);

  await tap('Leave a comment');
  await expect(text).toBeVisible();
  const letAnswer = await holdAnswers(page, '/comments/save');
  await write('Over the hill');
  // While the comment is being sent, its editor is inert and takes no keys. The exact match below
  // shows that ' and back' didn't get into the comment.
  await expect(page.locator('[inert] iframe')).toHaveCount(1);
  await page.keyboard.type(' and back');
  letAnswer();
  await expect(top.getByText('Over the hill', { exact: true })).toBeVisible();
});

test('a comment that is held for review is not shown yet', async ({ page }) => {
  const { top, tap, write } = await openComments(page, nobodyWrote);
  await tap('Leave a comment');
  await write('Free gems for everybody');
  // The page has to go by what the site answers: a notice tells of the review, and the number
  // stays at 0 although the comment was accepted.
  await expect(page.getByText(/marked for review/)).toBeVisible();
  await expect(top.getByRole('heading', { name: '0 comments' })).toBeVisible();
});

test('a reaction of somebody else appears by itself', async ({ page, baseURL }) => {
  const { post, top } = await openComments(page, someWrote);
  const row = top.getByTestId(/^comment-/).first();
  await expect(row).toBeVisible();
  // The test id has the form comment-<id>, so 'comment-12' gives 12. The request of the other
  // account needs this number.
  const id = Number((await row.getAttribute('data-testid'))?.split('-')[1]);
  expect(post.comment_count).toBeGreaterThan(0);
  const staff = await signInElsewhere(baseURL, 'staff');
  const emojis = await staff.post('/site-api/web/emojis/bootstrap-for-picker-placeholders', {
    data: {},
  });
  const [emoji] = (await emojis.json()).payload.recentEmojis;
  const chip = row.getByRole('button', { name: new RegExp(`^:.*${emoji.short_name}: `) });
  const isThere = (await chip.count()) > 0;
  // The label of a reaction ends with its count, so its last word is the number. If nobody has
  // used this emoji yet, there is no such button, and counting starts at 0, so 1 is expected
  // afterwards.
  const before = isThere ? Number((await chip.getAttribute('aria-label'))?.split(' ').at(-1)) : 0;
  await staff.post('/site-api/web/reactions/react', {
    data: { resource: 'Comment', resourceId: id, emojiId: emoji.id, timestamp: Date.now() },
  });
  await expect(chip).toHaveAccessibleName(new RegExp(` ${before + 1}$`));
});

test('a half-open sheet that is pulled down moves, and refreshes nothing', async ({ page }) => {
  const { top } = await openComments(page, (post) => someWrote(post) && showsNothing(post));
  await expect(top.getByTestId(/^comment-/).first()).toBeVisible();
  await page.waitForTimeout(500);
  const finger = await page.context().newCDPSession(page);
  // Playwright's touchscreen can only tap, so a drag is put together from single events of the
  // browser's debugging protocol. Leaving out y gives an empty list of points, as the end of a
  // touch requires.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 300, y }] : [] });
  const heading = top.getByRole('heading').first();
  const before = (await heading.boundingBox())?.y ?? 0;
  await touch('touchStart', 560);
  // The finger goes down from 560 to 740, which is 180 pixels in steps of 10. It isn't lifted
  // before the checks, since the sheet is to follow the finger and not just move after it.
  for (let y = 570; y <= 740; y += 10) await touch('touchMove', y);
  expect((await heading.boundingBox())?.y).toBeGreaterThan(before + 50);
  await expect(page.getByRole('progressbar', { name: 'Refreshing' })).toHaveCount(0);
  await touch('touchEnd');
});

test('a picture stays in view above its comments, and returns to its place', async ({ page }) => {
  const { top, tap } = await openComments(page, (post) => someWrote(post) && showsPicture(post));
  const comment = top.getByTestId(/^comment-/).first();
  // Exact, because the post's own pictures have names such as 'Picture 1' and would match
  // otherwise.
  const small = page.getByRole('img', { name: 'Picture', exact: true });
  const isAbove = async () => {
    await expect(comment).toBeVisible();
    await page.waitForTimeout(500);
    const [above, list] = await Promise.all([small.boundingBox(), top.boundingBox()]);
    // The picture must end where the sheet begins, with one pixel to spare for rounding. A picture
    // without a box counts as lying at 999, so that its absence doesn't pass for a good place.
    expect((above?.y ?? 999) + (above?.height ?? 0)).toBeLessThanOrEqual((list?.y ?? 0) + 1);
  };
  await isAbove();
  await tap('Reply');
  await page.getByRole('button', { name: 'Back' }).last().click();
  await isAbove();
  await tap('Back');
  await expect(small).toHaveCount(0);
  await expect(page.getByRole('img', { name: 'Picture 1' }).first()).toBeVisible();

  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 200, y }] : [] });
  const heading = async () => ((await top.getByRole('heading').first().boundingBox())?.y ?? 0) + 10;
  // The sheet is pulled down once from a fixed height of 60 and once from its heading. These are
  // functions because the place of the heading can only be measured when the sheet is open again,
  // which happens in each round.
  for (const grip of [async () => 60, heading]) {
    await page.getByRole('button', { name: 'Comments' }).first().click();
    await isAbove();
    const start = await grip();
    await touch('touchStart', start);
    // The last step is at start + 430, as the next one would go past 440. Letting go after that
    // distance must close the sheet and take the small picture away with it.
    for (let y = start + 10; y <= start + 440; y += 30) await touch('touchMove', y);
    await touch('touchEnd');
    await expect(small).toHaveCount(0);
    await expect(page.getByRole('button', { name: 'Comments' }).first()).toBeVisible();
  }
});

test('a shared comment opens on the page that it stands on', async ({ page }) => {
  await signIn(page, 'demo');
  const { id } = await findPost(page, someWrote);
  // Takes the first comment of the list that the site gives for page=1. The link below names only
  // this comment and not its post or page, so finding both is left to the site and the page.
  const answer = await page.request.get(`/site-api/comments/Emberlit_Post/${id}/hot?page=1`);
  const [reply] = (await answer.json()).payload.childComments;
  await page.goto(`/x/permalink/comment/${reply.id}`);
  await expect(page.getByRole('dialog').getByTestId(`comment-${reply.id}`)).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('toolbar', { name: 'Post' }).first()).toBeVisible();
});
