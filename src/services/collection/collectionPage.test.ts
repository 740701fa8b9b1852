import { registerService } from '@/core/services';
import { answerAlways } from '@/core/testing';
import { ModelService } from '@/models';
import { CollectibleType } from '@/models/collectible';
import { loadCollectionPage } from './collectionPage';

beforeEach(() => {
  registerService(new ModelService());
});

test('a page asks for what comes after the loaded items, but counts all', async () => {
  const sent = answerAlways({
    collectibles: { Sticker: [{ id: 'Sticker:5', type: 'Sticker' }] },
    collectibleCount: { Sticker: 25 },
  });
  const view = { ownerId: 1, viewerId: null };

  const page = await loadCollectionPage('/mobile/x', CollectibleType.sticker, view, 24);

  expect(page).toMatchObject({ count: 25, items: [{ held: { textId: 'Sticker:5' } }] });
  expect(sent()).toMatchObject({ _fields: { collectibles: { pos: 24 } } });
  expect(sent()).not.toMatchObject({ _fields: { collectibleCount: { pos: 24 } } });
});
