import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Community, ModelService } from '@/models';
import { ChannelManager } from './ChannelManager';

test('channels stay in their last saved order when they can be neither read nor saved', async () => {
  registerService(new ModelService());
  const manager = new ChannelManager(Community.register({ id: 5, path: 'rogue' }));
  const shown = () => [
    manager.isLoaded.peek(),
    manager.errors.issue.peek(),
    manager.page.channels.peek().map((channel) => channel.peek().id),
  ];
  const channels = [{ id: 1 }, { id: 2 }, { id: 3 }];
  answerPaths({ '/mobile/community/': { channels }, 'save-sort': { success: true } });
  await manager.load();
  await manager.move(0, 2);
  expect(shown()).toEqual([true, null, [2, 3, 1]]);

  answerPaths({});
  await Promise.all([manager.load(), manager.move(0, 1)]);
  expect(shown()).toEqual([true, null, [2, 3, 1]]);
});
