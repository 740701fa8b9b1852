// Opens a room of 5,000 messages on a slowed processor, writes while others do, and reads up to the
// first message.
import {
  addMessage,
  type ChatRoom,
  chatContext,
  chatMessageJson,
} from '../demo-site/world/chat.ts';
import { writeDocument } from '../demo-site/world/documents.ts';
import {
  openSlowBrowser,
  percentile,
  recordFrames,
  reportFigures,
  watchKeys,
} from './slowBrowser.ts';

const SLOWDOWN = 4;
const ROUNDS = 7;
const ARRIVING = 200;
/**
 * With the count above, one message every 50 ms, or two for each letter that is typed.
 */
const ARRIVING_MS = 10_000;
const LETTER_MS = 100;

const { page, close, gateway } = await openSlowBrowser({ slowdown: SLOWDOWN, account: 'demo' });
const { site } = gateway.demoSite;
const room = [...site.world.chatRooms.values()].find(({ title }) => title.startsWith('Frog facts'));
if (!room) throw new Error('The site has no long room.');

/**
 * Takes up to 20 characters from the first text that starts with at least three plain ones. It
 * stops at a quote or backslash, because escaped JSON wouldn't match what the page shows. Without
 * such a text the result is empty.
 */
const wordsOf = (message: ChatRoom['messages'][number]) =>
  /"text":"([^"\\]{3,20})/.exec(JSON.stringify(message.content))?.[1] ?? '';

/** Notes in the page when that text is first painted, from the next click on. */
async function timeToText(text: string, act: () => Promise<void>): Promise<number> {
  const waiting = await page.evaluateHandle((wanted) => {
    const seen = new Promise<number>((resolve) => {
      addEventListener(
        'click',
        () => {
          // Listening in the capture phase starts the clock before the app's own handlers get the
          // click, so their work counts too.
          const start = performance.now();
          // One more than the number of times that the text occurs. Only the difference matters: a
          // text that is already on the page once gives 2, and the wait ends at 3.
          const count = () => document.body.textContent.split(wanted).length;
          const before = count();
          const look = () => {
            if (count() > before) {
              // The first task after the frame. A message would wait for whatever came before it.
              const painted = () => resolve(performance.now() - start);
              scheduler.postTask(painted, { priority: 'user-blocking' });
            } else requestAnimationFrame(look);
          };
          requestAnimationFrame(look);
        },
        { capture: true, once: true },
      );
    });
    // The promise travels inside an object. On its own, `evaluateHandle` would wait for it to
    // resolve, and the click that it needs would never come.
    return { seen };
  }, text);
  await act();
  return waiting.evaluate(({ seen }) => seen);
}

const textBox = () => page.frameLocator('iframe').last().locator('[contenteditable=true]');

await page.goto('/');
await page
  .getByRole('navigation')
  .getByRole('button', { name: /^Friends/ })
  .click();
const row = page.getByRole('button', { name: /^Frog facts/ });
const newest = room.messages.at(-1);
if (!newest) throw new Error('Nobody wrote.');

const opening: number[] = [];
const sending: number[] = [];
// Runs eight rounds and keeps seven. The number in the text makes each message new, so that an
// earlier one isn't taken for it.
for (let round = 0; round <= ROUNDS; round++) {
  await row.waitFor();
  await page.waitForTimeout(1000);
  const opened = await timeToText(wordsOf(newest), () => row.click());
  await textBox().click();
  const text = `Fact number ${round}`;
  await page.keyboard.type(text);
  await page.waitForTimeout(500);
  const sent = await timeToText(text, () =>
    page.getByRole('button', { name: 'Send message' }).click(),
  );
  // The first round also fetches the code.
  if (round > 0) {
    opening.push(opened);
    sending.push(sent);
  }
  await page.waitForTimeout(500);
  // The last round stays in the room, where the typing and the reading go on.
  if (round < ROUNDS) await page.getByRole('button', { name: 'Back' }).click();
}

console.log(`${opening.length} times opened: ${opening.map(Math.round).join(', ')} ms`);
console.log(`${sending.length} times sent: ${sending.map(Math.round).join(', ')} ms`);
const typing = await typeWhileOthersWrite(room);
const reading = await readToTheFirst();
await close();

reportFigures([
  { name: 'from the tap to the messages, median', value: percentile(opening, 0.5), goal: 500 },
  { name: 'from Send to the message, median', value: percentile(sending, 0.5), goal: 100 },
  { name: 'letters while others write, 95 of 100', value: percentile(typing, 0.95), goal: 50 },
  { name: 'letters while others write, longest', value: percentile(typing, 1), goal: 150 },
  { name: 'reading up, median of the frames', value: percentile(reading.frames, 0.5), goal: 17 },
  { name: 'reading up, 99 of 100', value: percentile(reading.frames, 0.99), goal: 50 },
  { name: 'reading up, longest', value: percentile(reading.frames, 1), goal: 100 },
  { name: 'what is read moves by', value: reading.shift, unit: 'px', goal: 1 },
]);

