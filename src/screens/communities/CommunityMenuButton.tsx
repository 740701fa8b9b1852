import { apiPath } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { currentUserIsStaff } from '@/models/currentUser';
import { hasPermissions } from '@/models/permissions';
import { openReportPage } from '@/pages/posts';
import { siteBaseUrl } from '@/platform/addresses';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import {
  type ActionSheetItem,
  closingFirst,
  showActionItemsSheet,
} from '@/ui/dialogs/showActionItemsSheet';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { shareAddress } from '@/ui/links/shareAddress';

export const CommunityMenuButton = ({ community }: { community: Ref<Community> }) => (
  <MoreOptionsButton
    onPress={() => void showActionItemsSheet(closingFirst(actionsOn(community)))}
  />
);

function actionsOn(community: Ref<Community>): ActionSheetItem[] {
  const { id, path } = community.peek();
  const items: (ActionSheetItem | false)[] = [
    {
      label: 'Share',
      icon: 'share-airplane',
      onTap: () =>
        void shareAddress(siteBaseUrl + apiPath`/c/${path}`).catch((error) =>
          showErrorGrowl(error),
        ),
    },
    !hasPermissions(community.peek()) && {
      label: 'Report Community',
      icon: 'flag',
      onTap: () => void openReportPage({ community }),
    },
    currentUserIsStaff() && {
      label: 'Moderate',
      icon: 'cog',
      onTap: () => void openInAppBrowser(siteBaseUrl + apiPath`/moderate/communities/view/${id}`),
    },
  ];
  return items.filter((item) => item !== false);
}
