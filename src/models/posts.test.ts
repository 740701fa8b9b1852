import { attachLogPrinter, type LogRecord } from '@/core/logger';
import type { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import {
  Comment,
  CustomButton,
  EmberlitPost,
  EmberlitPostVideo,
  GameScreenshot,
  GameVideo,
  MediaItem,
  ModelService,
  PostEmbedModel,
  User,
} from '@/models';
import { currentUserRef } from './currentUser';
import { registerGameMedia } from './gameMedia';
import { PostAllowComments } from './post';
import { parseReactionCountDeltas } from './reactions';

const ada = { id: 1, username: 'ada' };
const bob = { id: 2, username: 'bob' };
const leastPost = { id: 5, user: ada, communities: [] };
let log: LogRecord[];

beforeEach(() => {
  registerService(new ModelService());
  currentUserRef.set(User.register(ada));
  log = [];
  attachLogPrinter((record) => log.push(record));
});

afterEach(() => attachLogPrinter(null));

test('the least that makes a post', () => {
  const post = EmberlitPost.register(leastPost).value;

  expect(post).toMatchObject({ status: '', publishedOn: null, likeCount: 0, canComment: true });
  expect(post.allowComments).toBe(PostAllowComments.enabled);
  expect(post.userLike.value).toBeNull();
  expect(post.communities.value).toEqual([]);
  expect(() => EmberlitPost.register({ id: 6, user: ada })).toThrow('communities');
});

test('a post in the name of its game shows the developer', () => {
  const post = EmberlitPost.register({ ...leastPost, as_game_owner: true });
  expect(post.value.displayUser.value.id).toBe(ada.id);

  EmberlitPost.register({ id: 5, game: { id: 9, developer: bob, perms: ['devlogs'] } });

  expect(post.value.displayUser.value.id).toBe(bob.id);
  currentUserRef.set(User.register(bob));
  expect(post.value.canManageAsPostAuthorOrDevlogs).toBe(true);
});

test.each(['[1]', '{"a":'])('an embed survives the extra data %s', (extra_data) => {
  const embed = PostEmbedModel.register({ id: 1, url: 'https://quorvel.test', extra_data }).value;
  expect(embed.extraData).toEqual({});
  expect(log.map(({ message }) => message)).toEqual(['Error processing extra data.']);
});

test('a video finds its poster and its playlist', () => {
  const media = [
    { id: 1, type: 'video-manifest', filename: 'clip.mp4' },
    { id: 2, type: 'video-manifest', filename: 'clip.m3u8' },
  ];
  const video = EmberlitPostVideo.register({ id: 1, media }).value;
  expect(video.manifestMedia?.value.id).toBe(2);
  expect(video.posterMedia).toBeNull();
});

test('a comment names what it was written on: a game before a user before a post', () => {
  const comment = Comment.register({ id: 1, user: ada, container_post: leastPost });
  expect(comment.value.container?.value).toBeInstanceOf(EmberlitPost);

  Comment.register({ id: 1, container_user: bob });
  expect(comment.value.container?.value).toBeInstanceOf(User);
});

test('pictures and videos of a game keep their order, and what else has their ids', () => {
  const upload = MediaItem.register({ id: 4, filename: 'owl.png' });

  const media = registerGameMedia([
    { id: 4, media_type: 'video', url: null },
    { id: 5, media_type: 'image', media_item: { id: 4 } },
    { id: 6, media_type: 'hologram' },
    { id: 7, media_type: 'image' },
  ]);

  expect(media.map(({ value }) => value.constructor)).toEqual([GameVideo, GameScreenshot]);
  expect((media[1] as Ref<GameScreenshot>).value.mediaItem).toBe(upload);
  expect(MediaItem.register({ id: 4 })).toBe(upload);
});

test('records with a text as id get a number that stays theirs', () => {
  const register = (id: string) => CustomButton.register({ id, image_url: 'b.png' });
  const [first, second] = [register('a'), register('b')];
  expect([first.value.id, second.value.id, first.value.textId]).toEqual([1, 2, 'a']);
  expect(register('a')).toBe(first);
});

test('live reactions without an emoji are dropped, and so are users that are no ids', () => {
  const deltas = parseReactionCountDeltas([
    { emoji_id: 7, delta_inc: [42, 'x'] },
    { delta_inc: [42] },
  ]);
  expect(deltas).toEqual([
    { emoji: { id: 7, imgUrl: '', prefix: '', shortName: '' }, addedBy: [42], removedBy: [] },
  ]);
});
