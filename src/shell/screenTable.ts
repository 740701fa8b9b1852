/*
 * Maps the name of a route to a function that fetches its screen, so that a page's code is asked
 * for when the page is wanted and not before. Two helpers make pairs of name and loader, one of
 * them for staff pages, whose screen is wrapped on the way. One map is built from these pairs, and
 * findScreenLoader reads it. Beside it, knownScreens holds components that need no fetching and
 * begins with the landing page and the fullscreen page. Those two have no loader in the table, so
 * whoever looks for a screen has to ask both maps.
 */
import type { ComponentType } from 'react';
import {
  authorizationLoaderRoute,
  forgotPasswordRoute,
  joinRoute,
  loginRoute,
  onboardingRoute,
  resetPasswordRoute,
} from '@/pages/auth';
import '@/pages/allPages';
import { contentEditorRoute } from '@/content/editor/openContentEditorPage';
import { chatGroupEditorRoute, chatRoomRoute, roomNotificationsRoute } from '@/pages/chat';
import {
  collaboratorRequestsRoute,
  communityAboutRoute,
  communityAuditRoute,
  communityBlockRoute,
  communityBlocksRoute,
  communityChannelPostsRoute,
  communityChannelRoute,
  communityChannelsRoute,
  communityCreationRoute,
  communityDescriptionRoute,
  communityDetailsRoute,
  communityEditorRoute,
  communityEjectRoute,
  communityHeaderRoute,
  communityMembersRoute,
  communityModeratorRoute,
  communityModeratorsRoute,
  communityMoveRoute,
  communityPresetChannelRoute,
  communityRoute,
} from '@/pages/communities';
import {
  configOptionsRoute,
  imageTesterRoute,
  styleGuideArticleRoute,
  styleGuideButtonsRoute,
  styleGuideCommentsRoute,
  styleGuideFoldingRoute,
  styleGuideIconsRoute,
  styleGuideListRoute,
  styleGuidePagesRoute,
  styleGuideRoute,
} from '@/pages/developer';
import { gameFollowersRoute, gamePostsRoute, gameRoute, trophyRoute } from '@/pages/games';
import { cropperRoute, type FullscreenArgs, fullscreenRoute, gifSearchRoute } from '@/pages/media';
import { notificationLoaderRoute } from '@/pages/notifications';
import {
  commentComposerRoute,
  pollEditorRoute,
  postEditorRoute,
  postFeedRoute,
  postMoreOptionsRoute,
  postSchedulingRoute,
  reportRoute,
} from '@/pages/posts';
import {
  friendRequestsRoute,
  inviteLoaderRoute,
  myCommunitiesRoute,
  myGamesRoute,
  myTrophiesRoute,
  ownProfileRoute,
  profileAboutRoute,
  profileCommunitiesRoute,
  profileFollowsRoute,
  profileGamesRoute,
  profilePostsRoute,
  profileRoute,
  profileTrophiesRoute,
} from '@/pages/profiles';
import { myQuestsRoute, questRoute } from '@/pages/quests';
import { realmPostsRoute, realmRoute, realmSelectorRoute } from '@/pages/realms';
import { searchPostsRoute, searchRoute } from '@/pages/search';
import {
  avatarFrameRoute,
  bioEditorRoute,
  blockedUsersRoute,
  blockUserRoute,
  emailPreferencesRoute,
  licensesRoute,
  notificationPreferencesRoute,
  passwordRoute,
  privacySettingsRoute,
  profileHeaderRoute,
  profileSettingsRoute,
  removeAccountRoute,
  settingsRoute,
  systemPreferencesRoute,
  themeSettingsRoute,
} from '@/pages/settings';
import { contentShopRoute, giftRecipientRoute, shopPurchaseRoute } from '@/pages/shop';
import {
  backpackRoute,
  creatorDashboardRoute,
  creatorSupportersRoute,
  veskydexCollectionRoute,
  veskydexItemRoute,
  veskydexRoute,
} from '@/pages/stickers';
import type { RouteDefinition } from '@/routes/defineRoute';
import { authRoute, outdatedRoute, rootRoute, timeoutRoute } from '@/routes/startRoutes';
import { AuthLandingScreen } from '@/screens/auth/AuthLandingScreen';