async function typeWhileOthersWrite(place: ChatRoom): Promise<number[]> {
  await textBox().click();
  const element = await page.locator('iframe').last().elementHandle();
  const frame = await element?.contentFrame();
  if (!frame) throw new Error('The editor has no frame.');
  // The letters are handled inside the editor's frame, so the slowdown is set there as well,
  // through a session of its own.
  const frameTools = await page.context().newCDPSession(frame);
  await frameTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await frame.evaluate(watchKeys);
  const end = Date.now() + ARRIVING_MS;
  let arrived = 0;
  const arriving = setInterval(() => {
    // The count goes up before the message is written, so the texts run from 1 to 200, and the
    // call after those stops the timer.
    if (arrived++ >= ARRIVING) return clearInterval(arriving);
    const now = site.now();
    const content = writeDocument(chatContext, `Breaking: frog ${arrived}`, now);
    // The message goes into the site's world first. Then the same one is announced on the room's
    // topic, which makes the page hear of it as it would of anybody's.
    const message = addMessage(site.world, place, place.owner_id, content, now);
    const payload = chatMessageJson(site.world, message);
    site.events.emit('message', { topic: `room:${place.id}`, event: 'message', payload });
  }, ARRIVING_MS / ARRIVING);
  while (Date.now() < end) {
    const pressed = Date.now();
    await page.keyboard.press('e');
    // Waits for what is left of the 100 ms: a press that took 30 leaves 70, and one that took 130
    // leaves nothing.
    await page.waitForTimeout(Math.max(0, LETTER_MS - (Date.now() - pressed)));
  }
  // The timer may still have messages left when the typing ends, and they mustn't run on into the
  // reading.
  clearInterval(arriving);
  return frame.evaluate(() => (window as unknown as { waits: number[] }).waits);
}

/** As `bench:scroll` does it for a while, and then in leaps that nobody can read in, or it would take minutes. */
async function readToTheFirst() {
  const reading = await page.evaluateHandle(findList);
  // The list is found once, and both readings go on from where it stands. Only the slow one, 60 px
  // a step, is recorded; the leaps of 1000 px just have to arrive at the first message.
  const read = (px: number, seconds: number) => reading.evaluate(readUp, { px, seconds });
  let shift = 0;
  const frames = await recordFrames(page, async () => {
    shift = await read(60, 15);
  });
  await read(1000, 120);
  const first = room?.messages[0];
  if (first) await page.getByText(wordsOf(first)).first().waitFor();
  return { frames: frames.slice(60), shift };
}

/** Runs in the page. */
function findList() {
  // Looks for the list by its layout: of the elements that stack from the bottom up, the one with
  // the tallest content.
  const list = [...document.querySelectorAll('*')]
    .filter((element) => getComputedStyle(element).flexDirection === 'column-reverse')
    .sort((a, b) => b.scrollHeight - a.scrollHeight)[0];
  if (!list) throw new Error('There is no list of messages.');
  return { list };
}

/** Runs in the page: scrolls up and tells how far what is read moved by itself, at most. */
async function readUp(
  { list }: { list: Element },
  { px, seconds }: { px: number; seconds: number },
) {
  const end = performance.now() + seconds * 1000;
  let most = 0;
  let stillSince = performance.now();
  // Ends when the time is up, or after three seconds in which the list couldn't scroll further.
  // The pause leaves older messages time to load.
  while (performance.now() < end && performance.now() - stillSince < 3000) {
    const before = list.scrollTop;
    // In a reversed column, 0 is the bottom and older messages lie at negative positions, so
    // subtracting scrolls up.
    list.scrollTop -= px;
    if (list.scrollTop !== before) stillSince = performance.now();
    const seen = document.elementFromPoint(200, 400)?.closest('[role=article]');
    // Measured after the scroll, so a later difference isn't the scroll's own: a message at 380
    // that is at 384 after the wait moved by 4.
    const top = seen?.getBoundingClientRect().top ?? 0;
    await new Promise((later) => setTimeout(later, 16));
    // An element that was taken out of the page measures 0 everywhere, which would look like a
    // huge jump.
    if (seen?.isConnected) {
      most = Math.max(most, Math.abs(seen.getBoundingClientRect().top - top));
    }
  }
  return most;
}
