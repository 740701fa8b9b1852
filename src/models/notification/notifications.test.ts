import { attachLogPrinter, type LogRecord } from '@/core/logger';
import { registerService } from '@/core/services';
import { EventItemModel, ModelService, NotificationModel } from '@/models';
import { NotificationModelType } from './notificationType';
import { notificationTypes } from './notificationTypes';
import type { NotificationTarget } from './target';

const ada = { id: 1, username: 'ada', display_name: 'Ada' };
const me = { id: 2, username: 'me', display_name: 'Me' };
const game = { id: 3, title: 'Owl Post', developer: me };
const community = { id: 4, name: 'Owls' };
const post = { id: 5, user: me, communities: [], leadStr: 'First\nlight' };
const comment = { id: 6, user: ada, comment_content: '{}', container_post: post };
const media = { id: 7 };
const userTo = ['User', me] as const;
const gameTo = ['Game', game] as const;
const postTo = ['Emberlit_Post', post] as const;
const trophy = { title: 'Early bird', description: 'Up before the owls' };

let log: LogRecord[];

beforeEach(() => {
  registerService(new ModelService());
  log = [];
  attachLogPrinter((record) => log.push(record));
});

afterEach(() => attachLogPrinter(null));

interface Case {
  type: `${NotificationModelType}`;
  from?: readonly [string, object];
  to?: readonly [string, object];
  action?: object;
  /** Bold parts stand in stars. */
  reads: string;
  previews?: string;
  opens?: NotificationTarget['opens'];
}

const cases: Case[] = [
  {
    type: 'user-follow',
    from: ['User', { id: 8, username: 'noor', display_name: 'نور' }],
    to: userTo,
    reads: '*\u200e\u2068نور\u2069 (@noor)* followed you',
    opens: 'profile',
  },
  {
    type: 'charged-sticker',
    to: postTo,
    action: { sticker: { id: 1 } },
    reads: '*Ada (@ada)* placed a charged sticker on your post *First light*',
    opens: 'profile',
  },
  {
    type: 'collaborator-invite',
    to: gameTo,
    action: { resource: 'Game' },
    reads: '*Ada (@ada)* invited you to collaborate on the game *Owl Post*',
    opens: 'collaboratorRequests',
  },
  {
    type: 'comment-add',
    to: postTo,
    action: comment,
    reads: '*Ada (@ada)* replied to your comment on *First light*',
    previews: '{}',
    opens: 'comments',
  },
  {
    type: 'comment-add',
    to: ['User', ada],
    action: comment,
    reads: '*Ada (@ada)* replied to your shout to *them*',
    previews: '{}',
    opens: 'comments',
  },
  {
    type: 'comment-add-object-owner',
    to: userTo,
    action: comment,
    reads: '*Ada (@ada)* shouted at you',
    previews: '{}',
    opens: 'comments',
  },
  { type: 'comment-upvote', to: ['Comment', comment], action: {}, reads: '', opens: 'comments' },
  {
    type: 'creator-level-up',
    action: { level: 4 },
    reads: "You've reached *Creator Level 4*",
    opens: 'creatorLevel',
  },
  {
    type: 'community-user-notification',
    from: ['Community', community],
    to: postTo,
    action: { community, type: 'posts/eject' },
    reads: 'Your post has been ejected from the *Owls* community',
    previews: 'First light',
    opens: 'post',
  },
  {
    type: 'friendship-accept',
    action: { user: ada, target_user: me },
    reads: '*Ada (@ada)* accepted your friend request',
    opens: 'profile',
  },
  { type: 'friendship-cancel', action: {}, reads: '' },
  {
    type: 'friendship-request',
    action: { user: ada, target_user: me },
    reads: '*Ada (@ada)* sent you a friend request',
    opens: 'profile',
  },
  {
    type: 'game-follow',
    to: gameTo,
    action: { game },
    reads: '*Ada (@ada)* followed your game *Owl Post*',
    opens: 'profile',
  },
  {
    type: 'game-rating-add',
    to: gameTo,
    action: {},
    reads: '*Ada (@ada)* liked your game *Owl Post*',
    opens: 'profile',
  },
  {
    type: 'game-trophy-achieved',
    action: { game, game_trophy: { id: 1, ...trophy } },
    reads: 'You achieved Early bird on *Owl Post*',
    previews: 'Up before the owls',
    opens: 'trophy',
  },
  {
    type: 'mention',
    to: postTo,
    action: { resource: 'Comment', user: ada, mentioned_user: me, comment },
    reads: '*Ada (@ada)* mentioned you in a comment on the post *First light*',
    previews: '{}',
    opens: 'comments',
  },
  {
    type: 'mention',
    action: { resource: 'User', user: ada, mentioned_user: me },
    reads: '*Ada (@ada)* mentioned you in their user bio',
    opens: 'profile',
  },
  {
    type: 'poll-ended',
    from: postTo,
    action: {},
    reads: "Poll's closed, results are in!",
    opens: 'post',
  },
  { type: 'post-add', to: gameTo, action: post, reads: '', opens: 'post' },
  {
    type: 'post-featured-in-community',
    action: { community, emberlit_post: post },
    reads: 'Your post in the *Owls* community has been featured',
    previews: 'First light',
    opens: 'community',
  },
  { type: 'post-like', to: postTo, action: {}, reads: '', opens: 'post' },
  {
    type: 'quest-notification',
    action: { title: 'New quest!', subtitle: 'Find the owl', quest_id: 9 },
    reads: 'New quest!',
    previews: 'Find the owl',
    opens: 'quest',
  },
  {
    type: 'sellable-sell',
    to: gameTo,
    action: { amount: 1250, sellable: { id: 1, title: 'Owl Post Deluxe', pricings: [] } },
    reads: '*Ada (@ada)* bought a package in *Owl Post Deluxe* for $12.50',
    opens: 'profile',
  },
  {
    type: 'shop-gift-received',
    action: {
      product_type: 'Background',
      product: { id: 1, name: 'Dusk', media_item: media },
      message: 'For you',
    },
    reads: '*Ada (@ada)* sent you a gift!',
    previews: 'Dusk: For you',
    opens: 'gift',
  },
  {
    type: 'site-trophy-achieved',
    action: { site_trophy: { id: 1, ...trophy } },
    reads: 'You achieved the Quorvel Trophy Early bird',
    previews: 'Up before the owls',
    opens: 'trophy',
  },
  {
    type: 'supporter-message',
    action: {
      user: me,
      type: 'charged-sticker-placement',
      message: { id: 1, from_user: ada, content: '{}' },
    },
    reads: '*Ada (@ada)* thanked you for giving them a charged sticker',
    previews: '{}',
    opens: 'supporterMessage',
  },
  {
    type: 'unlocked-avatar-frame',
    action: { avatar_frame: { id: 1 } },
    reads: 'You unlocked a new *avatar frame!*',
    previews: 'Tap to view!',
    opens: 'avatarFrames',
  },
  {
    type: 'user-follow',
    to: userTo,
    action: {},
    reads: '*Ada (@ada)* followed you',
    opens: 'profile',
  },
];

