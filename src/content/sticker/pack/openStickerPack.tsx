import type { Ref } from '@/core/ref';
import type { UserStickerPack } from '@/models';
import { ModalRoute } from '@/routes/AppRoute';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { AppStickerPackOpenOverlay } from './AppStickerPackOpenOverlay';

/** Lets the user open a pack, and shows what comes out of it; resolves when that is over. */
export async function openStickerPack(pack: Ref<UserStickerPack>): Promise<void> {
  const route = new ModalRoute({ kind: 'overlay', duration: 250 }, () => (
    <AppThemeBuilder brightness="dark">
      <AppStickerPackOpenOverlay pack={pack} onClose={() => closeRoute(route)} />
    </AppThemeBuilder>
  ));
  await pushBuiltRoute(route);
}
