// A phone with the whole app on it, for tests that do what people do. Things are found by the names
// that screen readers speak. The app's own modules are out of reach here: each start loads new ones.
import type { ComponentType } from 'react';
import { startSite } from '../../demo-site/testClient';
import { endApp, switchOn } from './device';
import { playEditorPage } from './device/editorPage';
import { gestureConfig } from './device/gestures';
import { followLink } from './device/links';
import { cutUploads } from './device/network';
import { leaveApp, openApp, visitSettings } from './device/rights';
import { Storage } from './device/storage';
import { isView, placeInWindow } from './device/window';
import { noteWorklets } from './device/worklets';
import { checkReach, learnLayout } from './fingers';

type Testing = typeof import('@testing-library/react-native/pure');
type Name = string | RegExp;

const PAGE_ENTRY_MS = 400;
const HOLD_MS = 550;
const SEEN_AFTER_MS = 600;
const ROW_HEIGHT = 100;
const DRAWN_AHEAD = 300;
const SETTLES_AFTER_MS = 20;
/** Longer than anything that waits for more of the same. */
const HEARD_AFTER_MS = 100;
const FARTHEST = 10_000;
const PATIENCE = { timeout: 20_000 };
// The first run on a machine translates every file of the app.
jest.setTimeout(300_000);

export const system = process.env.EXPO_OS as 'android' | 'ios';
export let site: Awaited<ReturnType<typeof startSite>>;

const storage = new Storage();
let native: typeof import('react-native');
let testing: Testing;
let Root: ComponentType;

beforeAll(async () => {
  noteWorklets();
  await learnLayout();
  site = await startSite({ socketHostname: 'localhost' });
  Object.assign(process.env, {
    EXPO_PUBLIC_SITE_URL: `http://127.0.0.1:${site.port}`,
    EXPO_PUBLIC_GOOGLE_WEB_CLIENT_ID: 'site',
    EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID: 'app',
  });
  for (const write of ['info', 'warn', 'debug'] as const)
    jest.spyOn(console, write).mockImplementation(() => {});
});

beforeEach(() => {
  const { error } = console;
  // The app gets over requests that fail, and a machine's first run is slow enough for some.
  console.error = (...parts) => void (String(parts[0]).startsWith('[API]') || error(...parts));
});

afterAll(async () => {
  await quitApp();
  await site.close();
});

/** Runs `src/main.tsx` as the system does, and draws what it registers. */
export async function startApp({
  hasFirebase = true,
  link = null as string | null,
  push = null as object | null,
  isAway = false,
} = {}): Promise<void> {
  await quitApp();
  jest.resetModules();
  switchOn({ system, storage, hasFirebase, link, push, isAway });
  native = require('react-native');
  testing = require('@testing-library/react-native/pure');
  const register = jest.spyOn(native.AppRegistry, 'registerComponent').mockReturnValue('main');
  require('@/main');
  Root = register.mock.lastCall?.[1]() as ComponentType;
  await testing.render(<Root />);
}

/** Android ends the app's window alone, and a tapped link makes another one. */
export async function openNewWindow(path: string): Promise<void> {
  await testing.cleanup();
  await openLink(path);
  await testing.render(<Root />);
}

/** Somebody opens an app that the system has started. */
export const comeToApp = () => testing.act(async () => openApp());

/** Somebody looks at another app for a moment, in which the system cuts what this one uploads. */
export async function lookElsewhere(meanwhile = () => {}): Promise<void> {
  await testing.act(leaveApp);
  cutUploads();
  meanwhile();
  await testing.act(async () => openApp());
}

/** Somebody goes to another app, and the system ends this one. */
export async function loseApp(): Promise<void> {
  await testing.act(leaveApp);
  await quitApp();
}

/** Removes the app; the next start is that of one newly installed. */
export async function removeApp(): Promise<void> {
  await quitApp();
  storage.removeApp();
}

/** A newly installed app finds no room for anything that it would keep, until it is removed. */
export function fillPhone(): void {
  storage.isFull = true;
}

