/*
 * Provides sample pictures, media items and users that need no server. Pictures are SVG drawings
 * written straight into data addresses and coloured by a hue; items and users are parsed from
 * small JSON objects and wrapped in Refs.
 */
import { Ref } from '@/core/ref';
import { AvatarFrameModel, MediaItem, User } from '@/models';

/** A picture that needs no site: a sky over hills, or a face, in the given hue. */
export function samplePicture(hue: number, width = 400, height = 300): string {
  // The drawing is 4 by 3 units and is stretched to the asked size, since its aspect ratio is not
  // preserved. Hues past 360 wrap around: for 320 the lower sky gets 370, which is the same as 10.
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3" width="${width}" height="${height}" preserveAspectRatio="none"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="hsl(${hue},70%,45%)"/><stop offset="1" stop-color="hsl(${hue + 50},80%,70%)"/></linearGradient></defs><path fill="url(#a)" d="M0 0h4v3H0z"/><circle cx="3" cy=".9" r=".4" fill="#fff" opacity=".8"/><path fill="hsl(${hue + 20},50%,25%)" d="M0 2.2 1.2 1.2l1 .9.7-.5L4 2.4V3H0z"/></svg>`;
  // Encoding is needed because the # of a colour or of url(#a) would otherwise begin a fragment
  // and cut the picture off.
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}

const frameSvg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-12 -12 24 24" width="120" height="120"><circle r="10.6" fill="none" stroke="#ff9f1c" stroke-width="2" stroke-dasharray="3 1.2"/><circle cy="-10.6" r="1.4" fill="#ffe66d"/></svg>`;

export const sampleFrame = AvatarFrameModel.fromJson({
  id: 1,
  image_url: `data:image/svg+xml,${encodeURIComponent(frameSvg)}`,
});

/**
 * The hue doubles as the id, so two items of the same hue share an id unless the fields give
 * another.
 */
export function sampleItem(hue: number, fields: object = {}): Ref<MediaItem> {
  return new Ref(
    MediaItem.fromJson({
      id: hue,
      width: 400,
      height: 300,
      mediaserver_url: samplePicture(hue),
      avg_img_color: '446688',
      ...fields,
    }),
  );
}

let lastId = 0;

/**
 * The username is the name in small letters without anything but letters, digits and underscores:
 * Ada Okafor becomes adaokafor. Ids count up from 1.
 */
export function sampleUser(name: string, fields: object = {}): Ref<User> {
  const username = name.toLowerCase().replaceAll(/\W/g, '');
  const user = User.fromJson({ id: ++lastId, display_name: name, username, ...fields });
  return new Ref(user);
}

/**
 * The frame is assigned to the finished record. Each call wraps the same frame model in a new Ref.
 */
export function framedUser(name: string, hue: number): Ref<User> {
  const user = sampleUser(name, { img_avatar: samplePicture(hue, 300, 300) });
  user.value.avatarFrame = new Ref(sampleFrame);
  return user;
}
