import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { answerAlways } from '@/core/testing';
import { ModelService } from '@/models';
import { KeyClaim, KeyClaimStatus } from './KeyClaim';

const media = { id: 7, mediaserver_url: 'https://m.quorvel.test/dusk.png' };
const dusk = { id: 3, name: 'Dusk', media_item: media };

beforeEach(() => {
  registerService(new ModelService());
});

describe('a key', () => {
  const { unclaimed, claimed, invalidKey, failed } = KeyClaimStatus;

  test.each<[string, JsonMap | null, KeyClaimStatus | null, itemId: number | null]>([
    [
      'a background',
      { keyClaimStatus: 'unclaimed', keyItemType: 'Background', keyItem: dusk },
      unclaimed,
      3,
    ],
    [
      "a user's sticker pack",
      {
        keyClaimStatus: 'unclaimed',
        keyItemType: 'User_StickerPack',
        keyItem: { id: 9, sticker_pack: { id: 4 } },
      },
      unclaimed,
      4,
    ],
    [
      'something new',
      { keyClaimStatus: 'unclaimed', keyItemType: 'Hat', keyItem: { id: 1 } },
      unclaimed,
      null,
    ],
    ['nothing', { keyClaimStatus: 'unclaimed', keyItemType: 'Hat' }, invalidKey, null],
    [
      'what was claimed',
      { keyClaimStatus: 'claimed', keyItemType: 'Background', keyItem: dusk },
      claimed,
      null,
    ],
    ['an unknown state', { keyClaimStatus: 'expired' }, failed, null],
    ['no state', {}, failed, null],
    ['no answer', null, null, null],
  ])('gives %s', async (_name, payload, status, itemId) => {
    answerAlways(payload);
    const claim = new KeyClaim('OWL-1');
    await claim.load();

    expect(claim.status.value).toBe(status);
    expect(claim.item.value?.value?.id ?? null).toBe(itemId);
    expect(claim.isLoading.value).toBe(false);
  });
});
