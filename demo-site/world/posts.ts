/*
 * Builds posts and turns them into the JSON that the site's clients receive. Posts refer to users,
 * games, realms, communities and channels by id, and the JSON builders look these up in the World
 * passed in, so the output follows the world's current state. An optional viewer is handed down
 * through most builders, because likes, comment rights and nested user data depend on who is
 * looking. postJson assembles the list form from the smaller builders, and postPageJson adds the
 * article on top of it. The builders change neither the post nor the world.
 */
import { createHash } from 'node:crypto';
import type { JsonMap } from '../site/requests.ts';
import { channelJson, communityJson } from './communities.ts';
import { type Document, documentText, plainText } from './documents.ts';
import { gameJson } from './games.ts';
import type { World } from './index.ts';
import { type User, userJson } from './people.ts';
import { type Picture, pictureJson } from './pictures.ts';
import { type Poll, pollJson } from './polls.ts';
import { realmJson } from './realms.ts';
import { type StickerCounts, stickerCountsText } from './stickers.ts';

export interface Placement {
  id: number;
  community_id: number;
  /**
   * Null when the post sits in the community but in no channel; the JSON then carries a null
   * channel too.
   */
  channel_id: number | null;
  added_on: number;
  featured_on: number | null;
}

export interface PostVideo {
  id: number;
  /** Its path under "/media/", without an ending. */
  film: string;
  /**
   * Besides being the still image, it supplies the width, height and date of the film's files and
   * the base for their ids.
   */
  poster: Picture;
  view_count: number;
  /**
   * While true, videoJson gives an empty media list, so even the poster is held back.
   */
  is_processing: boolean;
}

interface PostEmbed {
  id: number;
  type: string;
  url: string;
  site_name: string;
  title: string;
  description: string;
  picture: Picture | null;
}

export interface Post {
  id: number;
  /**
   * Ends the slug, so two posts with the same lead text still get different addresses.
   */
  hash: string;
  /**
   * Only 'active' can pass isPublic. 'temp' stays internal: postJson reports it as 'draft'.
   */
  status: 'draft' | 'active' | 'removed' | 'temp';
  user_id: number;
  game_id: number | null;
  as_game_owner: boolean;
  post_to_user_profile: boolean;
  added_on: number;
  updated_on: number | null;
  published_on: number | null;
  scheduled_for: number | null;
  scheduled_for_timezone: string | null;
  like_count: number;
  comment_count: number;
  view_count: number;
  lead: Document | null;
  /**
   * List JSON reveals just whether this is null; the content goes out through postPageJson.
   */
  article: Document | null;
  media: Picture[];
  videos: PostVideo[];
  embeds: PostEmbed[];
  communities: Placement[];
  realm_ids: number[];
  poll: Poll | null;
  background_id: number | null;
  /** 0 nobody, 1 everybody, 2 friends */
  allow_comments: number;
  /** Its files are still being prepared; that takes a while from the first time somebody asks. */
  preparing: { started_on: number | null } | null;
  stickers: StickerCounts;
  supporter_ids: number[];
}

/**
 * Derives the hash from the id alone, so the same id gives the same hash on every run and links
 * stay valid. Dashes and underscores are stripped before cutting to 8 characters, which leaves
 * letters and digits that cannot be confused with the slug's own separators.
 */
const hashOf = (id: number): string =>
  createHash('sha256').update(`post ${id}`).digest('base64url').replace(/\W|_/g, '').slice(0, 8);

/**
 * Starts a post as active and published at the moment it was added, with comments open to
 * everybody. The arrays and the sticker map are created afresh on each call, so callers may fill
 * them in without touching another post.
 */
export function newPost(id: number, user_id: number, added_on: number): Post {
  return {
    id,
    hash: hashOf(id),
    status: 'active',
    user_id,
    game_id: null,
    as_game_owner: false,
    post_to_user_profile: true,
    added_on,
    updated_on: null,
    published_on: added_on,
    scheduled_for: null,
    scheduled_for_timezone: null,
    like_count: 0,
    comment_count: 0,
    view_count: 0,
    lead: null,
    article: null,
    media: [],
    videos: [],
    embeds: [],
    communities: [],
    realm_ids: [],
    poll: null,
    background_id: null,
    allow_comments: 1,
    preparing: null,
    stickers: new Map(),
    supporter_ids: [],
  };
}

/** Nobody sees a post in a feed before its films are ready. */
export const isPublic = ({ status, preparing }: Post): boolean => status === 'active' && !preparing;

/**
 * Takes up to eight lowercase words from the lead and appends the hash: "Hello, World! 2" gives
 * "hello-world-2-" plus the hash. Characters outside a-z and 0-9 act as separators, so a lead
 * without any of those yields no words; the final replace then removes the leading dash and leaves
 * the bare hash.
 */
const slugOf = (post: Post) =>
  `${plainText(post.lead)
    .toLowerCase()
    .split(/[^a-z0-9]+/)
    .filter(Boolean)
    .slice(0, 8)
    .join('-')}-${post.hash}`.replace(/^-/, '');

