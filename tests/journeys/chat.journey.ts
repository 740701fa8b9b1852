/*
 * Plays through the chats of the demo site in a browser, and where two people are needed, in a
 * second browser context as well. A test signs in, opens a room by its button in the list and
 * works with the editor, which lives in an iframe; rooms are often put into the demo site's world
 * beforehand, and what arrived is then read from there or from the page. The helpers build on each
 * other: openChats has to come before openChat, and send is write followed by a press of the
 * button. Faults and held answers must be set up before the step that they are to disturb.
 */
import type { Browser, Page } from '@playwright/test';
import { Refusal } from '../../demo-site/socket/topic.ts';
import {
  addMessage,
  chatContext,
  friendIdsOf,
  inviteToGroup,
  openRoom,
} from '../../demo-site/world/chat.ts';
import { writeDocument } from '../../demo-site/world/documents.ts';
import {
  type Account,
  expect,
  faults,
  holdAnswers,
  mainTab,
  pickPicture,
  restingPlace,
  signIn,
  startWriting,
  test,
} from './journey.ts';

/**
 * User ids in the demo world. They belong to the accounts that sign in as 'demo' and 'creator':
 * the first test makes a room for these two ids and finds it in the lists of both accounts.
 */
const DEMO = 1;
const CREATOR = 3;

async function openChats(page: Page, account: Account) {
  await signIn(page, account);
  await page.goto('/');
  await mainTab(page, /^Friends/).click();
}

/**
 * Needs the list of chats on screen. Given as a string, the name matches any button that contains
 * it, whatever the case; a pattern such as /^Frog facts/ ties it to the beginning. It returns only
 * when the editor is visible, so callers may type at once.
 */
async function openChat(page: Page, name: string | RegExp) {
  // The page of another room may still be leaving, with a text of its own.
  await expect(page.locator('iframe')).toHaveCount(0);
  await page.getByRole('button', { name }).click();
  await expect(textBox(page)).toBeVisible();
}

/**
 * A locator is looked up anew at each use, so this one finds the editor of whichever room is open,
 * also after the iframe has been replaced by another.
 */
const textBox = (page: Page) => page.frameLocator('iframe').locator('[contenteditable=true]');

async function write(page: Page, text: string) {
  await startWriting(textBox(page));
  await page.keyboard.type(text);
}

async function send(page: Page, text: string) {
  await write(page, text);
  await page.getByRole('button', { name: 'Send message' }).click();
}

/**
 * Compares the whole text, so 'Gulls are back!' isn't found in 'Gulls are back!!'. The search
 * doesn't reach into the iframe, so words that are still in the editor don't pass for a message.
 */
const message = (page: Page, text: string) => page.getByText(text, { exact: true });

/**
 * The 700 ms between press and release make this a long press, which opens the menu of the
 * message. Callers go on with one of its buttons, such as Edit Message.
 */
const hold = async (page: Page, text: string) => {
  await message(page, text).click({ delay: 700 });
};

/** Somebody else, in a browser of their own. */
async function friendIn(browser: Browser, baseURL: string | undefined) {
  const context = await browser.newContext({ baseURL });
  return context.newPage();
}

