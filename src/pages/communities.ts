/*
 * Defines the routes of the community pages together with the functions that push them. Opening a
 * community goes through a check first, as the one on top may only need another channel; the other
 * openers push straight away. Some routes can put their arguments into an address as strings,
 * where a live object shrinks to an id or a path. The rest are given no address functions here and
 * work with the Refs and callbacks that the caller hands over.
 */
import { type CommunityOpenSource, trackGotoCommunity } from '@/core/analytics';
import type { Ref } from '@/core/ref';
import type {
  Collaborator,
  Community,
  CommunityChannel,
  EmberlitPost,
  PostCommunity,
  User,
  UserBlock,
} from '@/models';
import type { CommunityPresetChannel } from '@/models/community';
import { type AddressArgs, defineRoute, idInAddress } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import type { OpenCommunity } from '@/services/communities/OpenCommunity';
import { shownCommunity } from '@/services/communities/shownCommunity';
import type { FeedController } from '@/services/feeds/FeedController';
import { addressOfFeed } from './posts';

export interface CommunityTarget {
  community?: Ref<Community>;
  id?: number;
  path?: string;
  /** The path of the channel to start in. */
  channel?: string;
}
export const communityRoute = defineRoute<CommunityTarget>('community', {
  paths: ['/c/{path}/{channel}', '/c/{path}'],
  // The path is preferred, the target's own before that of the community, and the id is the
  // fallback for a missing or empty path. With { path: 'rogue', channel: 'deaths' } the first
  // pattern is filled as /c/rogue/deaths; { id: 5 } gives the id '5' and no path.
  toAddress: ({ community, id, path = community?.peek().path, channel }) =>
    path ? { path, channel } : { id: (id ?? community?.peek().id)?.toString(), channel },
  // Either a path or a readable id is enough; with neither there is nothing to load, and null
  // refuses the address. The community itself never comes back this way, so the page must be able
  // to start from an id or a path alone.
  fromAddress: ({ id, path, channel }: AddressArgs) =>
    path || idInAddress(id) ? { id: idInAddress(id), path, channel } : null,
});

/**
 * One match is enough, by id or by path. For a shown community with id 5 and path 'rogue', { path:
 * 'rogue' } matches although its id is undefined, and { path: 'pixels' } matches by neither. The
 * check for a non-empty path keeps two missing paths from counting as the same community.
 */
const isFor = ({ community, id, path }: CommunityTarget, shown: Community): boolean =>
  (community?.peek().id ?? id) === shown.id || (!!path && path === shown.path);

/** A community that is open already only changes to the channel that was asked for. */
export async function openCommunityPage(
  source: CommunityOpenSource,
  target: CommunityTarget,
): Promise<void> {
  const { community, channel } = target;
  // Only the topmost page counts. A community page that lies below another page is not reused, and
  // on an empty stack this is false.
  const shown = rootNavigator.peek().at(-1)?.name === communityRoute.name && shownCommunity.peek();
  // Tracked before the choice below, so a mere change of channel is counted as well. What the
  // community says of itself goes before the id and path in the target.
  trackGotoCommunity(source, {
    channel,
    id: community?.peek().id ?? target.id,
    path: community?.peek().path ?? target.path,
  });
  // When the community is on top already and no channel is asked for, nothing changes and the
  // promise resolves at once. Otherwise it waits for the pushed page, so it resolves only when
  // that page is closed.
  if (shown && isFor(target, shown.community.peek())) {
    if (channel) shown.selectChannel(channel);
  } else await pushRoute(communityRoute, target);
}

interface OfCommunity {
  community: Ref<Community>;
}
/**
 * Makes a route and its opener as a pair, so that the opener cannot push a different route than
 * the one exported beside it. It suits pages that need nothing but the community; those with more
 * arguments are written out by hand.
 */
const communityPage = (name: string) => {
  const route = defineRoute<OfCommunity>(name);
  return { route, open: (community: Ref<Community>) => pushRoute(route, { community }) };
};

interface ChannelPostsArgs extends OfCommunity {
  title: string;
  feed: FeedController;
}
/**
 * The address names the post that is being looked at, not this list, and fromAddress gives null
 * for it. The title and the feed therefore never have to be rebuilt from text.
 */
export const communityChannelPostsRoute = defineRoute<ChannelPostsArgs>('community/channel/posts', {
  ...addressOfFeed,
  allowSnapshot: false,
});
export const openCommunityChannelPostsPage = (args: ChannelPostsArgs) =>
  pushRoute(communityChannelPostsRoute, args);

/**
 * The open community page, which knows all that this one shows. After a reload only the id is
 * there.
 */
