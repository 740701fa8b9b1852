import { drawErrorGrowl } from '@/core/errors';
import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { ChatInviteModel, CustomButton, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { openChatRoom } from '@/pages/chat';
import { transport } from '@/platform/transport';
import { PushError } from '@/realtime/phoenix/errors';
import { openLink as linkHook } from '@/ui/links/openLink';
import { followCustomButton } from './AppCustomButton';
import { acceptChatInvite } from './acceptChatInvite';
import { chatInviteTexts } from './chatInviteTexts';

jest.mock('@/pages/chat');

const send = jest.mocked(transport);
const mila = { id: 1, username: 'mila' };
const rex = { id: 2, username: 'rex' };

beforeAll(() => registerService(new ModelService()));
beforeEach(() => jest.clearAllMocks());

const inviteOf = (status: string, inviter: object | null, invited: object | null) =>
  ChatInviteModel.fromJson({ id: 7, status, inviter_user: inviter, invited_user: invited });

test.each([
  [
    'open',
    mila,
    rex,
    'You invited @rex to a group chat.',
    "This invite hasn't been responded to yet.",
  ],
  ['accepted', mila, rex, 'You invited @rex to a group chat.', '@rex accepted this invite.'],
  ['declined', mila, null, 'You invited someone to a group chat.', 'This invite was declined.'],
  ['canceled', mila, rex, 'You invited @rex to a group chat.', 'You canceled this invite.'],
  ['open', rex, mila, '@rex invited you to a group chat.', null],
  ['open', null, mila, 'Someone invited you to a group chat.', null],
  ['declined', rex, mila, '@rex invited you to a group chat.', 'You declined this invite.'],
  ['canceled', rex, mila, '@rex invited you to a group chat.', 'This invite was canceled.'],
  [
    'lost',
    rex,
    mila,
    '@rex invited you to a group chat.',
    'Something went wrong with this chat invite.',
  ],
])('an invite that is %s, from %o to %o', (status, inviter, invited, headline, state) => {
  currentUserRef.set(User.register(mila));
  expect(chatInviteTexts(inviteOf(status, inviter, invited))).toEqual({ headline, state });
});

const refuse = (response: unknown) => async () => {
  throw new PushError({ status: 'error', response });
};

test.each<
  [
    string,
    push: () => Promise<{ response?: unknown }>,
    onSite: string,
    { status: string; rooms?: number[]; growl?: RegExp },
  ]
>([
  [
    'opens its room, and asks no more',
    async () => ({ response: { success: true, room_id: 5 } }),
    'accepted',
    { status: 'accepted', rooms: [5] },
  ],
  [
    'without a room has failed',
    async () => ({ response: { success: true } }),
    'open',
    { status: 'open', growl: /went wrong/ },
  ],
  [
    'to a full room says so',
    refuse('too-many-members'),
    'open',
    { status: 'open', growl: /too many members/ },
  ],
  [
    'after another device has declined says that',
    refuse('gone'),
    'declined',
    { status: 'declined' },
  ],
])('an invite that is accepted %s', async (_what, pushAndWait, onSite, expected) => {
  const { status, rooms = [], growl } = expected;
  answerPaths({ 'content/hydrate': { data: { id: 7, status: onSite } } });
  let told = '';
  drawErrorGrowl.fill((text) => {
    told = text;
  });
  const busy = new Ref(false);
  const push = jest.fn(pushAndWait);
  const invite = ChatInviteModel.register({ id: 7, status: 'open' });
  const channel = { pushAndWait: push };
  await Promise.all([1, 2].map(() => acceptChatInvite(invite, busy, channel)));
  expect(push.mock.calls).toEqual([['invite_accept', { invite_id: 7 }]]);
  expect(jest.mocked(openChatRoom).mock.calls).toEqual(rooms.map((room) => [room]));
  expect([told, busy.peek()]).toEqual([growl ? expect.stringMatching(growl) : '', false]);
  expect(invite.peek().status).toBe(status);
});

test('two quick taps on a button of the site ask once where it leads, and go there', async () => {
  const openLink = jest.fn(async () => {});
  linkHook.fill(openLink);
  send.mockResolvedValue({
    status: 200,
    headers: { 'content-type': ['application/json'] },
    text: JSON.stringify({ payload: { target_url: 'https://jam.example' } }),
  });
  const button = CustomButton.fromJson({ id: 'a/b', text: 'Jam', image_url: '/jam.webp' });
  const busy = new Ref(false);
  await Promise.all([followCustomButton(button, busy), followCustomButton(button, busy)]);
  expect(send).toHaveBeenCalledTimes(1);
  expect(JSON.stringify(send.mock.calls[0])).toMatch(
    /custom-buttons\/where-to-go\/a%2Fb\?cb=\d+&no-redirect=true/,
  );
  expect(openLink.mock.calls).toEqual([['https://jam.example', { confirm: false }]]);
});
