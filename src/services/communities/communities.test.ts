import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Community, CommunityChannel, ModelService } from '@/models';
import { restoreChannel } from './channelArchive';
import { joinOrLeaveCommunity } from './membership';

beforeEach(() => {
  registerService(new ModelService());
});

test('joining shows at once, and is taken back when the site refuses', async () => {
  const community = Community.register({ id: 5, path: 'a/b', member_count: 10 });
  const asked = answerPaths({ '/join/': { success: false, errors: { 'limit-reached': true } } });
  const look = () => [community.value.isMember, community.value.memberCount];

  const done = joinOrLeaveCommunity(community);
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
  expect([channel.isArchived, channel.shownName]).toEqual([false, 'jam']);
});
