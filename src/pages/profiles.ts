/*
 * Defines the routes for profiles and the lists that belong to them, and chooses between a user's
 * public pages and the signed-in user's own. That choice rests on one comparison with the current
 * user, made at the moment of opening. Targets may hold a loaded user, an id or a username, and
 * addresses reduce them to text. Pages that continue from a profile get its summary directly, and
 * some of them can start again from an id.
 */
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { type AddressArgs, defineRoute, idInAddress } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import type { FeedController } from '@/services/feeds/FeedController';
import type { FriendRequestKind } from '@/services/notifications/NotificationStore';
import type { ProfileSummary } from '@/services/profiles/ProfileSummary';
import type { ProfileFollowsScreenTab } from '@/services/profiles/userLists';
import { addressOfFeed } from './posts';

/** A user, by whatever is known of them. */
export interface UserTarget {
  id?: number;
  username?: string;
  user?: Ref<User>;
}

/** For pages about one user: what their address says, and how it is read. */
const userAddress = {
  paths: ['/@{username}'],
  toAddress: ({ id, username, user }: UserTarget): AddressArgs => {
    const name = username ?? user?.peek().username;
    return name ? { username: name } : { id: (id ?? user?.peek().id)?.toString() };
  },
  // One of the two has to be usable, otherwise null refuses the address. The id may stay undefined
  // beside a username.
  fromAddress: ({ id, username }: AddressArgs): UserTarget | null =>
    username || idInAddress(id) ? { id: idInAddress(id), username } : null,
};

/**
 * While nobody is signed in, no target counts as oneself. Otherwise a match by id or by username
 * is enough: if the current user has id 7, { id: 7 } matches without a username. Two missing
 * usernames are not a match, which would otherwise make strangers look like oneself.
 */
function isSelf({ id, username, user }: UserTarget): boolean {
  const self = currentUserRef.peek()?.peek();
  if (!self) return false;
  return (user?.peek().id ?? id) === self.id || (!!username && username === self.username);
}

export const ownProfileRoute = defineRoute('me', { toAddress: () => ({}) });
export const profileRoute = defineRoute<UserTarget>('profile', userAddress);

/** The signed-in user's own profile opens only where that is asked for. */
export async function openUserProfile(target: UserTarget & { allowSelf?: boolean }): Promise<void> {
  // Taken out of the rest, so that the flag does not end up among the arguments of the route.
  const { allowSelf = false, ...user } = target;
  // For oneself without allowSelf neither branch runs: no page opens and the promise resolves at
  // once. In the other cases it waits until the page is closed.
  if (!isSelf(user)) await pushRoute(profileRoute, user);
  else if (allowSelf) await pushRoute(ownProfileRoute);
}

interface OwnedPage {
  user: Ref<User>;
}

interface ProfilePostsArgs extends OwnedPage {
  title: string;
  feed: FeedController;
}
/**
 * Its address is that of the post in view, so the user, title and feed are not restored from it.
 */
export const profilePostsRoute = defineRoute<ProfilePostsArgs>('profile/posts', {
  ...addressOfFeed,
  allowSnapshot: false,
});
export const openProfilePostsPage = (args: ProfilePostsArgs) => pushRoute(profilePostsRoute, args);

/** For pages that go on with what the profile below them has learned. */
interface OfProfile {
  profile: ProfileSummary;
}
/** After a reload an id has to do. */
export type ProfileAboutArgs = Partial<OfProfile> & { id?: number };
export const profileAboutRoute = defineRoute<ProfileAboutArgs>('profile/about', {
  // The summary is there on a first opening, the id after a reload. Both lead to the same address,
  // so reloading again changes nothing.
  toAddress: ({ profile, id }) => ({ id: (id ?? profile?.user.peek().id)?.toString() }),
  fromAddress: ({ id }: AddressArgs) => (idInAddress(id) ? { id: idInAddress(id) } : null),
});
export const openProfileAboutPage = (profile: ProfileSummary) =>
  pushRoute(profileAboutRoute, { profile });

export interface FollowsArgs {
  user?: Ref<User>;
  id?: number;
  tab: ProfileFollowsScreenTab;
}
export const profileFollowsRoute = defineRoute<FollowsArgs>('profile/follows', {
  toAddress: ({ user, id, tab }) => ({ id: (id ?? user?.peek().id)?.toString(), tab }),
  // The tab is free text in an address. Only 'following' is taken over; any other value, or none,
  // becomes 'followers', so the page never gets a tab it does not know.
  fromAddress: ({ id, tab }: AddressArgs) =>
    idInAddress(id) ? { id: idInAddress(id), tab: tab === 'following' ? tab : 'followers' } : null,
});
export const openProfileFollowsPage = (args: FollowsArgs) => pushRoute(profileFollowsRoute, args);

export const profileGamesRoute = defineRoute<OwnedPage>('profile/games');
export const myGamesRoute = defineRoute<OwnedPage>('my-games');
/**
 * While nobody is signed in there is no user to pass on, so nothing opens and the promise still
 * resolves.
 */
export const openMyGamesPage = async () => {
  const user = currentUserRef.peek();
  if (user) await pushRoute(myGamesRoute, { user });
};
/**
 * A loaded user is wrapped as a target for the comparison, and one's own games go to the separate
 * page for them.
 */
export const openProfileGamesPage = (user: Ref<User>) =>
  isSelf({ user }) ? openMyGamesPage() : pushRoute(profileGamesRoute, { user });

export const profileCommunitiesRoute = defineRoute<OfProfile>('profile/communities');
export const myCommunitiesRoute = defineRoute('my-communities', { toAddress: () => ({}) });
export const openMyCommunitiesPage = () => pushRoute(myCommunitiesRoute);
/**
 * The summary holds a user and can be compared as it is. One's own page gets no arguments, which
 * is why its route can have an address and the one for others passes the summary.
 */
export const openProfileCommunitiesPage = (profile: ProfileSummary) =>
  isSelf(profile) ? openMyCommunitiesPage() : pushRoute(profileCommunitiesRoute, { profile });

interface TrophiesArgs extends OwnedPage {
  siteTrophyCount: number;
  gameTrophyCount: number;
}
export const profileTrophiesRoute = defineRoute<TrophiesArgs>('profile/trophies');
export const myTrophiesRoute = defineRoute<TrophiesArgs>('my-trophies');
/**
 * Both routes take the same arguments, so only the route is chosen here and the counts go along
 * either way.
 */
export const openProfileTrophiesPage = (args: TrophiesArgs) =>
  pushRoute(isSelf(args) ? myTrophiesRoute : profileTrophiesRoute, args);

interface FriendRequestsArgs {
  tab?: FriendRequestKind;
}
export const friendRequestsRoute = defineRoute<FriendRequestsArgs>('friend-requests', {
  toAddress: ({ tab }) => ({ tab }),
  // A missing or unknown tab becomes 'requests', so an address without one still opens the page.
  fromAddress: ({ tab }) => ({ tab: tab === 'pendings' ? tab : 'requests' }),
});
export const openFriendRequestsPage = (tab?: FriendRequestKind) =>
  pushRoute(friendRequestsRoute, { tab });

/** Opened by an invitation's link. */
export const inviteLoaderRoute = defineRoute<{ username: string }>('invite-loader', {
  opensSignedOut: true,
  // The only argument is text already and goes into the address unchanged.
  toAddress: ({ username }) => ({ username }),
});
export const openInviteLoaderPage = (username: string) =>
  pushRoute(inviteLoaderRoute, { username });