function payload({ type, from = ['User', ada], to, action }: Omit<Case, 'reads'>) {
  return {
    id: 1,
    type,
    from_resource: from[0],
    from_resource_id: 1,
    from_resource_model: from[1],
    to_resource: to?.[0],
    to_resource_model: to?.[1],
    action_resource_model: action && { id: 1, ...action },
  };
}

function registered(map: object): NotificationModel {
  const notification = NotificationModel.registerNullable(map)?.value;
  if (!notification) throw new Error('It was dropped.');
  return notification;
}

const textOf = ({ sentence }: NotificationModel) =>
  sentence.map(({ text, isBold }) => (isBold ? `*${text}*` : text)).join(' ');

test.each(cases)('$type reads "$reads"', ({ reads, previews, opens, ...rest }) => {
  const notification = registered(payload(rest));
  const { preview, target } = notification;

  expect(textOf(notification)).toBe(reads);
  expect(preview && ('text' in preview ? preview.text : preview.content)).toBe(previews ?? null);
  expect(target?.opens).toBe(opens);
  expect(log).toEqual([]);
});

test('there is a case for every type', () => {
  const seen = new Set(cases.map(({ type }) => type as string));
  expect(Object.keys(notificationTypes).filter((type) => !seen.has(type))).toEqual(['unknown']);
});

test('a notification without its records leads nowhere and still reads well', () => {
  for (const { type } of cases) {
    const { sentence, preview, target } = registered({ id: 1, type });
    expect(sentence.map(({ text }) => text).join()).not.toMatch(/undefined|null/);
    expect(preview).toBeNull();
    expect(['avatarFrames', undefined]).toContain(target?.opens);
  }
  expect(textOf(registered({ id: 2, type: 'user-follow' }))).toBe('*Someone* followed you');
});

test('a resource that is no map is missing, but its notification is not', () => {
  for (const odd of [[], false]) {
    const map = { ...payload({ type: 'comment-add', to: gameTo }), to_resource_model: odd };
    const notification = registered({ ...map, action_resource_model: odd });
    expect(textOf(notification)).toMatch('*Ada (@ada)* replied to your comment on');
    expect(EventItemModel.registerNullable(map)?.value.toModel.value).toBeNull();
  }
});

test('unknown types are dropped and logged', () => {
  const known = payload({ type: 'user-follow' });
  const list = NotificationModel.registerSupportedList([
    { ...known, id: 1, type: 'moon-landing' },
    { ...known, id: 2, to_resource: 'Realm' },
    { ...known, id: 3 },
    null,
  ]);

  expect(list.value.map(({ value }) => value.id)).toEqual([3]);
  expect(log.map(({ data }) => data)).toEqual([
    { type: 'moon-landing', to_resource: undefined },
    { type: 'user-follow', to_resource: 'Realm' },
    { type: undefined, to_resource: undefined },
  ]);
});

test('an update keeps what it leaves out, but always tells the resources anew', () => {
  const map = payload({ type: 'game-follow', to: gameTo, action: { game } });
  const notification = registered({ ...map, scroll_id: 'abc' });

  registered({ id: 1, type: 'game-follow', from_resource_model: ada });

  expect(notification).toMatchObject({ scrollId: 'abc', toResource: 'Game' });
  expect(notification.fromModel.value).toMatchObject({ username: 'ada' });
  expect(notification.toModel.value).toBeNull();
});

test('live news are told apart from the list by one flag', () => {
  expect(EventItemModel.registerNullable({ id: 1, type: 'post-add' })?.value).toMatchObject({
    isNotificationFeedItem: true,
    type: NotificationModelType.postAdd,
  });
});