test('two people see at once what the other one does', async ({
  page,
  browser,
  baseURL,
  gateway,
}) => {
  const { world } = gateway.demoSite.site;
  const members = new Set([DEMO, CREATOR]);
  // The room has to be in the world before the two open their chats, since both then look for its
  // title in their lists. CREATOR, who owns it, is also the one who kicks the other at the end.
  openRoom(world, { type: 'closed_group', owner_id: CREATOR, members }).title = 'The two of us';
  const friend = await friendIn(browser, baseURL);
  await openChats(page, 'demo');
  await openChats(friend, 'creator');
  await openChat(page, 'The two of us');
  await openChat(friend, 'The two of us');

  // The notice has to come from typing alone, so it is awaited before the message is sent. Once
  // the message is there, the notice must go again.
  await write(page, 'Are the gulls redy?');
  await expect(friend.getByText('demo is typing...')).toBeVisible();
  await page.getByRole('button', { name: 'Send message' }).click();
  await expect(message(friend, 'Are the gulls redy?')).toBeVisible();
  // Screen readers are told of it, too.
  await expect(
    friend.locator('[aria-live]', { hasText: /: Are the gulls redy[?]$/ }),
  ).toBeAttached();
  await expect(friend.getByText('demo is typing...')).toBeHidden();
  // Focus stays in the text, and nothing of the last one is left there.
  await expect(textBox(page)).toBeFocused();
  await page.keyboard.type('So');
  await expect(textBox(page)).toHaveText('So');

  // 'So' is still unsent here. The text of the old message takes its place during the edit, and
  // 'So' must be back after saving, so the two texts have to be kept apart.
  await hold(page, 'Are the gulls redy?');
  await page.getByRole('button', { name: 'Edit Message' }).click();
  await expect(textBox(page)).toHaveText('Are the gulls redy?');
  await expect(textBox(page)).toBeFocused();
  // Typed without a click or an arrow key, the '!' shows where the edit puts the caret: behind the
  // loaded text, which makes it 'redy?!'.
  await page.keyboard.type('!');
  await expect(textBox(page)).toHaveText('Are the gulls redy?!');
  await textBox(page).fill('Are the gulls ready?');
  await page.getByRole('button', { name: 'Save message' }).click();
  await expect(message(friend, 'Are the gulls ready?')).toBeVisible();
  await expect(friend.getByText('(edited)')).toBeVisible();
  await expect(textBox(page)).toHaveText('So');

  await hold(friend, 'Are the gulls ready?');
  await friend.getByRole('button', { name: 'Add reaction' }).click();
  await friend
    .getByRole('button', { name: /^:.+:$/ })
    .first()
    .click();
  // The friend's reaction brings the count to 1. Pressing the same one here adds to it instead of
  // making another, so the friend sees 2.
  const reaction = page.getByRole('button', { name: /^:.+: 1$/ });
  await reaction.click();
  await expect(friend.getByRole('button', { name: /^:.+: 2$/ })).toBeVisible();

  await send(friend, 'They never are.');
  await hold(friend, 'They never are.');
  await friend.getByRole('button', { name: 'Remove Message' }).click();
  await friend.getByRole('button', { name: 'Yes' }).click();
  await expect(message(page, 'They never are.')).toBeHidden();

  // Kicking does more than end the membership: the message of the one who was kicked turns into
  // '[removed]', and their open room gives way to a list of chats in which it is missing.
  await hold(friend, 'Are the gulls ready?');
  await friend.getByRole('button', { name: 'Kick from Room' }).click();
  await friend.getByRole('button', { name: 'Yes' }).click();
  await expect(message(friend, '[removed]')).toBeVisible();
  await expect(page.getByText('Chats', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'The two of us' })).toBeHidden();
  await friend.context().close();
});

test('a reload comes back to the room, and Back leads from there to the chats', async ({
  page,
}) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  const newest = page.getByRole('article').last();
  // The label stands for the message across the reload, because locators by position could mean
  // another one by then. The search afterwards takes the last match, as older messages may carry
  // the same label.
  const text = (await newest.getAttribute('aria-label')) ?? '';
  await page.reload();
  await expect(page.getByRole('article', { name: text }).last()).toBeVisible();
  await expect(textBox(page)).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(mainTab(page, /^Friends/)).toBeVisible();
});

