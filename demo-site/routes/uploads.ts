/*
 * Stores uploaded pictures in the world and serves the forms that show, replace, crop or clear the
 * one picture a user, community or channel keeps in some place. Such a place is described by a
 * slot, closures over its owner that read it, write it and build the answer. pictureRoutes turns a
 * slot factory into three routes, and save does the work behind uploading and cropping. The
 * factory runs before save, so a 404 thrown there comes before any upload is stored. The add-one
 * route calls takePicture directly, with no slot.
 */
import { randomBytes } from 'node:crypto';
import { type ApiCall, SiteError } from '../site/call.ts';
import { imageSize } from '../site/imageSize.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { channelJson, communityPageJson } from '../world/communities.ts';
import { ownUserJson } from '../world/people.ts';
import { type Picture, pictureJson, uploadedPicture } from '../world/pictures.ts';
import { logDeed, ownCommunity } from './communities.ts';

/**
 * The file size is in bytes, and a picture of exactly 20971520 bytes still passes, because
 * takePicture turns down only larger ones.
 */
export const pictureLimits = { maxFilesize: 20 * 1024 * 1024, maxWidth: 5120, maxHeight: 5120 };

/**
 * Doubles as the list of accepted types: a type without an entry here has no ending, and
 * takePicture then keeps nothing.
 */
const endings: Record<string, string> = {
  'image/gif': 'gif',
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
};

/** Keeps a picture that came with the request; nothing when it isn't one. */
export function takePicture(call: ApiCall, type: string, parent_id = 0): Picture | undefined {
  const file = call.files[0];
  const size = file && imageSize(file.data);
  const ending = file && endings[file.type];
  if (!file || !size || !ending || file.data.length > pictureLimits.maxFilesize) return undefined;
  // Nine random bytes make 18 hex digits, so uploads don't overwrite one another and the client's
  // own file name is never used.
  const name = `uploads/p${randomBytes(9).toString('hex')}.${ending}`;
  const stored = { type: file.type, data: file.data };
  call.world.uploads.set(name, stored);
  // Clients ask for the WebP form of what they were told is a JPEG; here one form serves for both.
  if (ending === 'jpg') call.world.uploads.set(name.replace('.jpg', '.webp'), stored);
  const picture = uploadedPicture({
    type,
    parent_id,
    file: name,
    ...size,
    colour: null,
    added_on: call.now,
    filesize: file.data.length,
  });
  call.world.mediaItems.set(picture.id, picture);
  return picture;
}

/**
 * One object shared by every refusal, so callers must return it as it is and not change it.
 */
export const badFile = { success: false, errors: { file: true } };

interface Slot {
  get: () => Picture | null;
  set: (picture: Picture | null) => void;
  type: string;
  /** The answer's fields besides its success. */
  answer: () => JsonMap;
  /** Shown as a square: of any other picture its middle. */
  isSquare?: boolean;
}

/**
 * Crops are corner coordinates: left, top, right, bottom. A 1200 by 800 picture has side 800 and
 * gets [200, 0, 1000, 800]; an odd difference gives halves, as 801 by 800 starts at 0.5. The crop
 * goes on a copy, so the record in mediaItems stays uncropped under the same id.
 */
function cutSquare(picture: Picture): Picture {
  const { width, height } = picture;
  const side = Math.min(width, height);
  const [x, y] = [(width - side) / 2, (height - side) / 2];
  return width === height ? picture : { ...picture, crop: [x, y, x + side, y + side] };
}

/** One picture of something: shown with its limits, replaced by an upload, cropped, or cleared. */
function save(call: ApiCall, slot: Slot): JsonMap {
  // A file wins over a crop sent in the same request.
  if (call.files.length > 0) {
    const picture = takePicture(call, slot.type);
    if (!picture) return badFile;
    slot.set(slot.isSquare ? cutSquare(picture) : picture);
    return { success: true, ...slot.answer() };
  }
  const { x, y, x2, y2 } = (call.body.crop ?? {}) as Record<string, number | undefined>;
  const picture = slot.get();
  // Compared with undefined because 0 is a valid coordinate for the left or top edge.
  const isCrop = x !== undefined && y !== undefined && x2 !== undefined && y2 !== undefined;
  // A crop needs a picture already in place and a positive area: x 10 with x2 10 is refused.
  if (!picture || !isCrop || x2 <= x || y2 <= y) return { success: false, errors: { crop: true } };
  // A new object replaces the old one, so other holders of the earlier record keep their crop.
  slot.set({ ...picture, crop: [x, y, x2, y2] });
  return { success: true, ...slot.answer() };
}

