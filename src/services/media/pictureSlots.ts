/*
 * Describes the pictures of users, communities and channels as slots, so that one piece of code
 * can show, replace and clear them all. Building a slot sends nothing: it puts together paths and
 * two closures over the given ref. The closure for the picture reads `value` and so follows later
 * changes, while ids are taken with `peek()`, which subscribes the caller to nothing. A new
 * picture appears through the ref once the reread has updated the model behind it.
 */
import { apiPath, apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import type { Ref } from '@/core/ref';
import { type Community, CommunityChannel, type MediaItem, type User } from '@/models';
import type { CommunityPresetChannel } from '@/models/community';
import { findCommunity, readChannels } from '@/services/communities/communityFields';
import { fetchUser } from '@/services/profiles/fetchUser';

/** Where the site keeps a picture that people chose for themselves or their community. */
export interface PictureSlot {
  /** A tracked read. */
  picture: () => Ref<MediaItem | null>;
  /** Tells what the site takes. */
  loadPath: string;
  /** Takes a new picture, and which part of it is shown. */
  savePath: string;
  /** Without it a picture can only be replaced. */
  clearPath?: string;
  /** Reads what holds the picture. */
  reread: () => Promise<unknown>;
}

const design = '/web/dash/communities/design';
const channels = '/web/dash/communities/channels';

export const avatarSlot = (user: Ref<User>): PictureSlot => ({
  picture: () => user.value.avatarMediaItem,
  loadPath: '/web/dash/avatar/save',
  savePath: '/web/dash/avatar/save',
  clearPath: '/web/dash/avatar/clear',
  // The id is looked up at each reread, whereas the slots of communities and channels fix theirs
  // when they are built.
  reread: () => fetchUser({ id: user.peek().id }),
});

export const userHeaderSlot = (user: Ref<User>): PictureSlot => ({
  picture: () => user.value.headerMediaItem,
  loadPath: '/web/dash/header/save',
  savePath: '/web/dash/header/save',
  clearPath: '/web/dash/header/clear',
  reread: () => fetchUser({ id: user.peek().id }),
});

/**
 * Has no path for clearing, so a thumbnail can be replaced but not removed.
 */
export function communityThumbnailSlot(community: Ref<Community>): PictureSlot {
  // Paths and reread keep this id for good; a ref that later holds another community needs a new
  // slot.
  const { id } = community.peek();
  const path = design + apiPath`/save-thumbnail/${id}`;
  return {
    picture: () => community.value.thumbnail,
    loadPath: path,
    savePath: path,
    reread: () => findCommunity({ id }),
  };
}

export function communityHeaderSlot(community: Ref<Community>): PictureSlot {
  const { id } = community.peek();
  const path = design + apiPath`/save-header/${id}`;
  return {
    picture: () => community.value.header,
    loadPath: path,
    savePath: path,
    clearPath: design + apiPath`/clear-header/${id}`,
    reread: () => findCommunity({ id }),
  };
}

/**
 * The limits come from the path that saves the channel itself, not from the one for its
 * background. A reread fetches all channels of the community, and registering that list is what
 * brings the new background to the models.
 */
export function channelBackgroundSlot(channel: Ref<CommunityChannel>): PictureSlot {
  const { communityId, id } = channel.peek();
  const place = apiPath`/${communityId}/${id}`;
  return {
    picture: () => channel.value.background,
    loadPath: `${channels}/save${place}`,
    savePath: `${channels}/save-background${place}`,
    clearPath: `${channels}/clear-background${place}`,
    reread: async () => CommunityChannel.registerList(await readChannels(communityId)),
  };
}

/**
 * Preset channels are addressed by a key instead of an id. The limits are asked for per community,
 * so that path ends before the key.
 */
export function presetBackgroundSlot(channel: Ref<CommunityPresetChannel>): PictureSlot {
  const { communityId, key } = channel.peek();
  const community = apiPath`/${communityId}`;
  const place = apiPath`/${communityId}/${key}`;
  return {
    picture: () => channel.value.background,
    loadPath: `${channels}/save-preset-background${community}`,
    savePath: `${channels}/save-preset-background${place}`,
    clearPath: `${channels}/clear-preset-background${place}`,
    reread: () => findCommunity({ id: communityId }),
  };
}

export const clearPicture = (path: string): Promise<JsonMap> => apiRequest(path, { data: {} });
