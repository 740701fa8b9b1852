/*
 * Checks the rules of the chat room page without drawing it: the typing text and notice, who may
 * be thrown out, what a late or failed send leaves behind, and how the page moves on the route
 * stack. Models are registered with a fresh service before each test, while clients and channels
 * are small objects with just the members that the code under test reads. The last test works on
 * the shared navigator, so each of its steps builds on the stack left by the one before.
 */
import { ContentDocument } from '@/content/document/ContentDocument';
import { ContentEditorController } from '@/content/editor/ContentEditorController';
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { ChatRoomModel, ChatUserModel, ModelService } from '@/models';
import { ChatMessageModel } from '@/models/chat/chatMessage';
import { openRoomId } from '@/models/chat/openRoom';
import { chatRoomRoute, openAddressedRoom, openChatRoom } from '@/pages/chat';
import { openSettingsPage } from '@/pages/settings';
import { requestBack } from '@/routes/back';
import { buildPageRoute, pushBuiltRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import type { ChatClient } from '@/services/chat/ChatClient';
import { AppForm } from '@/ui/forms/AppForm';
import { ChatRoomScreenState } from './ChatRoomScreenState';
import { canKick } from './showChatUserActions';
import { submitMessage } from './submitMessage';
import { TypingNotice } from './TypingNotice';
import { typingText } from './typingText';

// Several tests register room 9; a new service keeps one test's room out of the next.
beforeEach(() => registerService(new ModelService()));

// An empty name is dropped before the names are joined, and from four names on nobody is named.
test.each([
  [[], ''],
  [['ada'], 'ada is typing...'],
  [['ada', '', 'bob'], 'ada and bob are typing...'],
  [['ada', 'bob', 'cleo'], 'ada, bob and cleo are typing...'],
  [['ada', 'bob', 'cleo', 'dan'], 'Several people are typing...'],
])('%j: %s', (names, text) => expect(typingText(names)).toBe(text));

test('the others hear once that somebody types, and once that they have paused', () => {
  jest.useFakeTimers();
  const told: string[] = [];
  const notice = new TypingNotice(() => ({
    startTyping: () => told.push('start'),
    stopTyping: () => told.push('stop'),
  }));
  // Each letter comes 2900 ms after the last, just within the pause of 3000, and restarts the
  // timer. So 8700 ms pass with one start and no stop.
  for (let letter = 0; letter < 3; letter++) {
    notice.typed();
    jest.advanceTimersByTime(2900);
  }
  expect(told).toEqual(['start']);
  // Completes the 3000 ms since the last letter, so the timer fires and tells the stop. The call
  // after it finds no timer and must not tell a second one.
  jest.advanceTimersByTime(100);
  notice.stop();
  expect(told).toEqual(['start', 'stop']);
  // Later tests wait for real promises and should not inherit the fake clock.
  jest.useRealTimers();
});

test.each([
  ['the owner', 'open_group', 'owner', ['member']],
  ['a moderator', 'open_group', 'moderator', ['member']],
  ['a moderator among friends', 'closed_group', 'moderator', ['member', 'staff']],
  ['a member', 'open_group', 'member', []],
])('%s of a room of type %s throws out only plain members', (_who, type, by, expected) => {
  // The owner is known by owner_id, the moderator by an entry in the roles, staff by their
  // permission level, and the kicked one by the room's own set. The member has none of these
  // marks.
  const people = { owner: 1, moderator: 2, member: 3, staff: 4, kicked: 5 };
  const roles = [{ user_id: people.moderator, role: 'moderator' }];
  const room = ChatRoomModel.register({ id: 9, type, owner_id: people.owner, roles }).peek();
  room.kickedUserIds.peek().add(people.kicked);
  const user = (name: string) =>
    ChatUserModel.register({
      id: people[name as keyof typeof people],
      permission_level: name === 'staff' ? 1 : 0,
    });
  const client = { currentUser: new Ref<Ref<ChatUserModel> | null>(user(by)) };
  // Each person is tried in turn, the one who acts included, so the expected lists also show that
  // nobody can throw out themselves. Staff can be thrown out of the closed group, but not of the
  // open one.
  const kicked = Object.keys(people).filter((name) => canKick(room, client, user(name).peek()));
  expect(kicked).toEqual(expected);
});

const owls = JSON.stringify({
  version: '1.0.0',
  createdOn: 1,
  context: 'chat-message',
  content: [{ type: 'paragraph', content: [{ type: 'text', text: 'Owls' }] }],
});

test('a message that is saved late leaves the one alone that is edited by then', async () => {
  const room = ChatRoomModel.register({ id: 9 });
  const first = new Ref(new ChatMessageModel());
  const second = new Ref(new ChatMessageModel());
  // The room's ref has to be filled, because the screen hands out a channel only once its room is
  // joined.
  const channel = {
    room: new Ref(room),
    // While the first message is being saved, the user turns to the second. The function may name
    // `screen` before its declaration, since it runs only during the submit.
    pushAndWait: async () => screen.editedMessage.set(second),
  };
  const client = {
    roomChannels: new Ref(new Map([[9, channel]])),
    currentUser: new Ref(ChatUserModel.register({ id: 1 })),
  };
  const screen = new ChatRoomScreenState(client as unknown as ChatClient, 9);
  const field = new AppForm().field('content', {
    initialValue: ContentDocument.fromJson(owls),
  });
  screen.editedMessage.set(first);
  const typing = new TypingNotice(() => null);
  await submitMessage(screen, room, field, typing, new ContentEditorController());
  // Clearing the edited message without comparing it first would end the editing of the second
  // one.
  expect(screen.editedMessage.peek()).toBe(second);
});

test('a message whose connection was lost while it waited for a picture stays unsent', async () => {
  const room = ChatRoomModel.register({ id: 9 });
  // Without a client the screen's channel is null, as after a lost connection.
  const screen = new ChatRoomScreenState(null, 9);
  const typing = new TypingNotice(() => null);
  const form = new AppForm({
    // `field` is declared further down, which works because this runs only on submit.
    onSubmit: () => submitMessage(screen, room, field, typing, new ContentEditorController()),
  });
  const field = form.field<ContentDocument>('content');
  field.edit(ContentDocument.fromJson(owls));
  await form.submit();
  // Still dirty means that the text counts as unsent and is there for another try.
  expect(field.isDirty).toBe(true);
});

test('there is one room page: it follows, and comes to the top from below others', async () => {
  // From the bottom of the stack to the top.
  const names = () => rootNavigator.peek().map(({ name }) => name);
  void openSettingsPage();
  void openChatRoom(1);
  void openChatRoom(2);
  // The second room did not add a page: the one that was there now shows room 2.
  expect([names(), openRoomId.peek()]).toEqual([['settings', chatRoomRoute.name], 2]);

  void openSettingsPage();
  void openChatRoom(2);
  // The room's page lay below the second settings page and was moved to the top, not opened twice.
  expect(names()).toEqual(['settings', 'settings', chatRoomRoute.name]);
  requestBack();
  // Two turns of the promise queue let the work that follows the closing finish before the open
  // room is checked.
  await Promise.resolve();
  await Promise.resolve();
  expect([names(), openRoomId.peek()]).toEqual([['settings', 'settings'], null]);

  void openChatRoom(1);
  // A page built for an address is pushed while room 1 has its own. Once it is opened as room 2,
  // only one room page may be left.
  const page = buildPageRoute(chatRoomRoute, { roomId: 2 });
  void pushBuiltRoute(page);
  openAddressedRoom(page, 2);
  expect(names()).toEqual(['settings', 'settings', chatRoomRoute.name]);
});
