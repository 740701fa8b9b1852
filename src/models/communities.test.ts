import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import {
  Collaborator,
  Community,
  CommunityActivityItemModel,
  CommunityChannel,
  ModelService,
  PostCommunity,
} from '@/models';
import { type HttpCall, transport } from '@/platform/transport';
import { restoreChannel } from './channelArchive';
import { acceptCollaboration } from './collaboration';
import { activityItemActionSubtitle } from './communityActivity';
import { parseChannelPermissions } from './communityChannel';
import { joinOrLeaveCommunity } from './communityMembership';
import { type CollaboratorPermission, hasPermissions } from './permissions';

const ada = { id: 1, username: 'ada' };
const send = jest.mocked(transport);

/** Answers each request by a part of its address; null refuses it. */
function answerWith(answers: Record<string, JsonMap | null>): string[] {
  const asked: string[] = [];
  send.mockImplementation(async ({ url }: HttpCall) => {
    asked.push(url.slice(url.indexOf('/web')));
    const payload = Object.entries(answers).find(([part]) => url.includes(part))?.[1];
    if (!payload) throw new Error('offline');
    const text = JSON.stringify({ payload });
    return { status: 200, headers: { 'content-type': ['application/json'] }, text };
  });
  return asked;
}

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

test('joining shows at once, and is taken back when the site refuses', async () => {
  const community = Community.register({ id: 5, path: 'a/b', member_count: 10 });
  const asked = answerWith({ '/join/': { success: false, errors: { 'limit-reached': true } } });
  const look = () => [community.value.isMember, community.value.memberCount];

  const done = joinOrLeaveCommunity(community);
  expect(look()).toEqual([true, 11]);

  await expect(done).rejects.toThrow('You already joined too many communities!');
  expect(look()).toEqual([false, 10]);
  expect(asked).toEqual(['/web/communities/join/a%2Fb']);
});

describe('accepting an invitation', () => {
  const invite = (community: JsonMap) =>
    Collaborator.register({
      id: 3,
      resource: 'Community',
      resource_id: 5,
      user_id: 1,
      role: 'moderator',
      community: { id: 5, path: 'pixels', ...community },
    }).value;
  const accepted = { collaborator: { id: 3, resource: 'Community', accepted_on: 1000 } };

  test.each([
    [false, ['/web/dash/communities/collaborators/accept/5', '/web/communities/join/pixels']],
    [true, ['/web/dash/communities/collaborators/accept/5']],
  ])('by a member: %s', async (is_member, requests) => {
    const asked = answerWith({ '/accept/': accepted, '/join/': {} });
    const collaborator = invite({ is_member });
    await acceptCollaboration(collaborator);
    expect(asked).toEqual(requests);
    expect(collaborator.acceptedOn).toEqual(new Date(1000));
    expect(collaborator.community.value?.isMember).toBe(true);
  });

  test('tells a join that failed from an invitation that did', async () => {
    answerWith({ '/accept/': accepted, '/join/': null });
    await expect(acceptCollaboration(invite({}))).rejects.toThrow("You're a collaborator now");
    answerWith({ '/accept/': {} });
    await expect(acceptCollaboration(invite({}))).rejects.toThrow("Payload didn't have collab");
  });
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

test('an archived channel comes back unless its community is full', async () => {
  const { value: channel } = CommunityChannel.register({
    id: 7,
    community_id: 5,
    title: 'jam',
    is_archived: true,
  });
  answerWith({ '/unarchive/5/7': { success: false, errors: { too_many_channels: true } } });
  await expect(restoreChannel(channel)).rejects.toThrow('There are too many public channels');
  expect(channel.isArchived).toBe(true);

  answerWith({ '/unarchive/5/7': { success: true, channel: { id: 7, is_archived: false } } });
  await restoreChannel(channel);
  expect([channel.isArchived, channel.shownName]).toEqual([false, 'jam']);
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
