/*
 * Follows unsent texts all the way: callbacks in a page's `unsent` tell what is written on it,
 * `keepUnsentTexts` stores that for the signed-in user, and `offerUnsentTexts` asks about it. The
 * dialog is mocked: whenever it would open, `offered` gets what is kept at that moment, and
 * `answer` is the reply. Nothing here clears the kept texts between tests, so each test that signs
 * somebody in uses ids that no other one has.
 */
import { AppState } from 'react-native';
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Community, CommunityChannel, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { loginRoute } from '@/pages/auth';
import { postEditorRoute } from '@/pages/posts';
import { passwordRoute } from '@/pages/settings';
import { preferences } from '@/platform/preferences';
import { transport } from '@/platform/transport';
import { popAppRoute, pushRoute, replaceStackWithRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import { rootRoute } from '@/routes/startRoutes';
import { handedBack } from '@/services/unsent/handedBack';
import { keepTextsWhileAway } from '@/services/unsent/textsWhileAway';
import {
  changeKept,
  keepUnsentTexts,
  offerUnsentPages,
  offerUnsentTexts,
  type UnsentPage,
} from '@/services/unsent/unsentTexts';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { AppForm } from '@/ui/forms/AppForm';
import { ContentDocument } from '../document/ContentDocument';
import { offerUnsentPages as askToGoOn } from './offerUnsentPages';
import { readBackAll } from './readBack';

jest.mock('@/ui/dialogs/showConfirmDialog', () => ({ showConfirmDialog: jest.fn() }));

const offered: UnsentPage[][] = [];
/**
 * Undefined is a dialog closed without a reply, after which the texts stay kept.
 */
let answer: boolean | undefined;
// `offerUnsentTexts` belongs to the services and reaches the function under test through this
// slot.
offerUnsentPages.fill(askToGoOn);
jest.mocked(showConfirmDialog).mockImplementation(async () => {
  // Handing back the same list changes nothing, so this just reads what is kept.
  offered.push(await changeKept((kept) => kept));
  return answer;
});

const signIn = (id: number) => currentUserRef.set(User.register({ id, username: `user${id}` }));

beforeEach(() => {
  registerService(new ModelService());
  offered.length = 0;
  answer = undefined;
});

test('unsent texts are offered to their user alone, until they answer', async () => {
  signIn(1);
  void replaceStackWithRoute(postEditorRoute, {});
  // The Map is what can't be written down: further below, `film` is missing from the values and
  // `isPart` is true.
  rootNavigator.peek()[0]?.unsent.add(() => ({ lead: 'An owl', film: new Map(), draft: true }));
  await keepUnsentTexts();

  signIn(2);
  await offerUnsentTexts();
  expect(offered).toEqual([]);
  signIn(1);
  await offerUnsentTexts();
  answer = false;
  await offerUnsentTexts();
  await offerUnsentTexts();
  // Three offers to user 1 make two dialogs: the first gets no reply, the second a no that
  // discards the text, and the third finds nothing to ask about.
  expect(offered).toHaveLength(2);
  expect(offered[1]).toMatchObject([
    { name: 'do-post', values: { lead: 'An owl', draft: true }, isPart: true },
  ]);
});

test('nobody gets the text of another one who has left while it was opened again', async () => {
  signIn(9);
  const community = Community.register({ id: 7, name: 'Owls', path: 'owls' });
  void replaceStackWithRoute(postEditorRoute, {});
  rootNavigator.peek()[0]?.unsent.add(() => ({ lead: 'An owl', community }));
  await keepUnsentTexts();
  void replaceStackWithRoute(rootRoute);
  // The request for the community signs in somebody else and then fails. As a record that can't be
  // read is merely left out, the page itself could still open, and only the check of the user
  // stops it.
  jest.mocked(transport).mockImplementation(async () => {
    signIn(10);
    throw new Error('offline');
  });
  answer = true;
  await offerUnsentTexts();
  // Just the main page: nothing was pushed for user 10, and the text still waits for user 9.
  expect(rootNavigator.peek()).toHaveLength(1);
  signIn(9);
  answer = undefined;
  expect(await offeredTexts()).toEqual(['An owl']);
});

/** Somebody writes a post over the main page. */
function write(lead: string) {
  void replaceStackWithRoute(rootRoute);
  void pushRoute(postEditorRoute, {});
  rootNavigator.peek()[1]?.unsent.add(() => ({ lead }));
}

/**
 * Makes a whole offer, so `answer` takes effect, too: with false, the texts it returns are
 * discarded afterwards. No dialog gives an empty list.
 */
async function offeredTexts() {
  offered.length = 0;
  await offerUnsentTexts();
  return (offered[0] ?? []).map(({ values }) => values.lead);
}

test('texts wait beside each other, each until the form of its page has taken it', async () => {
  signIn(5);
  for (const lead of ['An owl', 'A fox']) {
    write(lead);
    await keepUnsentTexts();
  }
  expect(await offeredTexts()).toEqual(['An owl', 'A fox']);
  const [page] = offered[0] ?? [];
  const written = { lead: 'An owl' };
  // Handing a text back doesn't remove it yet, as the next line shows; loading a form with that
  // same object does.
  if (page) handedBack.set(page.id, written);
  expect(await offeredTexts()).toEqual(['An owl', 'A fox']);
  const form = new AppForm();
  form.field<string>('lead');
  await form.load(written);
  expect(await offeredTexts()).toEqual(['A fox']);
  expect(await offeredTexts()).toEqual(['A fox']);
  answer = false;
  // This offer still shows the fox, and its no discards it, which leaves the next one empty.
  await offeredTexts();
  expect(await offeredTexts()).toEqual([]);
});

test('what is written is kept while people are away, unless it is sent meanwhile', async () => {
  signIn(6);
  const listen = jest.mocked(AppState.addEventListener);
  keepTextsWhileAway();
  // The listener that was registered last, called directly to play the app's changes of state.
  const tell = listen.mock.lastCall?.[1] as (state: string) => void;
  write('An owl');
  await keepUnsentTexts();
  write('A fox');
  // Leaving passes through both states, and the open page must not be kept twice for it.
  for (const state of ['inactive', 'background']) {
    tell(state);
    expect(await offeredTexts()).toEqual(['An owl', 'A fox']);
  }
  tell('active');
  // Back in the app, the fox is on its open page again, and only the text that was kept for good
  // is offered.
  expect(await offeredTexts()).toEqual(['An owl']);
  tell('background');
  // Closing the page while away takes its copy along, but not the owl that was kept before.
  popAppRoute();
  expect(await offeredTexts()).toEqual(['An owl']);

  // The session ends meanwhile, and the pages with it.
  write('A newt');
  tell('background');
  // Makes the copy of the newt last: neither replacing the pages nor coming back removes it after
  // this.
  void keepUnsentTexts();
  expect(await offeredTexts()).toEqual(['An owl', 'A newt']);
  void replaceStackWithRoute(loginRoute);
  tell('active');
  expect(await offeredTexts()).toEqual(['An owl', 'A newt']);
});

// Both events must clear a text that was handed back, so the same steps run once with each.
test.each([
  ['people leave the app', (tell: (state: string) => void) => tell('background')],
  ['its page closes', () => void popAppRoute()],
])('what a form has taken is gone from the device when %s', async (_when, happen) => {
  signIn(8);
  const listen = jest.mocked(AppState.addEventListener);
  keepTextsWhileAway();
  write('An owl');
  await keepUnsentTexts();
  void replaceStackWithRoute(rootRoute);
  await offeredTexts();
  void pushRoute(postEditorRoute, {});
  const [page] = offered[0] ?? [];
  if (page) handedBack.set(page.id, {});
  happen(listen.mock.lastCall?.[1] as (state: string) => void);
  // Neither event lets the test wait for the removal, so a turn of the timer gives it time to
  // finish.
  await new Promise((done) => setTimeout(done));
  // Null means that the user's entry itself is gone, not that an empty list is left in it.
  expect(await preferences.getItem('unsent-texts/8')).toBeNull();
});

test('a name at the sign-in is no text of the one whom it lets in', async () => {
  void replaceStackWithRoute(loginRoute);
  rootNavigator.peek()[0]?.unsent.add(() => ({ username: 'demo' }));
  // Signs in while the login page is still open, so what is kept next would count as user 7's.
  signIn(7);
  await keepUnsentTexts();
  expect(await offeredTexts()).toEqual([]);
});

test('passwords are written down nowhere, and choices only with words beside them', async () => {
  signIn(3);
  void replaceStackWithRoute(passwordRoute);
  const form = new AppForm();
  const password = form.field<string>('password');
  password.isTyped = true;
  password.isSecret = true;
  password.edit('open sesame');
  // Not marked as typed, so it counts as a choice. Beside nothing but a secret, it isn't kept.
  form.field<string>('audience').edit('friends');
  rootNavigator.peek()[0]?.unsent.add(() => form.unsent);
  await keepUnsentTexts();
  await offerUnsentTexts();
  expect(offered).toEqual([]);

  const note = form.field<string>('note');
  note.isTyped = true;
  note.edit('A new one');
  await keepUnsentTexts();
  await offerUnsentTexts();
  // The typed note makes the page worth keeping and brings the audience with it; the password
  // stays out even now.
  expect(offered[0]?.[0]?.values).toEqual({ note: 'A new one', audience: 'friends' });
});

test('texts, dates and the records that they are about come back', async () => {
  signIn(4);
  const community = { id: 7, name: 'Owls', path: 'owls' };
  const channel = { id: 8, title: 'Night' };
  const targets = [
    { community: Community.register(community), channel: CommunityChannel.register(channel) },
  ];
  const lead = ContentDocument.fromJson(new ContentDocument('emberlit-post-lead').toJsonText());
  void replaceStackWithRoute(postEditorRoute, {});
  const at = new Date(5000);
  rootNavigator.peek()[0]?.unsent.add(() => ({ title: 'Owls', lead, targets, at }));
  await keepUnsentTexts();
  await offerUnsentTexts();

  // Starts with an empty store, so the records have to come from the answer below and not from
  // those registered above. The channel has no path of its own there: it is found because reading
  // the community registers it.
  registerService(new ModelService());
  answerPaths({ '/mobile/community/7': { community, channels: [channel] } });
  const back = await readBackAll(offered[0]?.[0]?.values ?? {});
  expect(back).toMatchObject({ title: 'Owls', at, lead: { context: 'emberlit-post-lead' } });
  const [target] = back.targets as typeof targets;
  expect([target?.community.peek().name, target?.channel.peek().title]).toEqual(['Owls', 'Night']);
});
