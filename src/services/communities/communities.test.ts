/*
 * Checks what community actions do to the models, and which errors they throw, when the site
 * agrees, refuses or doesn't answer. Answers are prepared by path with `answerPaths`, or for every
 * request with `answerAlways`.
 */
import { registerService } from '@/core/services';
import { answerAlways, answerPaths } from '@/core/testing';
import { Collaborator, Community, CommunityChannel, ModelService, UserBlock } from '@/models';
import { endCollaboration } from '@/services/collaborators/collaboration';
import { removeChannel } from './arrangeChannels';
import { restoreChannel } from './channelArchive';
import { liftCommunityBlock } from './communityBlocks';
import { joinOrLeaveCommunity } from './membership';
import { removeCommunity } from './userCommunities';

beforeEach(() => {
  // The tests reuse ids such as community 5 and channel 7, so each needs models that hold nothing
  // from the one before.
  registerService(new ModelService());
});

test('joining shows at once, and is taken back when the site refuses', async () => {
  const community = Community.register({ id: 5, path: 'a/b', member_count: 10 });
  const asked = answerPaths({ '/join/': { success: false, errors: { 'limit-reached': true } } });
  const look = () => [community.value.isMember, community.value.memberCount];

  const done = joinOrLeaveCommunity(community);
  // Looked at before `done` is awaited, so the count of 10 + 1 is there while the request is still
  // under way.
  expect(look()).toEqual([true, 11]);

  await expect(done).rejects.toThrow('You already joined too many communities!');
  expect(look()).toEqual([false, 10]);
  expect(asked).toEqual(['/web/communities/join/a%2Fb']);
});

test('an archived channel comes back unless its community is full', async () => {
  const { value: channel } = CommunityChannel.register({
    id: 7,
    community_id: 5,
    title: 'jam',
    is_archived: true,
  });
  answerPaths({ '/unarchive/5/7': { success: false, errors: { too_many_channels: true } } });
  await expect(restoreChannel(channel)).rejects.toThrow('There are too many public channels');
  expect(channel.isArchived).toBe(true);

  answerPaths({ '/unarchive/5/7': { success: true, channel: { id: 7, is_archived: false } } });
  await restoreChannel(channel);
  // The answer has no title, so 'jam' shows that registering part of a channel keeps its other
  // fields.
  expect([channel.isArchived, channel.shownName]).toEqual([false, 'jam']);
});

const channel = { id: 7, community_id: 5 };
const block = { id: 8, resource_id: 5, user: { id: 2 } };
const moderator = { id: 9, resource: 'Community', resource_id: 5, user_id: 2 };

// The models are registered inside the functions because the table is built before `beforeEach`
// has set up the service.
test.each([
  ['a channel', () => removeChannel(CommunityChannel.register(channel).value)],
  ['a block', () => liftCommunityBlock(UserBlock.register(block).value)],
  ['a moderator', () => endCollaboration(Collaborator.register(moderator).value)],
  ['a community', () => removeCommunity(Community.register({ id: 5 }))],
])('%s is not gone where the site refuses to remove it, and to tell of it', async (_, remove) => {
  answerAlways({ success: false });
  await expect(remove()).rejects.toThrow('Success was false');
});

test.each([
  ['is there', { community: { id: 5 } }, false],
  ['is gone', {}, true],
])('a removal without an answer has worked where the community %s', async (_, answer, isGone) => {
  // Only the read of the community is prepared. The removal itself fails as offline, and what the
  // read finds decides whether that error is thrown.
  answerPaths({ '/mobile/community/5': answer });
  const community = Community.register({ id: 5, is_member: true });
  const removal = removeCommunity(community);
  await (isGone ? removal : expect(removal).rejects.toThrow('offline'));
  expect(community.peek().isMember).toBe(!isGone);
});
