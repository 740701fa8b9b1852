import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { currentUserIsStaff } from '@/models/currentUser';
import { openReportPage } from '@/pages/posts';
import { siteBaseUrl } from '@/platform/addresses';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import {
  type ActionSheetItem,
  closingFirst,
  showActionItemsSheet,
} from '@/ui/dialogs/showActionItemsSheet';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { shareSitePage } from '@/ui/links/shareAddress';

export const GameMenuButton = ({ game }: { game: Ref<Game> }) => (
  <MoreOptionsButton onPress={() => void showActionItemsSheet(closingFirst(buildGameMenu(game)))} />
);

function buildGameMenu(game: Ref<Game>): ActionSheetItem[] {
  const { id, slug } = game.peek();
  const items: ActionSheetItem[] = [
    {
      label: 'Share',
      icon: 'arrow-forward',
      onTap: () => void shareSitePage(`/games/${slug}/${id}`),
    },
    { label: 'Report Game', icon: 'flag', onTap: () => void openReportPage({ game }) },
  ];
  if (currentUserIsStaff()) {
    items.push({
      label: 'Moderate',
      icon: 'cog',
      onTap: () => void openInAppBrowser(`${siteBaseUrl}/moderate/games/view/${id}`),
    });
  }
  return items;
}
