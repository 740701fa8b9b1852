/*
 * Pairs the site's paths with what the app does for them. `LinkRouter` takes the first entry that
 * fits, and `handleLink` sends a link to the in-app browser when its entry doesn't allow the
 * present login state. What an opener returns is awaited there, so its errors are logged and
 * shown; calls marked `void` run on their own. Where two pages open, the broader one comes first
 * and ends up below.
 */
import { setUserProperty } from '@/core/analytics';
import { currentUserRef } from '@/models/currentUser';
import { openAuthorizationLoaderPage, openResetPasswordPage } from '@/pages/auth';
import { openCommunityPage } from '@/pages/communities';
import { openGamePage } from '@/pages/games';
import { openPostPage } from '@/pages/posts';
import { openInviteLoaderPage, openUserProfile } from '@/pages/profiles';
import { openMyQuestsPage, openQuestPage } from '@/pages/quests';
import { openRealmPage } from '@/pages/realms';
import {
  openEmailPreferencesPage,
  openProfileSettingsPage,
  openSettingsPage,
} from '@/pages/settings';
import { openContentShopPage } from '@/pages/shop';
import { openBackpackPage, openVeskydexCollectionPage, openVeskydexPage } from '@/pages/stickers';
import { redirectToAuth } from '@/routes/startRoutes';
import { runAfterAuth } from '@/services/account/afterAuth';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { followRedirect } from './followRedirect';
import type { LinkRoute } from './LinkRouter';
import { claimKey } from './linkHooks';
import { tellLoginApproval } from './loginApproval';

const isSignedIn = () => currentUserRef.peek() !== null;
/**
 * Entries that spread neither of these keep the defaults of `handleLink`: signed in only.
 */
const everyone = { allowLoggedIn: true, allowLoggedOut: true };
const guests = { allowLoggedIn: false, allowLoggedOut: true };