export interface CommunityAboutArgs {
  page?: OpenCommunity;
  id?: number;
}
export const communityAboutRoute = defineRoute<CommunityAboutArgs>('community/about', {
  // Opened from the community page there is no id yet, so it is taken from that page's community;
  // after a reload the id is all there is, and it is written back unchanged.
  toAddress: ({ page, id }) => ({ id: (id ?? page?.community.peek().id)?.toString() }),
  fromAddress: ({ id }: AddressArgs) => (idInAddress(id) ? { id: idInAddress(id) } : null),
});
export const openCommunityAboutPage = (page: OpenCommunity) =>
  pushRoute(communityAboutRoute, { page });

export const { route: communityMembersRoute, open: openCommunityMembersPage } =
  communityPage('community/members');

export const { route: communityEditorRoute, open: openCommunityEditorPage } =
  communityPage('do-community');

/**
 * Takes no arguments, unlike its neighbours, because there is no community yet to hand over.
 */
export const communityCreationRoute = defineRoute('do-community/create');
export const openCommunityCreationPage = () => pushRoute(communityCreationRoute);

export const { route: communityDetailsRoute, open: openCommunityDetailsEditPage } =
  communityPage('do-community/details');
export const { route: communityDescriptionRoute, open: openCommunityDescriptionEditPage } =
  communityPage('do-community/description');
export const { route: communityHeaderRoute, open: openCommunityHeaderEditPage } =
  communityPage('do-community/header');
export const { route: communityChannelsRoute, open: openCommunityChannelsPage } =
  communityPage('do-community/channels');
export const { route: communityModeratorsRoute, open: openCommunityModeratorsPage } =
  communityPage('do-community/moderators');
export const { route: communityBlocksRoute, open: openCommunityBlocksPage } =
  communityPage('do-community/blocks');
export const { route: communityAuditRoute, open: openCommunityAuditPage } =
  communityPage('do-community/audit');

interface ChannelEditArgs extends OfCommunity {
  /**
   * Not optional: a caller without a channel has to say so with null.
   */
  channel: Ref<CommunityChannel> | null;
}
export const communityChannelRoute = defineRoute<ChannelEditArgs>('do-community/channel');
export const openCommunityChannelEditPage = (args: ChannelEditArgs) =>
  pushRoute(communityChannelRoute, args);

interface PresetChannelArgs extends OfCommunity {
  channel: Ref<CommunityPresetChannel>;
}
export const communityPresetChannelRoute = defineRoute<PresetChannelArgs>(
  'do-community/preset-channel',
);
export const openCommunityPresetChannelPage = (args: PresetChannelArgs) =>
  pushRoute(communityPresetChannelRoute, args);

export interface ModeratorArgs extends OfCommunity {
  /** None for somebody who is to be invited. */
  collaborator?: Ref<Collaborator>;
  /**
   * The route declares no result, so the page reports through these callbacks. Both are required,
   * since the caller may have to replace an entry or drop it.
   */
  onSaved: (collaborator: Ref<Collaborator>) => void;
  onRemoved: (collaborator: Ref<Collaborator>) => void;
}
export const communityModeratorRoute = defineRoute<ModeratorArgs>('do-community/moderator');
export const openCommunityModeratorPage = (args: ModeratorArgs) =>
  pushRoute(communityModeratorRoute, args);

export interface CommunityBlockArgs extends OfCommunity {
  /** None for whoever is named on the page. */
  user: Ref<User> | null;
  onBlocked?: (block: Ref<UserBlock>) => void;
}
export const communityBlockRoute = defineRoute<CommunityBlockArgs>('do-community/block');
export const openCommunityBlockPage = (args: CommunityBlockArgs) =>
  pushRoute(communityBlockRoute, args);

/**
 * Shared by ejecting and moving. Both Refs are passed on as they are, so the caller has to pair a
 * post with its own placement.
 */
export interface CommunityPostArgs {
  /** The post's place in the community. */
  placement: Ref<PostCommunity>;
  post: Ref<EmberlitPost>;
}
export const communityEjectRoute = defineRoute<CommunityPostArgs>('do-community/eject');
export const openCommunityEjectPage = (args: CommunityPostArgs) =>
  pushRoute(communityEjectRoute, args);
export const communityMoveRoute = defineRoute<CommunityPostArgs>('do-community/move');
export const openCommunityMovePage = (args: CommunityPostArgs) =>
  pushRoute(communityMoveRoute, args);

/**
 * Needs no arguments, so an empty set of address parameters describes the page completely.
 */
export const collaboratorRequestsRoute = defineRoute('collaborator-requests', {
  toAddress: () => ({}),
});
export const openCollaboratorRequestsPage = () => pushRoute(collaboratorRequestsRoute);