export async function quitApp(): Promise<void> {
  await testing?.cleanup();
  endApp();
}

/** Waits for something; a failed query of the library would print all that is drawn. */
export async function until<Result>(what: string, look: () => Result | undefined | false) {
  let found: Result | undefined | false;
  await testing.waitFor(() => {
    found = look();
    if (!found) throw new Error(`Waited for ${what}.`);
  }, PATIENCE);
  return found as Result;
}

/**
 * VoiceOver says the names of texts, inputs and `accessible` views, but of no others. What a message
 * is called stands in its texts. TalkBack says those of all that the system knows of.
 */
const isHeard = ({ type, props }: Testing['screen']['container']): boolean =>
  system === 'android'
    ? type !== 'View' || isView(props)
    : props.role === 'article' || (props.accessible ?? (type === 'Text' || type === 'TextInput'));

const named = (name: Name) => testing.screen.queryAllByLabelText(name).filter(isHeard);

/** The full names of all things that match. */
export const names = (name: Name): string[] =>
  named(name).map(({ props }) => props['aria-label'] ?? props.accessibilityLabel);

/** The uppermost thing of this name, once it is there. */
export const find = (name: Name) => until(`"${name}"`, () => named(name).at(-1));

export const isGone = (name: Name) => until(`"${name}" to go`, () => named(name).length === 0);

export const findText = (text: Name) =>
  until(`the text "${text}"`, () => testing.screen.queryAllByText(text).at(-1));

/** A text that screen readers say by themselves, since they are told of it. */
export async function hear(text: string): Promise<void> {
  await findText(text);
  await isSaid(text);
}

/** The same for one that stands nowhere. */
export async function isSaid(text: string): Promise<void> {
  const say = jest.mocked(native.AccessibilityInfo.announceForAccessibilityWithOptions);
  await until(`"${text}" to be said`, () => say.mock.calls.some(([said]) => said === text));
  say.mockClear();
}

/** Whether VoiceOver was led to a view with this text. */
export const isLedTo = (text: string) =>
  until(`"${text}" to be read first`, () =>
    jest
      .mocked(native.AccessibilityInfo.sendAccessibilityEvent)
      .mock.calls.some(([view]) => textOf(view).includes(text)),
  );

/** A view is known by what it was given. */
function textOf(view: unknown): string {
  if (typeof view === 'string') return view;
  if (Array.isArray(view)) return view.map(textOf).join(' ');
  const { props } = (view ?? {}) as { props?: { children?: unknown } };
  return props ? textOf(props.children) : '';
}

/** The Z that two fingers draw for VoiceOver, to go back. */
export async function drawZ(): Promise<void> {
  const box = await until('something to leave', () =>
    testing.screen.container
      .queryAll(({ props }) => props.onAccessibilityEscape)
      // A page on its way out hears nothing more.
      .findLast((view) => !testing.isHiddenFromAccessibility(view)),
  );
  await testing.act(async () => box.props.onAccessibilityEscape());
}

export const noText = (text: Name) => expect(testing.screen.queryAllByText(text)).toHaveLength(0);

/** Lets what moves arrive first. */
async function checkScreen(): Promise<void> {
  if (system === 'ios') return;
  await testing.act(() => new Promise((done) => setTimeout(done, 1)));
  await testing.waitFor(() => checkReach(testing.screen.container), PATIENCE);
}

/**
 * Finds the thing that a finger reaches. On iOS, VoiceOver sees one thing in place of all that lies
 * inside of it.
 */
async function reach(name: Name) {
  await find(name);
  await checkScreen();
  // What has just come in is still drawn anew, and a press on the old one does nothing.
  await testing.act(() => new Promise((done) => setTimeout(done, SETTLES_AFTER_MS)));
  const thing = await find(name);
  for (let view = thing.parent; system === 'ios' && view; view = view.parent)
    if (view.props.accessible) throw new Error(`VoiceOver never gets to "${name}".`);
  return thing;
}