test('a message that is removed while its author changes it goes on as a new one', async ({
  page,
  gateway,
}) => {
  const members = new Set([DEMO, CREATOR]);
  const room = openRoom(gateway.demoSite.site.world, {
    type: 'closed_group',
    owner_id: 3,
    members,
  });
  room.title = 'The two of us';
  await openChats(page, 'demo');
  await openChat(page, 'The two of us');
  // Begins an edit and leaves it unsaved, so that remove can take the message away under it. The
  // click may land anywhere in the text, so End is needed to bring the caret behind it before
  // typing.
  const change = async (text: string, added: string) => {
    await hold(page, text);
    await page.getByRole('button', { name: 'Edit Message' }).click();
    await expect(textBox(page)).toHaveText(text);
    await textBox(page).click();
    await page.keyboard.press('End');
    await page.keyboard.type(added);
  };
  // Removes the newest message of the room by an event to the site, past the page's own buttons.
  // The id is read at the time of the call, so the message that is meant must already have arrived
  // in the world.
  const remove = () =>
    page.request.post('/demo/events', {
      data: {
        topic: `room:${room.id}`,
        event: 'message_remove',
        payload: { id: room.messages.at(-1)?.id },
      },
    });
  await send(page, 'Gulls');
  await expect.poll(() => room.messages.length).toBe(1);
  await change('Gulls', ' are back');
  await remove();
  // The button changes its name back from 'Save message' once the page knows of the removal. From
  // then on the text in the editor belongs to a new message.
  await expect(page.getByRole('button', { name: 'Send message' })).toBeVisible();
  // Who is typing just then types on.
  await page.keyboard.type('!');
  await expect(textBox(page)).toHaveText('Gulls are back!');
  await page.getByRole('button', { name: 'Send message' }).click();
  await expect(message(page, 'Gulls are back!')).toBeVisible();

  // A removed message keeps its place in the list, so 'Gulls' and its successor make 2. Without
  // this wait, remove could still find the old message at the end of the list and ask for that one
  // again.
  await expect.poll(() => room.messages.length).toBe(2);
  await write(page, 'So');
  await change('Gulls are back!', '!');
  await remove();
  // This time a draft was waiting, and neither text may replace the other. They become two
  // paragraphs, the draft 'So' first, then 'Gulls are back!' with the '!' that was added to it.
  await expect(textBox(page).locator('p')).toHaveText(['So', 'Gulls are back!!']);
});

test('a message that was begun outlives its session', async ({ page }) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  await send(page, 'Frogs!');
  await write(page, 'Did you know that');
  await hold(page, 'Frogs!');
  await page.getByRole('button', { name: 'Edit Message' }).click();
  await expect(textBox(page)).toHaveText('Frogs!');
  await page.getByRole('button', { name: 'Cancel editing' }).click();
  await expect(textBox(page)).toHaveText('Did you know that');
  // The session ends by a request beside the page, and the cut connection makes the page find out.
  // The order matters: if the socket were cut first, the page could connect again while the
  // session still held.
  await page.request.post('/site-api/web/dash/account/logout', { data: {} });
  await faults(page, { match: 'socket', socket: 'cut', times: 1 });
  await expect(page.getByText("You've been logged out.")).toBeVisible();
  await page.getByRole('button', { name: 'Log in' }).first().click();
  await page.getByLabel('Username').fill('demo');
  await page.getByLabel('Password', { exact: true }).fill('demo-pass');
  await page.getByRole('button', { name: 'Login' }).first().click();
  await page.getByRole('button', { name: 'Keep writing' }).click();
  await expect(textBox(page)).toHaveText('Did you know that');
  await page.getByRole('button', { name: 'Send message' }).click();
  await expect(message(page, 'Did you know that')).toBeVisible();
});

test('a message waits for its picture, and whoever leaves meanwhile is told', async ({ page }) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  await write(page, 'Look at this frog');
  // The answer to the upload is held until letArrive is called. This must be in place before the
  // picture is picked, or the upload could be over before the message has anything to wait for.
  const letArrive = await holdAnswers(page, 'media-items/add-one');
  await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
  const button = page.getByRole('button', { name: 'Send message' });
  await button.click();
  await expect(button).toHaveAttribute('aria-busy', 'true');
  const settings = page.getByRole('button', { name: 'Chat settings' });
  // Looking into the settings is no leaving: the first Back only returns to the room, without a
  // question, while the message goes on waiting. The second Back would leave the room, and that
  // one asks.
  await settings.click();
  await expect(settings).toHaveCount(0);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(settings).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  const question = page.getByText(/nothing will be sent/);
  await expect(question).toBeVisible();
  // The message goes with its picture, and the question with it.
  letArrive();
  await expect(message(page, 'Look at this frog')).toBeVisible();
  await expect(question).toHaveCount(0);
  await expect(textBox(page)).toHaveText('');
});