/**
 * The props are typed as never, so that screens with quite different props fit into one map. The
 * price is that the type no longer says what a screen needs: whoever renders the result has to
 * cast it and pass the arguments that belong to the route. If the import fails the promise
 * rejects, and nothing here catches that or tries again. Calling a loader again once its import
 * has succeeded is cheap, as import() then gives the module that is already there.
 */
export type ScreenLoader = () => Promise<ComponentType<never>>;

/** Brings a route together with its screen, whose props are the route's arguments. */
const screen = <Args>(
  route: RouteDefinition<Args, unknown>,
  load: () => Promise<ComponentType<[Args] extends [undefined] ? object : NonNullable<Args>>>,
): [name: string, load: ScreenLoader] => [route.name, load as ScreenLoader];

/** The same for pages that only staff may see. */
const staffScreen: typeof screen = (route, load) => {
  // Goes through screen() so that a staff page is held to the same rule as the others: its
  // component has to accept the arguments of its route, or the entry doesn't compile. Nothing is
  // fetched at this point, since screen() only pairs the name with the function. The pair is taken
  // apart because the loader is about to be replaced, while the name has to stay the one that the
  // route is looked up by.
  const [name, loadPage] = screen(route, load);
  // Both imports sit inside this function, so building the table asks for neither of them. They
  // start when somebody calls the loader, which is when a staff page is to be shown. An import of
  // forStaff at the top would bring its module along with the table for everybody.
  const loadGuarded = async () => {
    // Wrapper and page are fetched side by side, so the wait is that of the slower one: with 200
    // ms for one and 300 ms for the other it is about 300 ms, not 500. If either fails,
    // Promise.all rejects and the loader gives no component at all, so the page can't come through
    // unwrapped. The first result is a module, from which forStaff is picked by name, while
    // loadPage() already resolves to the component.
    const [{ forStaff }, page] = await Promise.all([import('@/screens/dev/forStaff'), loadPage()]);
    // The caller gets what forStaff makes of the page, not the page itself. forStaff runs again
    // with each call of the loader. React mounts a screen afresh when its component is a different
    // one, so a caller does well to keep the first result instead of loading again for the next
    // render.
    return forStaff(page);
  };
  // Has the same shape as a pair from screen(), so staff pages stand in the table like the others,
  // and a lookup by name treats them alike. The Map takes the name as its key: a second pair with
  // the same name would silently replace the first.
  return [name, loadGuarded];
};

/**
 * Shared by ownProfileRoute and profileRoute, whose two screens are exports of one module. It
 * resolves to that module and not to a component, so it can't be handed to screen() as it is: each
 * entry adds a then() that picks its own export. Once one of the two pages has been loaded, the
 * other needs no further fetch of this module.
 */
const profile = () => import('@/screens/profile/ProfileScreen');
/**
 * Resolves to the component itself, so it can be the loader of myGamesRoute and profileGamesRoute
 * without a then() of their own. Both routes show the same screen, whose props therefore have to
 * fit the arguments of both. The types of screen() check this at each of the two entries.
 */
const games = () =>
  import('@/screens/profile/ProfileGamesScreen').then((m) => m.ProfileGamesScreen);
/**
 * Works as games does, for myTrophiesRoute and profileTrophiesRoute. The entries share this one
 * function but keep their own names, so a lookup by either name gives the same loader. If one of
 * the routes ever needs a different screen, its entry has to get a loader of its own, as a change
 * here reaches both.
 */
const trophies = () =>
  import('@/screens/profile/ProfileTrophiesScreen').then((m) => m.ProfileTrophiesScreen);
/**
 * Five entries take their screen from this module: the posts of a profile, a game, a realm and a
 * community channel, and the post search. Whichever is opened first brings the code of all five,
 * and the others then find the module loaded. Like profile, it resolves to the module, so each
 * entry picks its export by name, and an export renamed there has to be renamed in its entry too.
 */