export async function tap(name: Name): Promise<void> {
  const thing = await reach(name);
  // Nothing may be drawn between the last look and the press.
  await testing.fireEvent.press(named(name).at(-1) ?? thing);
}

/** Taps twice, as many people do; by the second time `next` lies there. */
export async function tapTwice(name: Name, next: Name): Promise<void> {
  const touch = { pageX: 200, pageY: 400, timestamp: Date.now() };
  await testing.fireEvent.press(await reach(name), { nativeEvent: touch });
  const second = { ...touch, timestamp: touch.timestamp + 200 };
  await testing.fireEvent.press(await find(next), { nativeEvent: second });
}

/** Pays a price, which takes no press in its first moment on the screen. */
export async function pay(name: Name): Promise<void> {
  await find(name);
  await testing.act(() => new Promise((done) => setTimeout(done, SEEN_AFTER_MS)));
  await tap(name);
}

/** Finds a thing in the same row as a text. */
export async function findBeside(text: Name, name: Name) {
  let row = await findText(text);
  const found = () => testing.within(row).queryAllByLabelText(name);
  while (found().length === 0 && row.parent) row = row.parent;
  return found()[0] ?? row;
}

export async function tapBeside(text: Name, name: Name): Promise<void> {
  await testing.fireEvent.press(await findBeside(text, name));
}

const RESTS_AFTER_MS = 500;

/**
 * Taps one thing after the other, the first beside a row far down, until that has led somewhere.
 * Made-up sizes can make the list think for a moment that it has to scroll on, which takes the row
 * away, and what it has opened; and what is still loading takes no taps. So each look decides anew.
 */
export async function tapFromRow(text: Name, way: [Name, ...Name[]], hasLed: () => boolean) {
  const [first, ...others] = way;
  const end = Date.now() + PATIENCE.timeout;
  while (!hasLed()) {
    if (Date.now() > end) throw new Error(`Beside "${text}" nothing led on.`);
    const next = others.flatMap(named).at(-1);
    if (next) await testing.fireEvent.press(next);
    else {
      await scrollDownTo(text);
      if (testing.screen.queryAllByText(text).length > 0) await tapBeside(text, first);
    }
    await testing.act(() => new Promise((done) => setTimeout(done, RESTS_AFTER_MS)));
  }
}

/** Scrolls the list on top down to a text, and again from its top while further pages may come. */
export async function scrollDownTo(text: Name): Promise<void> {
  const isDrawn = () => testing.screen.queryAllByText(text).length > 0;
  const end = Date.now() + PATIENCE.timeout;
  let y = 0;
  await scrollTo(y);
  while (!isDrawn()) {
    if (Date.now() > end) throw new Error(`No list leads to "${text}".`);
    y = y < FARTHEST ? y + ROW_HEIGHT : 0;
    await scrollTo(y);
  }
  // Rows are drawn before they come into view.
  await scrollTo(y + DRAWN_AHEAD);
}

async function scrollTo(y: number): Promise<void> {
  const list = await until('a list', () =>
    testing.screen.container.queryAll(({ type }) => type === 'RCTScrollView').at(-1),
  );
  const [width, height] = [390, 844];
  // Rows have no size here, so that the end is always near.
  const nativeEvent = {
    contentOffset: { x: 0, y },
    layoutMeasurement: { width, height },
    contentSize: { width, height: y + height },
  };
  await testing.fireEvent.scroll(list, { nativeEvent });
  await testing.act(() => new Promise((done) => setTimeout(done, 5)));
}

/** Keeps a finger on something for a while. Whatever it lies on hears of it, and is pressed after. */
export async function hold(name: Name): Promise<void> {
  const thing = await reach(name);
  const tell = async (event: 'onTouchStart' | 'onTouchEnd') => {
    for (let view: typeof thing | null = thing; view; view = view.parent)
      view.props[event]?.({ nativeEvent: { pageX: 0, pageY: 0 } });
  };
  await testing.act(() => tell('onTouchStart'));
  await testing.act(() => new Promise((done) => setTimeout(done, HOLD_MS)));
  await testing.fireEvent.press(thing);
  await testing.act(() => tell('onTouchEnd'));
}