test('a picture on its way comes into no other message than its own', async ({ page }) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  await send(page, 'Frogs!');
  const edit = async () => {
    await hold(page, 'Frogs!');
    await page.getByRole('button', { name: 'Edit Message' }).click();
  };
  const addPicture = async () => {
    const letArrive = await holdAnswers(page, 'media-items/add-one');
    await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
    return letArrive;
  };

  // Here a new message waits for its picture when an edit is asked for. The edit is refused with a
  // notice, and the absence of '(edited)' shows that 'Look' went out as a message of its own and
  // not as a change of 'Frogs!'.
  await write(page, 'Look');
  const letFirstArrive = await addPicture();
  await page.getByRole('button', { name: 'Send message' }).click();
  await edit();
  await expect(page.getByText('You must wait for uploads to finish.')).toBeVisible();
  letFirstArrive();
  await expect(message(page, 'Look')).toBeVisible();
  await expect(page.getByText('(edited)')).toHaveCount(0);

  await edit();
  await expect(textBox(page)).toHaveText('Frogs!');
  // Now it is the edit that waits for a picture, and it is cancelled after Save was pressed. Its
  // upload is still under way when 'Newts' is written and sent, so the late picture could land in
  // that message or in the empty editor.
  const letSecondArrive = await addPicture();
  await page.getByRole('button', { name: 'Save message' }).click();
  await page.getByRole('button', { name: 'Cancel editing' }).click();
  await expect(textBox(page)).toHaveText('');
  await send(page, 'Newts');
  await expect(message(page, 'Newts')).toBeVisible();
  // Waiting starts before the answer is let go, since a response that came earlier would be
  // missed.
  const arrived = page.waitForResponse(/add-one/);
  letSecondArrive();
  await arrived;
  // When all is well, nothing happens, and there is no event to wait for. The half second gives a
  // stray picture time to show up before the checks look for it.
  await page.waitForTimeout(500);
  await expect(page.getByRole('article').last()).toContainText('Newts');
  await expect(textBox(page).locator('.thing')).toHaveCount(0);
});

test('a message that waits for its picture is sent as it was', async ({ page }) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  await write(page, 'Look at this: ');
  const letArrive = await holdAnswers(page, 'media-items/add-one');
  await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
  await expect(textBox(page)).toBeFocused();
  await page.keyboard.type('a frog');
  const button = page.getByRole('button', { name: 'Send message' });
  await button.click();
  await expect(button).toHaveAttribute('aria-busy', 'true');
  // What is typed while the message waits goes nowhere: the exact match on 'a frog' shows that it
  // didn't get into the message, and the empty editor shows that it wasn't kept for the next one.
  await page.keyboard.type(', and by the way');
  letArrive();
  await expect(message(page, 'a frog')).toBeVisible();
  // Who was writing goes on.
  await expect(textBox(page)).toBeFocused();
  await expect(textBox(page)).toHaveText('');
  // Another tap on the button, which has nothing to send now, leaves the keyboard open.
  const { x = 0, y = 0 } = (await button.boundingBox()) ?? {};
  // A press at a point happens whatever state the button is in, while button.click() would first
  // wait for it to be enabled. The 24 pixels lead from its corner to the inside.
  await page.mouse.click(x + 24, y + 24);
  await page.keyboard.type('By the way');
  await expect(textBox(page)).toHaveText('By the way');
});

