/*
 * Makes a fixed set of sample users when the module loads, so its importers share the same
 * records. One gets its header picture afterwards, by assignment to the finished record.
 */
import { framedUser, sampleItem, samplePicture, sampleUser } from './samples';

const picture = { img_avatar: samplePicture(200, 300, 300) };

/** People of every kind, the longest names among them. */
export const people = {
  plain: sampleUser('Ada Okafor', picture),
  verified: sampleUser('Kit Marlowe', { ...picture, is_verified: true }),
  partner: sampleUser('Studio Nine', { ...picture, is_creator: true, is_partner: true }),
  faceless: sampleUser('Somebody With A Very Long Name Who Never Picked A Picture'),
  broken: sampleUser('Lost Picture', { img_avatar: '/nowhere.png' }),
  framed: framedUser('Ring Bearer', 320),
};

people.partner.value.headerMediaItem = sampleItem(280);
