/*
 * Checks how an item's acquisitions, parsed from JSON, are summed up in the two flags.
 */
import { AcquisitionModel } from '@/models';
import { waysToGet } from './waysToGet';

const way = (fields: object) =>
  AcquisitionModel.fromJson({ id: 'way', method: 'pack-open', ...fields });
/**
 * Null means that the data doesn't tell the kind of pack, which counts as being on sale.
 */
const pack = (premium: boolean | null, charge: boolean | null) =>
  way({
    sticker_pack_id: 1,
    sticker_pack_is_premium: premium,
    sticker_pack_is_charge_reward: charge,
  });

// In the last case the first pack sets only the reward flag and the second only the shop flag.
test.each([
  ['nowhere', [], false, false],
  ['on sale', [way({ sale_id: 3 })], true, false],
  ['in a pack that nothing is told about', [pack(null, null)], true, false],
  ['in a reward pack alone', [pack(false, true)], false, true],
  ['in a premium reward pack', [pack(true, true)], true, true],
  ['in several packs', [pack(false, true), pack(false, false)], true, true],
])('an item that is %s', (_, ways, isInShop, isChargeReward) => {
  expect(waysToGet(ways)).toEqual({ isInShop, isChargeReward });
});