const limits = {
  avatar: { maxFilesize: pictureLimits.maxFilesize, minSize: 100, maxSize: 5120 },
  header: { ...pictureLimits, minWidth: 800, minHeight: 200, minAspectRatio: 2, maxAspectRatio: 8 },
};
export const channelPictureLimits = {
  ...pictureLimits,
  minWidth: 800,
  minHeight: 200,
  aspectRatio: 3.8,
};

function userSlot(call: ApiCall, key: 'avatar' | 'header'): Slot {
  const { me, world } = call;
  return {
    get: () => me[key],
    set: (picture) => {
      me[key] = picture;
    },
    type: `user-${key}`,
    isSquare: key === 'avatar',
    answer: () => ({ user: ownUserJson(world, me) }),
  };
}

type CommunityPicture = 'thumbnail' | 'header' | 'featured_background' | 'all_background';

function communitySlot(call: ApiCall, key: CommunityPicture): Slot {
  const community = ownCommunity(call, 'community-details');
  return {
    get: () => community[key],
    set: (picture) => {
      community[key] = picture;
      // Only these two pictures leave a deed in the log; the backgrounds change without one.
      // Clearing the header logs "edit/header/remove".
      if (key === 'thumbnail' || key === 'header') {
        logDeed(call, community, picture ? `edit/${key}` : `edit/${key}/remove`);
      }
    },
    type: `community-${key}`,
    isSquare: key === 'thumbnail',
    answer: () => ({ community: communityPageJson(call.world, community, call.me) }),
  };
}

function presetSlot(call: ApiCall): Slot {
  const { preset } = call.params;
  // Besides refusing other words, this narrows the type so that "featured" becomes the valid key
  // "featured_background".
  if (preset !== 'featured' && preset !== 'all') throw new SiteError(404);
  return communitySlot(call, `${preset}_background`);
}

function channelSlot(call: ApiCall): Slot {
  const community = ownCommunity(call, 'community-channels');
  const channel = call.world.channels.get(call.id('channel'));
  // An unknown channel gives undefined here and is refused too. Without the comparison, the owner
  // of one community could reach another's channel by its id.
  if (channel?.community_id !== community.id) throw new SiteError(404);
  return {
    get: () => channel.background,
    set: (picture) => {
      channel.background = picture;
    },
    type: 'channel-background',
    answer: () => ({ channel: channelJson(call.world, channel, call.me) }),
  };
}

/** Loading, saving and clearing for each place that holds a picture. */
function pictureRoutes(
  path: string,
  slot: (call: ApiCall) => Slot,
  limit: JsonMap,
  clearPath = path.replace('save', 'clear'),
): Routes {
  // Only the first "save" in the path is replaced, so "save-header/:id" is cleared at
  // "clear-header/:id".
  return {
    [`GET ${path}`]: (call) => ({ ...limit, ...slot(call).answer() }),
    [`POST ${path}`]: (call) => save(call, slot(call)),
    [`POST ${clearPath}`]: (call) => {
      const place = slot(call);
      // Must come before the answer, which is built from the owner as it is at that moment.
      place.set(null);
      return { success: true, ...place.answer() };
    },
  };
}

const design = '/web/dash/communities/design';
const channels = '/web/dash/communities/channels';

export const uploadRoutes: Routes = {
  ...pictureRoutes('/web/dash/avatar/save', (call) => userSlot(call, 'avatar'), limits.avatar),
  ...pictureRoutes('/web/dash/header/save', (call) => userSlot(call, 'header'), limits.header),
  ...pictureRoutes(
    `${design}/save-thumbnail/:id`,
    (call) => communitySlot(call, 'thumbnail'),
    limits.avatar,
  ),
  ...pictureRoutes(
    `${design}/save-header/:id`,
    (call) => communitySlot(call, 'header'),
    limits.header,
  ),
  ...pictureRoutes(`${channels}/save-background/:id/:channel`, channelSlot, channelPictureLimits),
  ...pictureRoutes(
    `${channels}/save-preset-background/:id/:preset`,
    presetSlot,
    channelPictureLimits,
  ),
  [`GET ${channels}/save-preset-background/:id`]: () => channelPictureLimits,

  'GET /web/dash/media-items': () => pictureLimits,
  'POST /web/dash/media-items/add-one': (call) => {
    // A missing or non-numeric parent becomes NaN and then 0, the same as the default.
    const picture = takePicture(call, call.text('type'), Number(call.body.parent_id) || 0);
    if (!picture) return badFile;
    const json = pictureJson(picture);
    return { success: true, mediaItem: json, mediaItems: [json] };
  },
  'POST /web/content/temp-resource-id/:context': (call) => ({ id: call.world.newId() }),
};
