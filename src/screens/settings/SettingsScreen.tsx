/*
 * Lists the settings pages as titled groups of rows. The groups are plain data: each entry carries
 * its label, icon and the function that its row calls, and SectionRows turns a group into a header
 * and rows. Staff get one more group at the end, decided reactively while the page is open. Below
 * the rows stands the app version, if there is a build number.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { showInviteFriendSheet } from '@/content/user/showInviteFriendSheet';
import { showLogoutConfirmation } from '@/content/user/showLogoutConfirmation';
import { currentUserIsStaff, currentUserRef } from '@/models/currentUser';
import { openOnboardingPage } from '@/pages/auth';
import { openConfigOptionsPage, openStyleGuidePage } from '@/pages/developer';
import {
  openBlockedUsersSettings,
  openEmailPreferencesPage,
  openLicensesPage,
  openNotificationPreferencesPage,
  openPasswordPage,
  openPrivacySettingsPage,
  openProfileSettingsPage,
  openRemoveAccountPage,
  openSystemPreferencesPage,
  openThemeSettingsPage,
} from '@/pages/settings';
import { siteBaseUrl } from '@/platform/addresses';
import { appVersion } from '@/platform/appInfo';
import { buildNumber } from '@/platform/buildNumber';
import { allConfigOptions } from '@/services/config/options';
import type { IconName } from '@/ui/icons/AppIcon';
import { PageFrame } from '@/ui/layout/PageFrame';
import { openGuidelinesPage } from '@/ui/links/openGuidelinesPage';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { shareSitePage } from '@/ui/links/shareAddress';
import { ListRow } from '@/ui/lists/ListRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import type { PaletteColor } from '@/ui/theme/palette';
import { space } from '@/ui/theme/spacing';

/**
 * Apart from open, the fields are spread onto ListRow as they are, so their names must match its
 * props.
 */
interface Entry {
  label: string;
  icon: IconName;
  color?: PaletteColor;
  /**
   * May return a promise or nothing, since the row discards the result. An entry that can fail has
   * to deal with its errors itself.
   */
  open: () => unknown;
}

/**
 * Without a title the group has no header, and the label of its first entry serves as its React
 * key. That key must differ from the titles and from the first labels of other untitled groups.
 */
interface Section {
  title?: string;
  entries: readonly Entry[];
}

/**
 * Looks up the user when pressed, because this module is evaluated once and the signed-in user can
 * change afterwards. With nobody signed in, a press does nothing.
 */
const shareProfile = () => {
  const user = currentUserRef.peek();
  if (user) void shareSitePage(user.peek().url);
};

/**
 * Returns the handler instead of opening the page: sitePage('/terms') in the table below builds a
 * function, and the browser opens when the row is pressed.
 */
const sitePage = (path: string) => () => openInAppBrowser(siteBaseUrl + path);

/**
 * Rows and groups appear in the order given here. Labels must be unique within a group because
 * they are the rows' keys. Logout and account deletion each form a group of their own, which sets
 * them apart by a divider.
 */
const sections: readonly Section[] = [
  {
    title: 'Account',
    entries: [
      { label: 'Invite Friends', icon: 'friend-add-1', open: showInviteFriendSheet },
      { label: 'Share Profile', icon: 'share-airplane', open: shareProfile },
      { label: 'Profile', icon: 'user', open: openProfileSettingsPage },
      { label: 'Theme', icon: 'paintbrush', open: openThemeSettingsPage },
      { label: 'System Preferences', icon: 'cog', open: openSystemPreferencesPage },
    ],
  },
  {
    title: 'Privacy and Security',
    entries: [
      { label: 'Blocked Users', icon: 'friend-remove-2', open: openBlockedUsersSettings },
      { label: 'Password', icon: 'key-diagonal', open: openPasswordPage },
      { label: 'Privacy', icon: 'lock', open: openPrivacySettingsPage },
    ],
  },
  {
    title: 'Notifications',
    entries: [
      {
        label: 'Push Notifications',
        icon: 'bell-unfilled',
        open: openNotificationPreferencesPage,
      },
      { label: 'Email', icon: 'email', open: openEmailPreferencesPage },
    ],
  },
  {
    title: 'About',
    entries: [
      { label: 'Community Guidelines', icon: 'heart', open: openGuidelinesPage },
      { label: 'Terms of Use', icon: 'details', open: sitePage('/terms') },
      { label: 'Privacy Policy', icon: 'info-circle', open: sitePage('/privacy') },
      { label: 'Open Source Licenses', icon: 'brackets', open: openLicensesPage },
    ],
  },
  {
    entries: [{ label: 'Logout', icon: 'logout', color: 'link', open: showLogoutConfirmation }],
  },
  { entries: [{ label: 'Delete account', icon: 'trash-can', open: openRemoveAccountPage }] },
];

/**
 * Kept apart from the other groups so that it can be added for staff alone. The number of options
 * in the label is worked out once, when the module is evaluated.
 */
const staffSection: Section = {
  title: 'Mod',
  entries: [
    {
      label: 'Auth Onboarding',
      icon: 'sparkles',
      // Wrapped because this page needs an argument; the neighbouring entries pass their functions
      // directly and are called with none.
      open: () => openOnboardingPage({ afterSignUp: false }),
    },
    {
      label: `Config Options (${allConfigOptions.length})`,
      icon: 'wand',
      open: openConfigOptionsPage,
    },
    { label: 'Styleguide', icon: 'light-bulb', open: openStyleGuidePage },
  ],
};

/** All that people can choose about their account and the app. */
export function SettingsScreen() {
  // The inset is added to the scroll padding, so the last line can be scrolled clear of the system
  // area at the bottom edge.
  const { bottom } = useSafeAreaInsets();
  const isStaff = useReactive(currentUserIsStaff);
  // Builds a new array for staff. Pushing onto sections would change the shared constant and add
  // the group again with each render.
  const shown = isStaff ? [...sections, staffSection] : sections;
  return (
    <PageFrame title="Settings">
      <ScrollView contentContainerStyle={{ paddingBottom: space.xl + bottom }}>
        {shown.map((section, index) => (
          <SectionRows
            key={section.title ?? section.entries[0]?.label}
            section={section}
            isFirst={index === 0}
          />
        ))}
        {buildNumber && (
          <AppText size={11} color="fgMuted" align="center" style={styles.version}>
            {`${appVersion} (${buildNumber})`}
          </AppText>
        )}
      </ScrollView>
    </PageFrame>
  );
}

/**
 * Draws the dividing line above each group but the first, which would otherwise have a line right
 * under the page's title. The line's color comes from the palette, so it is set here and not in
 * the static styles.
 */
function SectionRows({ section, isFirst }: { section: Section; isFirst: boolean }) {
  const { faint } = usePalette();
  const { title, entries } = section;
  return (
    <View style={!isFirst && [styles.divided, { borderColor: faint }]}>
      {title && <SectionHeader title={title} keepTitle style={styles.title} />}
      {entries.map(({ open, ...row }) => (
        <ListRow key={row.label} {...row} onPress={() => void open()} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  divided: { borderTopWidth: 1, marginTop: space.sm, paddingTop: space.sm },
  title: { paddingHorizontal: space.lg, paddingTop: space.md, paddingBottom: space.xs },
  version: { marginTop: space.lg },
});