const handedOverFeeds = () => import('@/screens/feed/HandedOverFeeds');
/**
 * Serves profileHeaderRoute, communityHeaderRoute and communityPresetChannelRoute, each of which
 * picks its own export. The cropper is not among them: cropperRoute has an entry with an import of
 * its own, so its loader runs separately when one of these pages opens it.
 */
const imagePages = () => import('@/screens/media/ImagePages');

/** In the order of the route names. Each screen's code is a file of its own, fetched when needed. */
const screens = new Map<string, ScreenLoader>([
  screen(rootRoute, () => import('./main/AppShell').then((m) => m.AppShell)),
  screen(authorizationLoaderRoute, () =>
    import('@/screens/auth/AuthorizationLoaderScreen').then((m) => m.AuthorizationLoaderScreen),
  ),
  screen(forgotPasswordRoute, () =>
    import('@/screens/auth/ForgotPasswordScreen').then((m) => m.ForgotPasswordScreen),
  ),
  screen(joinRoute, () => import('@/screens/auth/JoinScreen').then((m) => m.JoinScreen)),
  screen(loginRoute, () => import('@/screens/auth/LoginScreen').then((m) => m.LoginScreen)),
  screen(onboardingRoute, () =>
    import('@/screens/auth/OnboardingScreen').then((m) => m.OnboardingScreen),
  ),
  screen(resetPasswordRoute, () =>
    import('@/screens/auth/ResetPasswordScreen').then((m) => m.ResetPasswordScreen),
  ),
  screen(chatRoomRoute, () =>
    import('@/screens/chat/room/ChatRoomRouteHost').then((m) => m.ChatRoomRouteHost),
  ),
  screen(chatGroupEditorRoute, () =>
    import('@/screens/chat/ChatGroupEditorScreen').then((m) => m.ChatGroupEditorScreen),
  ),
  screen(roomNotificationsRoute, () =>
    import('@/screens/chat/RoomNotificationSettingsScreen').then(
      (m) => m.RoomNotificationSettingsScreen,
    ),
  ),
  screen(notificationLoaderRoute, () =>
    import('@/screens/notifications/NotificationLoaderScreen').then(
      (m) => m.NotificationLoaderScreen,
    ),
  ),
  screen(contentEditorRoute, () =>
    import('@/screens/content-editor/ContentEditorScreen').then((m) => m.ContentEditorScreen),
  ),
  screen(postEditorRoute, () =>
    import('@/screens/post-editor/PostEditorScreen').then((m) => m.PostEditorScreen),
  ),
  screen(postMoreOptionsRoute, () =>
    import('@/screens/post-editor/PostExtrasScreen').then((m) => m.PostExtrasScreen),
  ),
  screen(pollEditorRoute, () =>
    import('@/screens/post-editor/poll/PollEditorScreen').then((m) => m.PollEditorScreen),
  ),
  screen(postSchedulingRoute, () =>
    import('@/screens/post-editor/schedule/PostScheduleScreen').then((m) => m.PostScheduleScreen),
  ),
  screen(myQuestsRoute, () =>
    import('@/screens/quests/MyQuestsScreen').then((m) => m.MyQuestsScreen),
  ),
  screen(questRoute, () => import('@/screens/quests/QuestScreen').then((m) => m.QuestScreen)),
  screen(realmSelectorRoute, () =>
    import('@/screens/realm/RealmSelectorScreen').then((m) => m.RealmSelectorScreen),
  ),
  screen(postFeedRoute, () =>
    import('@/screens/feed/PostRecommendationsScreen').then((m) => m.PostRecommendationsScreen),
  ),
  screen(friendRequestsRoute, () =>
    import('@/screens/friends/FriendRequestsScreen').then((m) => m.FriendRequestsScreen),
  ),
  screen(inviteLoaderRoute, () =>
    import('@/screens/invite/InviteLoaderScreen').then((m) => m.InviteLoaderScreen),
  ),
  screen(ownProfileRoute, () => profile().then((m) => m.MyProfileScreen)),
  screen(myGamesRoute, games),
  screen(myTrophiesRoute, trophies),
  screen(profileRoute, () => profile().then((m) => m.ProfileScreen)),
  screen(profileAboutRoute, () =>
    import('@/screens/profile/ProfileAboutScreen').then((m) => m.ProfileAboutScreen),
  ),
  screen(profileCommunitiesRoute, () =>
    import('@/screens/profile/ProfileCommunitiesScreen').then((m) => m.ProfileCommunitiesScreen),
  ),
  screen(profileFollowsRoute, () =>
    import('@/screens/profile/ProfileFollowsScreen').then((m) => m.ProfileFollowsScreen),
  ),
  screen(profileGamesRoute, games),
  screen(profileTrophiesRoute, trophies),
  screen(blockUserRoute, () =>
    import('@/screens/profile/BlockUserScreen').then((m) => m.BlockUserScreen),
  ),
  screen(profilePostsRoute, () => handedOverFeeds().then((m) => m.ProfilePostsScreen)),
  screen(gameRoute, () => import('@/screens/game/GameScreen').then((m) => m.GameScreen)),
  screen(gameFollowersRoute, () =>
    import('@/screens/game/GameFollowersScreen').then((m) => m.GameFollowersScreen),
  ),
  screen(trophyRoute, () => import('@/screens/trophy/TrophyScreen').then((m) => m.TrophyScreen)),
  screen(gamePostsRoute, () => handedOverFeeds().then((m) => m.GamePostsScreen)),
  screen(realmPostsRoute, () => handedOverFeeds().then((m) => m.RealmPostsScreen)),
  screen(searchPostsRoute, () => handedOverFeeds().then((m) => m.PostSearchScreen)),
  screen(searchRoute, () => import('@/screens/search/SearchScreen').then((m) => m.SearchScreen)),
  screen(realmRoute, () => import('@/screens/realm/RealmScreen').then((m) => m.RealmScreen)),
  screen(communityRoute, () =>
    import('@/screens/communities/CommunityScreen').then((m) => m.CommunityScreen),
  ),
  screen(communityAboutRoute, () =>
    import('@/screens/communities/CommunityAboutScreen').then((m) => m.CommunityAboutScreen),
  ),
  screen(communityMembersRoute, () =>
    import('@/screens/communities/CommunityMembersScreen').then((m) => m.CommunityMembersScreen),
  ),
  screen(myCommunitiesRoute, () =>
    import('@/screens/communities/MyCommunitiesScreen').then((m) => m.MyCommunitiesScreen),
  ),
  screen(collaboratorRequestsRoute, () =>
    import('@/screens/communities/CollaboratorRequestsScreen').then(
      (m) => m.CollaboratorRequestsScreen,
    ),
  ),
  screen(communityCreationRoute, () =>
    import('@/screens/communities/manage/CreateCommunityScreen').then(
      (m) => m.CreateCommunityScreen,
    ),
  ),
  screen(communityEditorRoute, () =>
    import('@/screens/communities/manage/CommunityManageScreen').then(
      (m) => m.CommunityManageScreen,
    ),
  ),
  screen(communityDetailsRoute, () =>
    import('@/screens/communities/manage/CommunityDetailsScreen').then(
      (m) => m.CommunityDetailsScreen,
    ),
  ),
  screen(communityDescriptionRoute, () =>
    import('@/screens/communities/manage/CommunityDescriptionScreen').then(
      (m) => m.CommunityDescriptionScreen,
    ),
  ),
  screen(communityChannelsRoute, () =>
    import('@/screens/communities/manage/CommunityChannelsScreen').then(
      (m) => m.CommunityChannelsScreen,
    ),
  ),
  screen(communityChannelRoute, () =>
    import('@/screens/communities/manage/CommunityChannelEditScreen').then(
      (m) => m.CommunityChannelEditScreen,
    ),
  ),
  screen(communityModeratorsRoute, () =>
    import('@/screens/communities/manage/CommunityModeratorsScreen').then(
      (m) => m.CommunityModeratorsScreen,
    ),
  ),
  screen(communityModeratorRoute, () =>
    import('@/screens/communities/manage/CommunityModeratorScreen').then(
      (m) => m.CommunityModeratorScreen,
    ),
  ),
  screen(communityBlocksRoute, () =>
    import('@/screens/communities/manage/CommunityBlocksScreen').then(
      (m) => m.CommunityBlocksScreen,
    ),
  ),
  screen(communityBlockRoute, () =>
    import('@/screens/communities/manage/CommunityBlockUserScreen').then(
      (m) => m.CommunityBlockUserScreen,
    ),
  ),
  screen(communityAuditRoute, () =>
    import('@/screens/communities/manage/CommunityAuditScreen').then((m) => m.CommunityAuditScreen),
  ),
  screen(communityMoveRoute, () =>
    import('@/screens/communities/manage/MovePostScreen').then((m) => m.MovePostScreen),
  ),
  screen(communityEjectRoute, () =>
    import('@/screens/communities/manage/EjectPostScreen').then((m) => m.EjectPostScreen),
  ),
  screen(communityChannelPostsRoute, () => handedOverFeeds().then((m) => m.ChannelPostsScreen)),
  screen(commentComposerRoute, () =>
    import('@/screens/comments/CommentComposer').then((m) => m.CommentComposer),
  ),
  screen(reportRoute, () => import('@/screens/report/ReportScreen').then((m) => m.ReportScreen)),
  screen(outdatedRoute, () =>
    import('@/screens/start/OutdatedScreen').then((m) => m.OutdatedScreen),
  ),
  screen(timeoutRoute, () => import('@/screens/start/TimeoutScreen').then((m) => m.TimeoutScreen)),
  screen(cropperRoute, () => import('@/screens/media/ImageCropPage').then((m) => m.ImageCropPage)),
  screen(profileHeaderRoute, () => imagePages().then((m) => m.ProfileHeaderScreen)),
  screen(communityHeaderRoute, () => imagePages().then((m) => m.CommunityHeaderScreen)),
  screen(communityPresetChannelRoute, () => imagePages().then((m) => m.PresetChannelScreen)),
  screen(removeAccountRoute, () =>
    import('@/screens/settings/RemoveAccountScreen').then((m) => m.RemoveAccountScreen),
  ),
  screen(settingsRoute, () =>
    import('@/screens/settings/SettingsScreen').then((m) => m.SettingsScreen),
  ),
  screen(blockedUsersRoute, () =>
    import('@/screens/settings/BlockedUsersScreen').then((m) => m.BlockedUsersScreen),
  ),
  screen(passwordRoute, () =>
    import('@/screens/settings/ChangePasswordScreen').then((m) => m.ChangePasswordScreen),
  ),
  screen(emailPreferencesRoute, () =>
    import('@/screens/settings/EmailPreferencesScreen').then((m) => m.EmailPreferencesScreen),
  ),
  screen(privacySettingsRoute, () =>
    import('@/screens/settings/PrivacySettingsScreen').then((m) => m.PrivacySettingsScreen),
  ),
  screen(profileSettingsRoute, () =>
    import('@/screens/settings/ProfileSettingsScreen').then((m) => m.ProfileSettingsScreen),
  ),
  screen(avatarFrameRoute, () =>
    import('@/screens/settings/AvatarFrameScreen').then((m) => m.AvatarFrameScreen),
  ),
  screen(bioEditorRoute, () => import('@/screens/settings/BioScreen').then((m) => m.BioScreen)),
  screen(themeSettingsRoute, () =>
    import('@/screens/settings/ThemeSettingsScreen').then((m) => m.ThemeSettingsScreen),
  ),
  screen(notificationPreferencesRoute, () =>
    import('@/screens/settings/NotificationPreferencesScreen').then(
      (m) => m.NotificationPreferencesScreen,
    ),
  ),
  screen(systemPreferencesRoute, () =>
    import('@/screens/settings/SystemPreferencesScreen').then((m) => m.SystemPreferencesScreen),
  ),
  screen(licensesRoute, () =>
    import('@/screens/settings/LicensesScreen').then((m) => m.LicensesScreen),
  ),
  screen(gifSearchRoute, () =>
    import('@/screens/gifs/GifSearchScreen').then((m) => m.GifSearchScreen),
  ),
  screen(contentShopRoute, () =>
    import('@/screens/shop/ContentShopScreen').then((m) => m.ContentShopScreen),
  ),
  screen(giftRecipientRoute, () =>
    import('@/screens/shop/GiftUserSelector').then((m) => m.GiftUserSelector),
  ),
  screen(shopPurchaseRoute, () =>
    import('@/screens/shop/ProductScreen').then((m) => m.ProductScreen),
  ),
  screen(backpackRoute, () =>
    import('@/screens/stickers/BackpackScreen').then((m) => m.BackpackScreen),
  ),
  screen(creatorDashboardRoute, () =>
    import('@/screens/creators/CreatorLevelsScreen').then((m) => m.CreatorLevelsScreen),
  ),
  screen(creatorSupportersRoute, () =>
    import('@/screens/creators/SupportersDashboardScreen').then((m) => m.SupportersDashboardScreen),
  ),
  screen(veskydexRoute, () =>
    import('@/screens/stickers/VeskydexScreen').then((m) => m.VeskydexScreen),
  ),
  screen(veskydexCollectionRoute, () =>
    import('@/screens/stickers/VeskydexCollectionScreen').then((m) => m.VeskydexCollectionScreen),
  ),
  screen(veskydexItemRoute, () =>
    import('@/screens/stickers/VeskydexItemScreen').then((m) => m.VeskydexItemScreen),
  ),
  staffScreen(styleGuideRoute, () =>
    import('@/screens/dev/style-guide/StyleGuideScreen').then((m) => m.default),
  ),
  staffScreen(styleGuideArticleRoute, () =>
    import('@/screens/dev/style-guide/ArticleScreen').then((m) => m.ArticleScreen),
  ),
  staffScreen(styleGuideListRoute, () =>
    import('@/screens/dev/style-guide/LongListScreen').then((m) => m.LongListScreen),
  ),
  staffScreen(styleGuideCommentsRoute, () =>
    import('@/screens/dev/style-guide/CommentsScreen').then((m) => m.CommentsScreen),
  ),
  staffScreen(styleGuideFoldingRoute, () =>
    import('@/screens/dev/style-guide/FoldingScreen').then((m) => m.FoldingScreen),
  ),
  staffScreen(styleGuideButtonsRoute, () =>
    import('@/screens/dev/style-guide/ButtonsPage').then((m) => m.ButtonsScreen),
  ),
  staffScreen(styleGuideIconsRoute, () =>
    import('@/screens/dev/style-guide/IconsPage').then((m) => m.IconsScreen),
  ),
  staffScreen(imageTesterRoute, () =>
    import('@/screens/dev/ImageTesterScreen').then((m) => m.ImageTesterScreen),
  ),
  staffScreen(configOptionsRoute, () =>
    import('@/screens/dev/config/ConfigOptionsScreen').then((m) => m.ConfigOptionsScreen),
  ),
  staffScreen(styleGuidePagesRoute, () =>
    import('@/screens/dev/style-guide/PagesScreen').then((m) => m.PagesScreen),
  ),
]);

/** A page whose content is given by the one who opens it. */
const FullscreenPage = ({ render }: FullscreenArgs) => render();

/**
 * The screens that have been shown, by the names of their routes. What a stranger sees first comes
 * with the app itself: fetching it after the site's first answer would take longer.
 */
export const knownScreens = new Map<string, ComponentType<object>>([
  [authRoute.name, AuthLandingScreen],
  [fullscreenRoute.name, FullscreenPage as ComponentType<object>],
]);

/**
 * Gives undefined for a name that has no entry. That is also the answer for authRoute and
 * fullscreenRoute, whose components lie ready in knownScreens, so undefined alone doesn't mean
 * that a route has no screen. The lookup fetches nothing, only a call of the returned loader does.
 * For the name of loginRoute, say, it gives the function that imports LoginScreen. The loaded
 * component isn't put into knownScreens here: whoever wants to find it there the next time has to
 * store it under the same name.
 */
export const findScreenLoader = (name: string): ScreenLoader | undefined => screens.get(name);
