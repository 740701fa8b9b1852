/*
 * Gives a user one of two buttons: a cog that leads to the settings when the user is the signed-in
 * one, and otherwise a button that opens a sheet of actions. The list for the sheet is built on
 * the press and joins sharing, the friendship entries, reporting, blocking and, for staff,
 * moderation.
 */
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { currentUserIsStaff, isCurrentUser } from '@/models/currentUser';
import { openReportPage } from '@/pages/posts';
import { openBlockUserPage, openSettingsPage } from '@/pages/settings';
import { siteBaseUrl } from '@/platform/addresses';
import { AppButton } from '@/ui/button/AppButton';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import {
  type ActionSheetItem,
  closingFirst,
  showActionItemsSheet,
} from '@/ui/dialogs/showActionItemsSheet';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { shareSitePage } from '@/ui/links/shareAddress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { buildFriendActions } from './friendActions';

/** The button for a user's menu; on one's own profile it opens the settings. */
export function UserMenuButton({ user }: { user: Ref<User> }) {
  const isOwn = useReactive(() => isCurrentUser(user.value));
  if (!isOwn) {
    return (
      <MoreOptionsButton
        onPress={() => void showActionItemsSheet(closingFirst(buildUserMenu(user)))}
      />
    );
  }
  return (
    <AppButton
      icon="cog"
      iconSize={20}
      accessibilityLabel="Settings"
      onPress={() => void openSettingsPage()}
    />
  );
}

function buildUserMenu(user: Ref<User>): ActionSheetItem[] {
  // This runs in the press handler, outside any reactive builder, so the entries reflect the user
  // at the moment of the tap.
  const { id, url, isBlocked } = user.value;
  // An entry that doesn't apply leaves `false` in its place, which keeps the order of the others
  // fixed.
  const items: (ActionSheetItem | false)[] = [
    { label: 'Share', icon: 'arrow-forward', onTap: () => void shareSitePage(url) },
    ...buildFriendActions(user),
    { label: 'Report User', icon: 'flag', onTap: () => void openReportPage({ user }) },
    !isBlocked && {
      label: 'Block User',
      icon: 'friend-remove-2',
      onTap: () => void openBlockUserPage({ user }),
    },
    currentUserIsStaff() && {
      label: 'Moderate',
      icon: 'cog',
      onTap: () => void openInAppBrowser(`${siteBaseUrl}/moderate/users/view/${id}`),
    },
  ];
  // Takes out those `false` places, as the sheet expects items only.
  return items.filter((item) => item !== false);
}