/** Chooses one of the actions that screen readers offer for what they stand on. */
export async function choose(name: Name, label: string): Promise<void> {
  const { props } = await reach(name);
  const actions: { name: string; label: string }[] = props.accessibilityActions ?? [];
  const action = actions.find((offered) => offered.label === label);
  if (!props.accessible || !action) throw new Error(`No screen reader offers "${label}".`);
  const nativeEvent = { actionName: action.name };
  await testing.act(async () => props.onAccessibilityAction({ nativeEvent }));
}

export async function type(name: Name, text: string): Promise<void> {
  await testing.fireEvent.changeText(await find(name), text);
}

/** Nothing fetches pictures here: one that the app waits for has arrived. */
export async function show(picture: Name): Promise<void> {
  const nativeEvent = { cacheType: 'none', source: { isAnimated: false } };
  await testing.fireEvent(await find(picture), 'load', { nativeEvent });
}

/** Writes rich text, in place of what the editor on top holds. */
export async function write(words: string): Promise<void> {
  const findView = () =>
    testing.screen.container.queryAll(({ type }) => type === 'RNCWebView').at(-1);
  await until('an editor', findView);
  await testing.act(async () => playEditorPage(findView as never, words));
}

/** Holds a QR code in front of the camera. */
export async function showCode(text: string): Promise<void> {
  const camera = await until('a camera that looks for codes', () =>
    testing.screen.container.queryAll(({ props }) => props.onBarcodeScanned).at(-1),
  );
  const nativeEvent = { type: 'qr', data: text, cornerPoints: [] };
  await testing.act(async () => camera.props.onBarcodeScanned({ nativeEvent }));
}

/** The key that a keyboard has in place of Enter. */
export async function submit(name: Name): Promise<void> {
  await testing.fireEvent(await find(name), 'submitEditing');
}

export async function signIn(account = 'demo'): Promise<void> {
  await enterPassword(account);
  await find(/^Open menu/);
}

/** Signs in where something else than the home feed comes next. */
export async function enterPassword(account = 'demo'): Promise<void> {
  await tap('Log in');
  await type('Username', account);
  await type('Password', `${account}-pass`);
  await tap('Login');
}

/** No page has a button for it yet. */
export async function signOut(): Promise<void> {
  await testing.act(() => require('@/services/account/AccountService').logout());
  await find('Log in');
}

/** Walks as somebody else, and comes back as who the path began with. */
export async function as(account: string, walk: () => Promise<void>): Promise<void> {
  await signOut();
  await signIn(account);
  await walk();
  await signOut();
  await signIn();
}

export const asStaff = (walk: () => Promise<void>) => as('staff', walk);

/** Only staff have a button for it. */
export async function openStyleGuide(): Promise<void> {
  await testing.act(async () => void require('@/pages/developer').openStyleGuidePage());
}

/** Android has a button for it, iOS what the page shows. */
export async function goBack(): Promise<void> {
  if (system === 'ios') return tap(/^(Back|Go back|Close menu|Cancel)$/);
  const { DeviceEventEmitter } = native;
  await checkScreen();
  await testing.act(async () => void DeviceEventEmitter.emit('hardwareBackPress', {}));
}

/** Closes the sheet on top: with the button, or with a tap beside it. */
export async function closeSheet(): Promise<void> {
  if (system === 'android') return goBack();
  await tapSpoken('Close');
}

/** What screen readers do with something that reads the touches of fingers itself. */
export async function tapSpoken(name: Name): Promise<void> {
  const thing = await find(name);
  await settleAfter(() => testing.fireEvent(thing, 'accessibilityTap'));
}

/** Something happens on the phone, and the app has heard of it before anything else does. */
export async function settleAfter(step: () => unknown): Promise<void> {
  await testing.act(async () => {
    await step();
    await new Promise((done) => setTimeout(done, HEARD_AFTER_MS));
  });
}

