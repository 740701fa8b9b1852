import { registerService } from '@/core/services';
import {
  Collaborator,
  Community,
  CommunityActivityItemModel,
  ModelService,
  PostCommunity,
} from '@/models';
import { activityItemActionSubtitle } from './communityActivity';
import { parseChannelPermissions } from './communityChannel';
import { type CollaboratorPermission, hasPermissions } from './permissions';

const ada = { id: 1, username: 'ada' };

beforeEach(() => {
  registerService(new ModelService());
});

test.each<[unknown, posting: boolean, anything: boolean]>([
  [{ posting: true }, true, false],
  ['{"posting":true}', true, false],
  [{ posting: 'yes' }, false, false],
  [true, true, true],
  [false, false, false],
  [null, false, false],
  ['', false, false],
  [['posting'], false, false],
  ['no json', false, false],
  ['["posting"]', false, false],
])('the channel permissions %j allow posting: %s, anything: %s', (value, posting, anything) => {
  const permissions = parseChannelPermissions(value).value;
  expect([permissions.allows('posting'), permissions.allows('x')]).toEqual([posting, anything]);
});

test.each<[perms: string[], required: CollaboratorPermission[], any: boolean, has: boolean]>([
  [[], [], false, false],
  [['comments'], [], false, true],
  [['all'], ['devlogs', 'comments'], false, true],
  [['community-posts'], ['community-features', 'community-posts'], false, false],
  [['community-posts'], ['community-features', 'community-posts'], true, true],
])('%j is enough for %j (any of them: %s): %s', (perms, required, any, has) => {
  expect(hasPermissions({ perms }, { required, any })).toBe(has);
});

test('a community and a post in it never take each other for themselves', () => {
  const community = Community.register({ id: 5, name: 'Pixels' });
  const placement = PostCommunity.register({ id: 5, community: { id: 5, member_count: 3 } });

  expect(placement.value.community).toBe(community);
  expect(community.value).toMatchObject({ name: 'Pixels', memberCount: 3 });
  expect([community.value.typeName, placement.value.typeName]).toEqual(['Community', 'Community']);
});

test('the channels that every community has follow its backgrounds', () => {
  const { value: community } = Community.register({ id: 5 });
  expect(community.featuredPresetChannel.value).toMatchObject({
    title: 'Featured',
    communityId: 5,
  });

  Community.register({ id: 5, all_background: { id: 8 } });

  expect(community.allPresetChannel.value.background.value?.id).toBe(8);
  expect(community.featuredPresetChannel.value.background.value).toBeNull();
});

test('only collaborations on communities and games are taken in', () => {
  const { value: list } = Collaborator.registerListForResources([
    { id: 1, resource: 'Community', resource_model: { id: 5 } },
    { id: 2, resource: 'Game', resource_model: { id: 6, developer: ada } },
    { id: 3, resource: 'Comment' },
  ]);
  const held = list.map(({ value }) => [value.communityRef?.value.id, value.gameRef?.value.id]);
  expect(held).toEqual([
    [5, undefined],
    [undefined, 6],
  ]);
});

test('the audit log holds what each step was done to', () => {
  const { value: items } = CommunityActivityItemModel.registerSupportedList([
    { id: 1, type: 'mod/invite', action_resource: ada },
    { id: 2, type: 'channel/rename', action_resource: { id: 7, title: 'jam' } },
    { id: 3, type: 'channel/remove', action_resource: { id: 7 } },
    { id: 4, type: 'something/new' },
    {},
  ]);
  const subtitles = () => items.map((item) => activityItemActionSubtitle(item.value));
  expect(subtitles()).toEqual(['@ada', 'jam', '']);

  CommunityActivityItemModel.register({ id: 1 });
  expect(subtitles()).toEqual(['', 'jam', '']);
});