/** Every path of the site that the app knows. What is not `allowLoggedOut` needs somebody signed in. */
export const linkTable: readonly LinkRoute[] = [
  { patterns: ['', '/', '/dashboard'], ...everyone, open: (_, link) => openRootLink(link) },
  {
    patterns: ['/dashboard/email-preferences'],
    open: (_, { searchParams }) => {
      // Other intents, or none, lead straight to the page. For `unsubscribe` it opens only on a
      // tap on the message.
      if (searchParams.get('intent') !== 'unsubscribe') return void openEmailPreferencesPage();
      showGrowlSnackbar('success', {
        message: 'We have updated your email preferences.',
        onTap: () => void openEmailPreferencesPage(),
      });
    },
  },
  {
    patterns: ['/dashboard'],
    ...everyone,
    prefix: true,
    // The bare `/dashboard` never gets here, as the first entry takes it. Guests get nothing
    // rather than the browser, because the entry allows them.
    open: (_, { pathname }) => {
      if (!isSignedIn()) return;
      void openSettingsPage();
      // `/dashboard/profile` splits into an empty part, `dashboard` and `profile`; the first two
      // are dropped.
      if (pathname.split('/').slice(2).includes('profile')) void openProfileSettingsPage();
    },
  },
  { patterns: ['/discover'], ...everyone, prefix: true, open: () => {} },
  {
    patterns: ['/@{username}'],
    open: ({ username }) => void openUserProfile({ username }),
  },
  {
    patterns: ['/@{username}/shop'],
    open: ({ username }) => void openContentShopPage('profile-link', { username }),
  },
  {
    patterns: ['/c/{slug}', '/c/{slug}/{channel}'],
    // With the shorter pattern `channel` is undefined.
    open: ({ slug, channel }) => void openCommunityPage('linkRouter', { path: slug, channel }),
  },
  {
    patterns: ['/realm/{slug}'],
    ...everyone,
    // Guests are let in so that this can choose for them. The browser's promise is returned, so
    // `handleLink` waits for it.
    open: ({ slug }, { href }) =>
      isSignedIn() ? void openRealmPage({ path: slug }) : openInAppBrowser(href),
  },
  {
    patterns: ['/games/{slug}/{id:number}'],
    open: ({ id }) => void openGamePage({ id: Number(id) }),
  },
  {
    patterns: ['/p/{slug}'],
    // The hash follows the last hyphen: `my-great-post-abc12` gives `abc12`. Without a hyphen the
    // index is -1, and the whole slug is taken.
    open: ({ slug = '' }) =>
      void openPostPage('link', { postHash: slug.slice(slug.lastIndexOf('-') + 1) }),
  },
  {
    patterns: ['/quests', '/quests/{id}'],
    open: ({ id = '' }) => {
      void openMyQuestsPage();
      // `/quests/all` stops at the list, while `/quests/0` does open quest 0.
      if (/^\d+$/.test(id)) void openQuestPage({ id: Number(id) });
    },
  },
  {
    patterns: ['/reset-password/{userId:number}/{token}'],
    ...guests,
    open: ({ userId, token = '' }) => {
      const id = Number(userId);
      // Comes first, so that the reset page lies on top of the login page.
      void redirectToAuth();
      void openResetPasswordPage(id, token);
    },
  },
  {
    patterns: ['/authorize/{userId:number}/{code}/{type}'],
    ...guests,
    open: ({ userId, code = '', type = '' }) =>
      void openAuthorizationLoaderPage(Number(userId), code, type),
  },
  {
    patterns: ['/invite/{username}'],
    ...everyone,
    open: ({ username = '' }) => {
      // The outer ref holds null for guests, so `self` is undefined and the invitation opens.
      // One's own invitation does nothing.
      const self = currentUserRef.peek()?.peek();
      if (self?.username !== username) void openInviteLoaderPage(username);
    },
  },
  {
    patterns: ['/tick/email/click/'],
    ...everyone,
    prefix: true,
    open: (_, link) => followRedirect(link),
  },
  {
    patterns: ['/ac-email-play'],
    ...everyone,
    open: () => setUserProperty('acquisition_cohort', 'email'),
  },
  {
    patterns: ['/x/deep/', '/qr'],
    ...everyone,
    open: (_, { searchParams }) => {
      const cohort = searchParams.get('ac');
      // Without `ac` the property stays as it was.
      if (cohort) setUserProperty('acquisition_cohort', cohort);
    },
  },
  {
    patterns: ['/x/claim/{code}'],
    ...everyone,
    open: ({ code }) => {
      // For a guest the key waits until after the login, and `call` tells the hook whether it had
      // to.
      if (code) runAfterAuth((_user, call) => claimKey(code, call));
    },
  },
  {
    patterns: ['/x/intent/', '/x/permalink/'],
    prefix: true,
    open: (_, link) => followRedirect(link),
  },
];

/** The site's front page says in its fragment and its query what it was opened for. */
function openRootLink({ hash, search, searchParams }: URL): Promise<void> | undefined {
  // Lower case makes `#Quest-12` work like `#quest-12`. The query below is looked at for guests
  // too.
  if (isSignedIn()) openFragment(hash.slice(1).toLowerCase());
  return search ? tellLoginApproval(searchParams) : undefined;
}

function openFragment(fragment: string): void {
  // `quest-12` gives 12. No number gives 0, which the checks below treat like `quest-0`: only the
  // list opens.
  const id = Number(/-(\d+)$/.exec(fragment)?.[1] ?? 0);
  if (fragment === 'shop') void openContentShopPage('shell-route');
  else if (fragment === 'backpack') void openBackpackPage();
  else if (fragment.startsWith('quest')) {
    void openMyQuestsPage();
    if (id > 0) void openQuestPage({ id });
  } else if (fragment.startsWith('veskydex')) {
    void openVeskydexPage();
    if (id > 0) void openVeskydexCollectionPage({ userId: id });
  }
}