/** Swipes the page on top back from its edge, as iOS has it. */
export async function swipeBack(): Promise<void> {
  const [ACTIVE, ENDED] = [4, 5];
  // A page that is still on its way in doesn't follow the finger.
  await testing.act(() => new Promise((done) => setTimeout(done, PAGE_ENTRY_MS)));
  const edge = await until('a page to swipe back', () =>
    testing.screen.container
      .queryAll(({ props }) => props.handlerType === 'PanGestureHandler' && props.enabled)
      .at(-1),
  );
  const { handlerTag, onGestureHandlerStateChange } = edge.props;
  const way = { handlerTag, translationX: 300, translationY: 0, velocityX: 500, velocityY: 0 };
  await testing.act(async () => {
    onGestureHandlerStateChange({ nativeEvent: { ...way, oldState: 2, state: ACTIVE } });
    onGestureHandlerStateChange({ nativeEvent: { ...way, oldState: ACTIVE, state: ENDED } });
  });
}

/** iPhones ask the page on top whether they show the status bar. */
export const isStatusBarHidden = (): boolean =>
  testing.screen.container.queryAll(({ type }) => type === 'RNSScreen').at(-1)?.props
    .statusBarHidden;

/** Another app opens a link to the site, given by its path. */
export async function openLink(path: string): Promise<void> {
  await testing.act(async () => followLink(`${process.env.EXPO_PUBLIC_SITE_URL}${path}`));
}

/** Goes to a page that the app itself has no way to, or a long one. */
export async function openPage(open: () => unknown): Promise<void> {
  await testing.act(async () => void open());
}

/** Changes what the app may do in the system's settings, and comes back to it. */
export async function allowInSettings(rights: Parameters<typeof visitSettings>[0]): Promise<void> {
  await testing.act(() => visitSettings(rights));
}

/** How often the app has asked the system to close it. */
export function watchClosing(): jest.SpyInstance {
  return jest
    .spyOn(native.BackHandler, 'exitApp')
    .mockClear()
    .mockImplementation(() => {});
}

/** Two fingers that open a picture, which all that lies around it hears of. */
export async function spread(name: Name): Promise<void> {
  const picture = await reach(name);
  const touch = (kind: 'Start' | 'Move' | 'End', fingers: number[]) =>
    testing.act(async () => {
      const touches = fingers.map((pageY, identifier) => ({ identifier, pageX: 100, pageY }));
      const event = { nativeEvent: { pageX: 100, pageY: fingers[0] ?? 0, touches } };
      for (let place: typeof picture | null = picture; place; place = place.parent)
        place.props[`onTouch${kind}`]?.(event);
    });
  await touch('Start', [300]);
  await touch('Start', [300, 340]);
  await touch('Move', [50, 700]);
  await touch('End', []);
}

/** A finger that goes along a slider, from its start to its middle. */
export async function drag(name: Name): Promise<void> {
  const slider = await find(name);
  const at = (pageX: number) => ({
    nativeEvent: { pageX, pageY: 10, locationX: pageX, locationY: 10 },
  });
  await testing.fireEvent(slider, 'layout', {
    nativeEvent: { layout: { width: 200, height: 20 } },
  });
  await testing.act(async () => {
    // Android's scrollers take a finger that nobody claims.
    if (!slider.props.onResponderGrant(at(0))) throw new Error(`Nothing holds "${name}".`);
  });
  await testing.fireEvent(slider, 'responderMove', at(100));
}

/**
 * Plays the events of the system's gesture recognizer for a finger that comes down, sets off and
 * arrives. The system breaks it off if what it lies on leaves the window meanwhile.
 */
