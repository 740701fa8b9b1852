import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { Community, EmberlitPost, ModelService, type PostCommunity, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { buildCommunityModerationItems, buildPostActionItems } from './postActionItems';

const nothing = () => {};
const postActions = {
  share: nothing,
  togglePin: nothing,
  blockAuthor: nothing,
  report: nothing,
  edit: nothing,
  remove: nothing,
  moderate: nothing,
  moderateFor: nothing,
};
const moderation = { toggleFeatured: nothing, move: nothing, eject: nothing, blockAuthor: nothing };

interface Situation {
  reader?: object;
  author?: object;
  post?: object;
  perms?: string[];
}

function postIn({ reader, author, post, perms = [] }: Situation) {
  registerService(new ModelService());
  currentUserRef.set(User.register({ id: 1, username: 'reader', ...reader }));
  const community = { id: 7, name: 'Pixel Pals', perms };
  return EmberlitPost.register({
    id: 5,
    status: 'active',
    user: { id: 2, username: 'author', ...author },
    communities: [{ id: 9, community }],
    ...post,
  });
}

const labels = (items: readonly { label: string }[]) => items.map(({ label }) => label).join(', ');

test.each<[string, Situation, string]>([
  ['a reader', {}, 'Share, Block Author, Report Post'],
  ['its author', { author: { id: 1 } }, 'Share, Edit Post, Remove Post'],
  ['who has blocked its author', { author: { is_blocked: true } }, 'Share, Report Post'],
  [
    'a moderator of the site',
    { reader: { permission_level: 3 } },
    'Share, Block Author, Report Post, Moderate',
  ],
  [
    'a moderator of its community',
    { perms: ['community-posts'] },
    'Share, Block Author, Report Post, Moderate for Pixel Pals',
  ],
  [
    'a moderator, once it is removed',
    { perms: ['all'], post: { status: 'removed' } },
    'Block Author, Report Post',
  ],
])('a post offers to %s', (_, situation, expected) => {
  expect(labels(buildPostActionItems(postIn(situation), postActions))).toBe(expected);
});

test('the pinned post can be unpinned, others pinned, where pinning is offered', () => {
  const post = postIn({ author: { id: 1 } });
  const pinTarget = { pinnedPost: new Ref<Ref<EmberlitPost> | null>(null) };
  const offered = () =>
    labels(buildPostActionItems(post, postActions, { pinTarget, canPin: true })).split(', ')[1];
  expect(offered()).toBe('Pin');
  pinTarget.pinnedPost.set(post);
  expect(offered()).toBe('Unpin');
});

test.each([
  [['community-features'], 'Feature'],
  [['community-posts', 'community-blocks'], 'Move, Eject, Block Author from Community'],
  [[], ''],
])('a moderator with %j can', (perms, expected) => {
  const post = postIn({ perms });
  const placement = post.peek().communities.peek()[0] as Ref<PostCommunity>;
  expect(placement.peek().community.peek()).toBeInstanceOf(Community);
  expect(labels(buildCommunityModerationItems(placement, post, moderation))).toBe(expected);
});
