import { apiRequest } from '@/core/api';
import { checkPayloadSuccess } from '@/core/payload';
import { User } from '@/models';

/** Puts a frame around the signed-in user's avatar, everywhere. */
export async function equipAvatarFrame(id: number): Promise<void> {
  const payload = await apiRequest('/web/dash/profile/save', { data: { avatar_frame: id } });
  checkPayloadSuccess(payload);
  User.registerNullable(payload.user);
}
