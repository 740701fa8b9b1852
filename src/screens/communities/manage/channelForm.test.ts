import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Community, CommunityChannel, ModelService } from '@/models';
import type { OpenCommunity } from '@/services/communities/OpenCommunity';
import { makeChannelForm } from './channelForm';

test.each([
  ['a new channel that is there all the same was made', false],
  ['a refused change is no success, though its channel is there', true],
])('%s', async (_name, isEdited) => {
  registerService(new ModelService());
  const frogs = { id: 5, title: 'frogs', display_title: 'Frogs' };
  const channel = isEdited ? CommunityChannel.register(frogs) : null;
  const placeChannel = jest.fn();
  const page = {
    community: Community.register({ id: 3 }),
    channels: new Ref([]),
    archivedChannels: new Ref([]),
    placeChannel,
  } as unknown as OpenCommunity;
  answerPaths({ 'channels/save': { success: false }, 'mobile/community': { channels: [frogs] } });
  const { form, title, displayTitle } = makeChannelForm(page, channel);
  title.setValue('frogs');
  displayTitle.setValue('Frogs');
  await form.submit();
  expect(placeChannel).toHaveBeenCalledTimes(isEdited ? 0 : 1);
});