function videoJson(post: Post, video: PostVideo): JsonMap {
  const { width, height, added_on } = video.poster;
  // Describes one file of the film. The name is the last path segment plus the ending, so film
  // "a/b" with "mp4" becomes "b.mp4", while the URLs keep the full path.
  const file = (type: string, ending: string, id: number) => ({
    id,
    type,
    parent_id: video.id,
    filename: `${video.film.split('/').at(-1)}.${ending}`,
    filetype: ending === 'mp4' ? 'video/mp4' : 'application/vnd.apple.mpegurl',
    is_animated: false,
    width,
    height,
    status: 'active',
    img_url: `/media/${video.film}.${ending}`,
    mediaserver_url: `/media/${video.film}.${ending}`,
    added_on,
  });
  // The file ids are offset from the poster's id to keep the three entries apart: poster 42 gives
  // manifest 1000042 and mp4 2000042.
  return {
    id: video.id,
    emberlit_post_id: post.id,
    view_count: video.view_count,
    is_processing: video.is_processing,
    media: video.is_processing
      ? []
      : [
          pictureJson(video.poster),
          file('video-manifest', 'm3u8', video.poster.id + 1_000_000),
          file('transcoded-video', 'mp4', video.poster.id + 2_000_000),
        ],
  };
}

function embedJson(embed: PostEmbed): JsonMap {
  const { id, type, url, site_name, title, description, picture } = embed;
  // The URL must be absolute, since new URL throws otherwise and the error would stop the whole
  // post's JSON.
  return {
    id,
    type,
    url,
    extra_data: '{}',
    is_processing: false,
    metadata: {
      id,
      url,
      site_url: new URL(url).origin,
      site_name,
      title,
      type: 'website',
      description,
      image_media_item: pictureJson(picture),
      image_alt: title,
    },
  };
}

function placementJson(world: World, post: Post, placement: Placement, viewer?: User): JsonMap {
  const community = world.communities.get(placement.community_id);
  const channel = placement.channel_id ? world.channels.get(placement.channel_id) : undefined;
  return {
    id: placement.id,
    emberlit_post_id: post.id,
    added_on: placement.added_on,
    featured_on: placement.featured_on,
    community: community && communityJson(world, community, viewer),
    channel: channel ? channelJson(world, channel, viewer) : null,
  };
}

/**
 * Gives the viewer's own like, or null when nobody is signed in or the viewer has not liked the
 * post.
 */
export function likeJson(world: World, post: Post, viewer?: User): JsonMap | null {
  const like = viewer && world.postLikes.get(viewer.id, post.id);
  return like && viewer
    ? { id: like.id, emberlit_post_id: post.id, user_id: viewer.id, added_on: like.added_on }
    : null;
}

export const postPictureJson = (world: World, picture: Picture): JsonMap => ({
  ...pictureJson(picture),
  sticker_counts: stickerCountsText(world, world.partStickers.get(`MediaItem/${picture.id}`)),
});

/** A post as lists show it: whether it has an article is told, the article itself is not. */
export function postJson(world: World, post: Post, viewer?: User): JsonMap {
  const author = world.users.get(post.user_id);
  const game = post.game_id ? world.games.get(post.game_id) : undefined;
  const slug = slugOf(post);
  // Stays undefined without an author or a viewer, hence the Boolean() around it further down.
  const friends = author && viewer && world.friendshipOf(author.id, viewer.id) === 3;
  return {
    id: post.id,
    type: 'post',
    hash: post.hash,
    status: post.status === 'temp' ? 'draft' : post.status,
    added_on: post.added_on,
    updated_on: post.updated_on,
    published_on: post.published_on,
    scheduled_for: post.scheduled_for,
    scheduled_for_timezone: post.scheduled_for_timezone,
    like_count: post.like_count,
    comment_count: post.comment_count,
    view_count: post.view_count,
    as_game_owner: post.as_game_owner,
    post_to_user_profile: post.post_to_user_profile,
    slug,
    subline: '',
    url: `/p/${slug}`,
    has_article: post.article !== null,
    lead_content: documentText(world, post.lead, viewer),
    leadStr: plainText(post.lead),
    is_pinned: false,
    is_processing: post.preparing !== null,
    user: author && userJson(world, author, viewer),
    media: post.media.map((picture) => postPictureJson(world, picture)),
    game: game ? gameJson(world, game, viewer) : null,
    videos: post.videos.map((video) => videoJson(post, video)),
    embeds: post.embeds.map(embedJson),
    communities: post.communities.map((placement) => placementJson(world, post, placement, viewer)),
    realms: post.realm_ids.flatMap((id) => {
      const realm = world.realms.get(id);
      // An empty array makes flatMap drop a realm that no longer exists, instead of leaving a hole
      // in the list.
      if (!realm) return [];
      return {
        id: post.id * 100 + (id % 100),
        emberlit_post_id: post.id,
        realm: realmJson(world, realm, viewer),
        added_on: post.added_on,
      };
    }),
    sticker_counts: stickerCountsText(world, post.stickers),
    supporters: post.supporter_ids.flatMap((id) => {
      const supporter = world.users.get(id);
      // Unknown supporters are dropped in the same way as unknown realms, so the list may be
      // shorter than supporter_ids.
      return supporter ? userJson(world, supporter, viewer) : [];
    }),
    user_like: likeJson(world, post, viewer),
    key_groups: [],
    poll: post.poll && pollJson(post.poll, viewer),
    background: (post.background_id && world.backgrounds.get(post.background_id)) || null,
    can_comment: post.allow_comments === 1 || author === viewer || Boolean(friends),
    allow_comments: post.allow_comments,
    can_view_comments: true,
    can_receive_charged_stickers: Boolean(author?.is_creator && viewer && author !== viewer),
  };
}

/** The same with the article, as the post's own page needs it. */
export function postPageJson(world: World, post: Post, viewer?: User): JsonMap {
  return {
    ...postJson(world, post, viewer),
    article_content: documentText(world, post.article, viewer),
  };
}