test('a picture that was taken out of a message holds nothing back, and Undo brings it again', async ({
  page,
}) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  await write(page, 'Newts');
  const letArrive = await holdAnswers(page, 'media-items/add-one');
  const upload = textBox(page).locator('.upload');
  // Backspace goes to whatever has the focus, so the editor must have it back after the picker
  // closes. The caret then stands behind the picture, and one press takes it out.
  const addAndRemove = async () => {
    await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
    await expect(upload).toHaveCount(1);
    await expect(textBox(page)).toBeFocused();
    // A pause begins another step to undo.
    await page.waitForTimeout(600);
    await page.keyboard.press('Backspace');
    await expect(upload).toHaveCount(0);
  };
  const button = page.getByRole('button', { name: 'Send message' });
  // The answer to this upload is still held when 'Newts' is sent. The message can only appear if a
  // picture that was taken out no longer counts as something to wait for.
  await addAndRemove();
  await button.click();
  await expect(message(page, 'Newts')).toBeVisible();

  await write(page, 'Toads');
  await addAndRemove();
  // Undo brings back the picture with its unfinished upload, so this time the button has to wait
  // until the answer is let go.
  await page.keyboard.press('Control+z');
  await expect(upload).toHaveCount(1);
  await button.click();
  await expect(button).toHaveAttribute('aria-busy', 'true');
  letArrive();
  await expect(message(page, 'Toads')).toBeVisible();
  // That of the first message comes nowhere.
  await expect(page.getByRole('article').last().getByLabel('Picture')).toHaveCount(1);
  await expect(textBox(page).locator('.thing')).toHaveCount(0);
});

test('what is typed while a changed message is being saved can be saved, too', async ({ page }) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  await send(page, 'Frogs');
  await write(page, 'Toads');
  await hold(page, 'Frogs');
  await page.getByRole('button', { name: 'Edit Message' }).click();
  await expect(textBox(page)).toHaveText('Frogs');
  await expect(textBox(page)).toBeFocused();
  await page.keyboard.type(' jump');
  // The delay keeps the save under way for long enough to type ' high'. The message gets 'Frogs
  // jump', as it was when the button was pressed, while the editor keeps 'Frogs jump high' and
  // stays in the edit, so it can be saved once more.
  await faults(page, { match: 'socket', delayMs: 1500 });
  const button = page.getByRole('button', { name: 'Save message' });
  await button.click();
  await expect(button).toHaveAttribute('aria-busy', 'true');
  await page.keyboard.type(' high');
  await expect(message(page, 'Frogs jump')).toBeVisible();
  await expect(textBox(page)).toHaveText('Frogs jump high');
  await faults(page);
  await button.click();
  await expect(message(page, 'Frogs jump high')).toBeVisible();
  await expect(textBox(page)).toHaveText('Toads');

  // What was begun before stays, also for who doesn't wait for the answer.
  await hold(page, 'Frogs jump high');
  await page.getByRole('button', { name: 'Edit Message' }).click();
  await expect(textBox(page)).toBeFocused();
  await page.keyboard.type('er');
  await faults(page, { match: 'socket', delayMs: 1000 });
  await button.click();
  // Cancelling comes before the answer to the save. The change still goes through, the button is
  // already called 'Send message' but stays busy until then, and the draft 'Toads' has to survive
  // both this and leaving the room.
  await page.getByRole('button', { name: 'Cancel editing' }).click();
  const sendButton = page.getByRole('button', { name: 'Send message' });
  await expect(sendButton).toHaveAttribute('aria-busy', 'true');
  await expect(message(page, 'Frogs jump higher')).toBeVisible();
  await expect(sendButton).toBeEnabled();
  await faults(page);
  await page.getByRole('button', { name: 'Back' }).click();
  await openChat(page, /^Frog facts/);
  await expect(textBox(page)).toHaveText('Toads');
});

test('who writes on while a message leaves loses no letter', async ({ page }) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  await startWriting(textBox(page));
  // 24 letters three times make 72, and at 20 ms each they take about 1.4 seconds to type. Being
  // Greek, they can be told from names and times around them when the messages are read back.
  const letters = 'αβγδεζηθικλμνξοπρστυφχψω'.repeat(3);
  // Not awaited on purpose: the presses of the button below have to fall between the letters.
  const writing = page.keyboard.type(letters, { delay: 20 });
  const button = page.getByRole('button', { name: 'Send message' });
  const { x, y } = await restingPlace(button);
  for (let message = 0; message < 3; message++) {
    await page.mouse.click(x + 24, y + 24);
    // The button takes no other press at once.
    await page.waitForTimeout(400);
  }
  await writing;
  await button.click();
  await expect(textBox(page)).toHaveText('');
  // Each unbroken run of Greek letters is a piece that was sent. Joined in the order of the page,
  // the pieces must give the 72 letters again, so a lost, doubled or swapped one fails the test.
  // More than two pieces prove that sending really cut into the typing.
  const texts = (await page.getByRole('article').allInnerTexts()).join(' ').match(/[α-ω]+/g) ?? [];
  expect(texts.length).toBeGreaterThan(2);
  expect(texts.join('')).toBe(letters);
});

