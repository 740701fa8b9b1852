import { Ref } from '@/core/ref';
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Community, CommunityChannel, ModelService } from '@/models';
import type { OpenCommunity } from '@/services/communities/OpenCommunity';
import { makeChannelForm } from './channelForm';

const pageOf = (placeChannel = jest.fn()) =>
  ({
    community: Community.register({ id: 3 }),
    channels: new Ref([]),
    archivedChannels: new Ref([]),
    placeChannel,
  }) as unknown as OpenCommunity;

test.each([
  [{ permission_posting: 'mods' }, 'mods'],
  [{ permissionPosting: 'mods' }, 'mods'],
  [{}, undefined],
])('of a channel loaded with %j a save says who may post: %s', async (loaded, sent) => {
  registerService(new ModelService());
  const channel = CommunityChannel.register({ id: 5, title: 'frogs' });
  answerPaths({ 'channels/save': loaded });
  const { form } = makeChannelForm(pageOf(), channel);
  await form.load();
  expect(form.values.permission_posting).toBe(sent);
  expect(form.hasErrors).toBe(false);
  expect(makeChannelForm(pageOf(), null).form.values.permission_posting).toBe('all');
});

test.each([
  ['a new channel that is there all the same was made', false],
  ['a refused change is no success, though its channel is there', true],
])('%s', async (_name, isEdited) => {
  registerService(new ModelService());
  const frogs = { id: 5, title: 'frogs', display_title: 'Frogs' };
  const channel = isEdited ? CommunityChannel.register(frogs) : null;
  const placeChannel = jest.fn();
  const page = pageOf(placeChannel);
  answerPaths({ 'channels/save': { success: false }, 'mobile/community': { channels: [frogs] } });
  const { form, title, displayTitle } = makeChannelForm(page, channel);
  title.setValue('frogs');
  displayTitle.setValue('Frogs');
  await form.submit();
  expect(placeChannel).toHaveBeenCalledTimes(isEdited ? 0 : 1);
});
