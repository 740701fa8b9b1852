/*
 * Builds the list of shortcuts for the own menu from the user, the loaded summary and a few
 * services. It works in two passes: a reactive one describes all entries along with whether they
 * apply, and a plain one drops those that don't and adds tracking to each press. The order in the
 * array is the order in which they are handed to the grid.
 */
import { openComments } from '@/content/comment/commentHooks';
import { trackEvent } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { currentUserIsStaff } from '@/models/currentUser';
import { openConfigOptionsPage } from '@/pages/developer';
import {
  openMyCommunitiesPage,
  openMyGamesPage,
  openProfileTrophiesPage,
  openUserProfile,
} from '@/pages/profiles';
import { openMyQuestsPage } from '@/pages/quests';
import { openSettingsPage } from '@/pages/settings';
import { openContentShopPage } from '@/pages/shop';
import { openBackpackPage, openCreatorDashboardPage, openVeskydexPage } from '@/pages/stickers';
import { AccountService } from '@/services/account/AccountService';
import { allConfigOptions } from '@/services/config/options';
import { QuestService } from '@/services/quests/QuestService';
import type { OwnUserSummary } from '@/services/shell/OwnUserSummary';
import type { Shortcut } from '@/ui/lists/ShortcutGrid';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';

/** The parts of the app that are the user's own; those that don't apply to them are left out. */
export function useOwnShortcuts(user: Ref<User>, summary: OwnUserSummary): Shortcut[] {
  // Everything that may change is read in here, so the list is built again when the summary
  // arrives or a badge changes. For a badge, 0 is a value and undefined means none, so the two
  // can't be swapped.
  const shortcuts = useReactive((): (Shortcut & { applies?: boolean })[] => {
    const siteTrophyCount = summary.siteTrophyCount.value;
    const gameTrophyCount = summary.gameTrophyCount.value;
    // With 2 site trophies and 3 game trophies the entry counts 5; with none of either it is left
    // out. The two stay apart as well, because the trophy page takes both.
    const trophies = siteTrophyCount + gameTrophyCount;
    // Decides only whether the entry is there; the number itself isn't shown.
    const games = summary.games.value.length;
    return [
      {
        key: 'profile',
        label: 'Profile',
        icon: 'user',
        onPress: () => void openUserProfile({ user, allowSelf: true }),
      },
      {
        key: 'quests',
        label: 'Quests',
        icon: 'quest-log',
        badge: QuestService.instance.hasNews ? 0 : undefined,
        onPress: () => void openMyQuestsPage(),
      },
      {
        key: 'contentShop',
        label: 'Shop',
        icon: 'marketplace-filled',
        onPress: () => void openContentShopPage('user-shortcut-grid'),
      },
      {
        key: 'backpack',
        label: 'Backpack',
        icon: 'backpack',
        badge: AccountService.instance.initialPackWatermark.value ? 0 : undefined,
        onPress: () => void openBackpackPage(),
      },
      {
        key: 'veskydex',
        label: 'Veskydex',
        icon: 'veskydex',
        onPress: () => void openVeskydexPage(),
      },
      {
        key: 'trophies',
        label: 'Trophies',
        icon: 'trophy',
        count: trophies,
        applies: trophies > 0,
        // Passes on the counts of this pass. A change builds the entry anew, so a press doesn't
        // carry old numbers.
        onPress: () => void openProfileTrophiesPage({ user, siteTrophyCount, gameTrophyCount }),
      },
      {
        key: 'shouts',
        label: 'Shouts',
        icon: 'megaphone',
        applies: user.value.shoutsEnabled,
        onPress: () => void openComments(user),
      },
      {
        key: 'communities',
        label: 'Communities',
        icon: 'communities',
        onPress: () => void openMyCommunitiesPage(),
      },
      {
        key: 'games',
        label: 'Games',
        icon: 'gamepad',
        applies: games > 0,
        onPress: () => void openMyGamesPage(),
      },
      {
        key: 'creatorHUD',
        label: 'Creator HUD',
        icon: 'dashboard',
        applies: user.value.isCreator,
        onPress: () => void openCreatorDashboardPage(),
      },
      { key: 'settings', label: 'Settings', icon: 'cog', onPress: () => void openSettingsPage() },
      {
        key: 'debug-config-options',
        label: 'Dev config',
        icon: 'wand',
        count: allConfigOptions.filter((option) => option.isOverridden).length,
        applies: currentUserIsStaff(),
        // Kept to staff by `applies` above, with the number of overridden options as its count.
        onPress: () => void openConfigOptionsPage(),
      },
    ];
  });
  // An entry without `applies` stays. The default also covers an explicit undefined, so a
  // condition has to come out as false to hide its entry.
  return shortcuts
    .filter(({ applies = true }) => applies)
    .map((shortcut) => ({
      ...shortcut,
      // Wrapped here once, so that a new entry is tracked without doing anything for it. The key
      // is what gets reported, so renaming one changes the tracked value too.
      onPress: () => {
        trackEvent('user_shortcut_tap', { to: shortcut.key });
        shortcut.onPress();
      },
    }));
}
