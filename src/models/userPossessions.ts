import type { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import type { StickerPackModel } from './stickerPack';
import { flag, int, one, time, timeOrNull } from './store/fields';
import { record } from './store/record';

export class UserAvatarFrame extends record(
  { kind: 'UserAvatarFrame', typeName: 'User_AvatarFrame' },
  {
    avatarFrame: one('AvatarFrameModel'),
    /** The one that is worn. */
    isActive: flag,
    /** None for one that is kept for good. */
    expiresOn: timeOrNull,
  },
) {
  /** Counts as expired one second early: it couldn't be put on in time any more. */
  get hasExpired(): boolean {
    return this.expires && Number(this.expiresOn) - serverNow().getTime() < 1000;
  }

  /** The site writes the zero time for one that is kept for good, too. */
  get expires(): boolean {
    return Boolean(this.expiresOn?.getTime());
  }
}

export class UserStickerPack extends record(
  { kind: 'UserStickerPack', typeName: 'User_StickerPack' },
  {
    userId: int,
    addedOn: time,
    expiresOn: timeOrNull,
    stickerPack: one('StickerPackModel'),
  },
) {}

export const isSameStickerPack =
  (pack: StickerPackModel) =>
  (owned: Ref<UserStickerPack>): boolean =>
    owned.value.stickerPack.value.id === pack.id;