async function moveFinger(
  view: Awaited<ReturnType<typeof find>>,
  [down, off, there]: [object, object, object],
): Promise<void> {
  const [BEGAN, CANCELLED, ACTIVE, ENDED] = [2, 3, 4, 5];
  const { props } = view;
  const tell = (event: string, oldState: number, state: number, handlerData: object) =>
    props[event]({ oldState, state, handlerTag: props.handlerTags[0], handlerData });
  const place = placeInWindow(view);
  await testing.act(async () => {
    tell('onGestureHandlerStateChange', 0, BEGAN, down);
    tell('onGestureHandlerStateChange', BEGAN, ACTIVE, off);
  });
  const stays = placeInWindow(view) === place;
  await testing.act(async () => {
    if (stays) tell('onGestureHandlerEvent', ACTIVE, ACTIVE, there);
    tell('onGestureHandlerStateChange', ACTIVE, stays ? ENDED : CANCELLED, stays ? there : off);
  });
}

/** What follows a finger that lies on something. */
async function followerOf(name: Name) {
  let view = await reach(name);
  while (view.props.handlerTags === undefined && view.parent) view = view.parent;
  return view;
}

/** A flick upwards over a page of a feed, told by something on it. */
export async function flickUp(name: Name): Promise<void> {
  const at = (translationY: number) => ({
    ...{ x: 0, translationX: 0, velocityX: 0 },
    ...{ translationY, velocityY: -900 },
  });
  await moveFinger(await followerOf(name), [at(0), at(-35), at(-350)]);
}

/**
 * A finger that sets off up or down over a text of which more is hidden below, and is lifted. Tells
 * what follows it: the text, or the pages around it. Where both might, chance decides on a phone.
 */
export async function followerOver(text: Name, way: 'up' | 'down') {
  let content = await findText(text);
  while (content.parent && !content.props.handlerTags) content = content.parent;
  let scroller = content;
  while (scroller.parent && scroller.type !== 'RCTScrollView') scroller = scroller.parent;
  const layout = { width: 390, height: 400 };
  await testing.fireEvent(scroller, 'layout', { nativeEvent: { layout } });
  await testing.fireEvent(scroller, 'contentSizeChange', 390, 1600);
  const [wayOut, first] = content.props.handlerTags;
  // Just before the system's scroller takes the finger.
  const moved = (system === 'ios' ? 9.5 : 7.5) * (way === 'up' ? -1 : 1);
  const config = gestureConfig(wayOut);
  const isTaken = moved < config.activeOffsetYStart || moved > config.activeOffsetYEnd;
  // By then another scroller may follow it sideways.
  const isLeftToOthers = -20 < config.failOffsetXStart && config.failOffsetXEnd < 20;
  if (!isLeftToOthers) return 'chance';
  const arePagesFree = system === 'ios' ? isTaken : await isGivenUp(content, first, moved);
  if (isTaken !== arePagesFree) return 'chance';
  return isTaken ? 'pages' : 'text';
}

/** Whether a gesture that others wait for fails as a finger moves, and so lets them go on. */
async function isGivenUp(
  { props }: Awaited<ReturnType<typeof find>>,
  handlerTag: number,
  moved: number,
): Promise<boolean> {
  const states: number[] = [];
  const note = (tag: number, state: number) => tag === handlerTag && states.push(state);
  Object.assign(globalThis, { _setGestureStateSync: note });
  const tell = (eventType: number, absoluteY: number) =>
    props.onGestureHandlerTouchEvent({ eventType, handlerTag, allTouches: [{ absoluteY }] });
  const [DOWN, MOVE, UP] = [1, 2, 3];
  await testing.act(async () => {
    tell(DOWN, 300);
    tell(MOVE, 300 + moved);
    tell(UP, 300 + moved);
  });
  // What has failed lets those go on that wait for it, and what has ended doesn't.
  const FAILED = 1;
  return states[0] === FAILED;
}

/** Takes something along, up from the foot of the screen, to a point of it. */
export async function carry(name: Name, x: number, y: number): Promise<void> {
  const way = [800, 700, y].map((absoluteY) => ({ absoluteX: x, absoluteY }));
  await moveFinger(await followerOf(name), way as [object, object, object]);
}