test('a notice lies over nothing that one writes with', async ({ page }) => {
  await openChats(page, 'demo');
  await openChat(page, /^Frog facts/);
  await write(page, 'Look');
  await faults(page, { match: 'media-items/add-one', status: 500 });
  await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
  const notice = await restingPlace(
    page.getByRole('alert').filter({ hasText: 'Failed to upload' }),
  );
  const input = await page.locator('iframe').boundingBox();
  // The lower edge of the notice must be above the upper edge of the editor. If the iframe has no
  // box, the limit is 0 and the check fails instead of passing by accident.
  expect(notice.y + notice.height).toBeLessThan(input?.y ?? 0);
});

test('what was begun in a chat is there after another one, and what was sent is not', async ({
  page,
  gateway,
}) => {
  const { world } = gateway.demoSite.site;
  const [friendId = 0] = friendIdsOf(world, DEMO);
  const members = new Set([DEMO, friendId]);
  const room = openRoom(world, { type: 'closed_group', owner_id: DEMO, members });
  room.title = 'Thunderstorm';
  const now = Date.now();
  addMessage(world, room, friendId, writeDocument(chatContext, 'Did you hear that?', now), now);
  await openChats(page, 'demo');
  await openChat(page, /^Thunderstorm/);
  // Goes straight from the room to the private chat with the author of the message, without
  // passing the list. The editor there must be empty, since a draft belongs to its own room.
  const lookIntoOther = async () => {
    await hold(page, 'Did you hear that?');
    // Without exact, case wouldn't count, and the editor's own 'Send message' button would match
    // as well.
    await page.getByRole('button', { name: 'Send Message', exact: true }).click();
    await expect(page.getByRole('heading', { name: 'Thunderstorm' })).toHaveCount(0);
    await expect(textBox(page)).toHaveText('');
  };
  const comeBack = async () => {
    await page.getByRole('button', { name: 'Back' }).click();
    await openChat(page, /^Thunderstorm/);
  };
  await write(page, 'No, I was');
  await lookIntoOther();
  await comeBack();
  await expect(textBox(page)).toHaveText('No, I was');

  const letArrive = await holdAnswers(page, 'media-items/add-one');
  await write(page, ' asleep');
  await pickPicture(page, () => page.getByRole('button', { name: 'Add an image' }).click());
  await page.getByRole('button', { name: 'Send message' }).click();
  // It goes by itself.
  await Promise.all([page.getByText(/^Your message wasn't sent/).waitFor(), lookIntoOther()]);
  // The picture arrives only after the room was left, which is too late for sending. The words are
  // kept as a draft instead, and the message goes out when the button is pressed again.
  letArrive();
  await comeBack();
  await expect(textBox(page)).toHaveText('No, I was asleep');
  await page.getByRole('button', { name: 'Send message' }).click();
  await expect(message(page, 'No, I was asleep')).toBeVisible();
  await lookIntoOther();
  await comeBack();
  await expect(textBox(page)).toHaveText('');
});

test('an invite leads into the group', async ({ page, gateway }) => {
  const { world } = gateway.demoSite.site;
  // Either side may have asked for the friendship, so DEMO is looked for at both ends, and
  // accepted_on leaves out requests that are still open. The friend is then the other end: with
  // user_id 1 and target_user_id 7 it would be 7.
  const [friendship] = [...world.friendships.values()].filter(
    ({ user_id, target_user_id, accepted_on }) =>
      accepted_on && (user_id === DEMO || target_user_id === DEMO),
  );
  if (!friendship) throw new Error('Nobody is a friend.');
  const friendId = friendship.user_id === DEMO ? friendship.target_user_id : friendship.user_id;
  const members = new Set([friendId]);
  const club = openRoom(world, { type: 'closed_group', owner_id: friendId, members });
  club.title = 'Club of one';
  inviteToGroup(world, club, friendId, DEMO, Date.now());

  await openChats(page, 'demo');
  // The invite may mark the chat as unread on the first visit and no longer on the second, so the
  // pattern allows both. The end of the pattern keeps it from matching a longer username that
  // begins the same way.
  const friend = new RegExp(`@${world.users.get(friendId)?.username}(, unread)?$`);
  await openChat(page, friend);
  const invite = page.getByText('Club of one').locator('..');
  await invite.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByRole('heading', { name: 'Club of one' })).toBeVisible();
  await page.goBack();
  await openChat(page, friend);
  await expect(page.getByText('You accepted this invite.')).toBeVisible();
});

test('a message that got no answer is neither lost nor sent twice', async ({ page, gateway }) => {
  const { world } = gateway.demoSite.site;
  const room = openRoom(world, {
    type: 'closed_group',
    owner_id: DEMO,
    members: new Set([DEMO, CREATOR]),
  });
  room.title = 'Thunderstorm';
  await openChats(page, 'demo');
  await openChat(page, 'Thunderstorm');
  await write(page, 'Did you hear that?');
  // The message arrives, but the site's answer doesn't.
  await faults(page, { match: 'socket', delayMs: 60_000 });
  await page.getByRole('button', { name: 'Send message' }).click();
  await expect.poll(() => room.messages.length).toBe(1);
  await expect(message(page, 'Did you hear that?')).toBeVisible();
  await expect(page.getByText('(sending...)')).toBeVisible();
  // The site has the message, but the page still waits for the answer. When it connects again, it
  // must recognise its own message among those of the room: no failure is shown, and there is one
  // copy on the page and one in the world.
  await faults(page, { match: 'socket', socket: 'cut', times: 1 });
  await expect(page.getByText('(sending...)')).toBeHidden();
  await expect(page.getByText('Failed to send, tap to retry')).toBeHidden();
  await expect(message(page, 'Did you hear that?')).toHaveCount(1);
  expect(room.messages).toHaveLength(1);
});

test('only who is no member any more loses the page of a room, and what was typed there', async ({
  page,
  gateway,
}) => {
  const { world } = gateway.demoSite.site;
  const members = new Set([DEMO, CREATOR]);
  const room = openRoom(world, { type: 'closed_group', owner_id: CREATOR, members });
  room.title = 'Busy harbour';
  await openChats(page, 'demo');
  await openChat(page, 'Busy harbour');
  await write(page, 'Half a sent');
  const { chatRooms } = world;
  let refusals = 0;
  // A property on this one Map hides the get of its prototype. The first two lookups of this room
  // are refused as 'busy', while lookups of other rooms, and of this one after that, reach the
  // real method.
  chatRooms.get = (id) => {
    if (id !== room.id || refusals === 2) return Map.prototype.get.call(chatRooms, id);
    refusals++;
    throw new Refusal('busy');
  };
  await faults(page, { match: 'socket', socket: 'cut', times: 1 });
  await expect.poll(() => refusals).toBe(2);
  // Deleting the property uncovers the prototype's get again. The page has been refused twice by
  // now and must still have its editor with the text in it.
  Reflect.deleteProperty(chatRooms, 'get');
  await page.keyboard.type('ence');
  await expect(textBox(page)).toHaveText('Half a sentence');
  const joined = () =>
    [...gateway.demoSite.connections].flatMap(({ topics }) => [...topics]).join(' ');
  // The message is sent only after a connection has the room among its topics again, so that
  // sending doesn't race with joining.
  await expect.poll(joined).toContain(`room:${room.id}`);
  await page.getByRole('button', { name: 'Send message' }).click();
  await expect.poll(() => room.messages.length).toBe(1);

  // After this cut, DEMO comes back as no member. Unlike the passing refusals before, this does
  // close the room.
  members.delete(DEMO);
  await faults(page, { match: 'socket', socket: 'cut', times: 1 });
  await expect(page.getByText("You're no longer in a chat room.")).toBeVisible();
});
