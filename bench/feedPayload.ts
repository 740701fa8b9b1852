/**
 * Builds the JSON of a feed out of nothing but the posts' numbers, so that the same count gives
 * the same payload in each run. Every post takes its author, game, community and realm from small
 * ranges by remainder, and the same ones therefore come back in many posts, as separate but equal
 * objects. Remainders also decide which optional parts are there and which are null or empty. The
 * builders call one another downwards, from the post to its pictures and themes, and keep no
 * state.
 */
type Json = Record<string, unknown>;

const YEAR_2026 = 1_767_225_600_000;
/**
 * An id serves as the number of minutes after a fixed start: record 60 dates from one hour after
 * it, and higher ids are newer.
 */
const minutes = (count: number) => YEAR_2026 + count * 60_000;

/**
 * Every fourth picture is cropped, to 1200 by 900 of its 1920 by 1080, and every ninth is
 * animated.
 */
const mediaItem = (id: number): Json => ({
  id,
  type: 'emberlit-post-media',
  parent_id: id,
  hash: `h${id}`,
  filename: `${id}.png`,
  filetype: 'image/png',
  is_animated: id % 9 === 0,
  width: 1920,
  height: 1080,
  filesize: 345_678,
  crop_end_x: id % 4 === 0 ? 1200 : null,
  crop_end_y: id % 4 === 0 ? 900 : null,
  added_on: minutes(id),
  status: 'active',
  img_url: `https://media.example/1000/media/${id}.png`,
  mediaserver_url: `https://media.example/1000x1000/media/${id}.jpg`,
  avg_img_color: '2f7f6f',
  img_has_transparency: false,
  sticker_counts: '',
  supporters: [],
});

const theme = (id: number): Json => ({
  id,
  highlight: 'ccff00',
  backlight: '2f7f6f',
  notice: 'ff3fac',
  tint: id % 3 === 0 ? '4800ff' : null,
});

/**
 * Depends on the id alone, so a person looks the same as author, developer or supporter. Avatars
 * count from 100,000 to stay apart from the posts' own pictures, which use twice the post's id and
 * the number after it.
 */
const user = (id: number): Json => ({
  id,
  type: 'User',
  name: `Person ${id}`,
  display_name: `Person ${id}`,
  username: `person${id}`,
  permission_level: 0,
  img_avatar: `https://media.example/60/avatars/${id}.jpg`,
  url: `/@person${id}`,
  slug: `person${id}`,
  dogtags: [{ text: 'developer', ids: [1] }],
  status: 1,
  is_verified: id % 20 === 0,
  created_on: minutes(id),
  theme: id % 2 === 0 ? theme(id) : null,
  follower_count: id * 7,
  following_count: id,
  is_following: id % 3 === 0,
  level: 12,
  experience: 340,
  experience_next: 500,
  level_next_percentage: 68,
  avatar_media_item: mediaItem(100_000 + id),
  is_creator: id % 5 === 0,
  avatar_frame:
    id % 6 === 0 ? { id, image_url: `https://media.example/frames/${id}.png`, scale: 1.2 } : null,
});

/**
 * Themes of games start after 1000 and those of communities after 2000, while a person's theme has
 * the person's id. An overlap would give one id two different contents.
 */
const game = (id: number): Json => ({
  id,
  title: `Game ${id}`,
  slug: `game-${id}`,
  path: `game-${id}`,
  img_thumbnail: `https://media.example/600/games/${id}.jpg`,
  media_count: 12,
  follower_count: id * 11,
  comment_count: 4,
  modified_on: minutes(id),
  posted_on: minutes(id),
  published_on: minutes(id),
  status: 1,
  development_status: 2,
  is_following: false,
  like_count: 9,
  perms: [],
  developer: user(1 + (id % 200)),
  theme: theme(1000 + id),
  thumbnail_media_item: mediaItem(200_000 + id),
  header_media_item: mediaItem(300_000 + id),
});

const community = (id: number): Json => ({
  id,
  name: `Community ${id}`,
  path: `community-${id}`,
  member_count: id * 100,
  is_member: id % 2 === 0,
  added_on: minutes(id),
  perms: [],
  thumbnail: mediaItem(400_000 + id),
  header: mediaItem(500_000 + id),
  theme: theme(2000 + id),
});

/**
 * 120 channels spread over 40 communities. Since 40 divides 120, a channel stays in one community:
 * posts 4 and 124 are both in channel 5 of community 5, and post 44 is in channel 45 of that same
 * community.
 */
const placement = (postId: number): Json => ({
  id: postId,
  emberlit_post_id: postId,
  added_on: minutes(postId),
  featured_on: null,
  community: community(1 + (postId % 40)),
  channel: {
    id: 1 + (postId % 120),
    community_id: 1 + (postId % 40),
    title: 'general',
    sort: 1,
    perms: '{"posting":true}',
    type: 'regular',
    visibility: 'published',
    display_title: 'General',
    is_archived: false,
  },
});

/**
 * Lasts a day: 1440 minutes in the end time, 86,400 seconds in the duration. Four ids are set
 * aside per poll for three choices, so poll 12 has 49 to 51 and poll 13 would start at 53.
 */
const poll = (id: number): Json => ({
  id,
  emberlit_post_id: id,
  created_on: minutes(id),
  end_time: minutes(id + 1440),
  duration: 86_400,
  vote_count: 40,
  items: [1, 2, 3].map((n) => ({
    id: id * 4 + n,
    poll_id: id,
    text: `Choice ${n}`,
    vote_count: n,
  })),
});

/**
 * Gives a string, not an object: the document lies escaped inside the feed's JSON and has to be
 * parsed once more.
 */
const richText = (text: string) =>
  JSON.stringify({
    version: '1.0.0',
    context: 'emberlit-post-lead',
    content: [{ type: 'paragraph', content: [{ type: 'text', text }] }],
  });

/**
 * Post 12, for example, has author 13, pictures 24 and 25, game 13, stickers, a like and a poll,
 * while post 1 has none of these but its author, 2.
 */
const post = (id: number): Json => ({
  id,
  type: 'emberlit',
  hash: `p${id}`,
  status: 'active',
  added_on: minutes(id),
  updated_on: minutes(id),
  published_on: minutes(id),
  scheduled_for: null,
  like_count: id % 50,
  comment_count: id % 9,
  view_count: id * 3,
  as_game_owner: false,
  slug: `post-${id}`,
  url: `/p/post-${id}`,
  has_article: id % 10 === 0,
  lead_content: richText(`What happened in our game this week, part ${id}.`),
  leadStr: `What happened in our game this week, part ${id}.`,
  user: user(1 + (id % 200)),
  media: id % 2 === 0 ? [mediaItem(id * 2), mediaItem(id * 2 + 1)] : [],
  game: id % 3 === 0 ? game(1 + (id % 150)) : null,
  videos: [],
  embeds: [],
  communities: [placement(id)],
  realms: [
    {
      id,
      emberlit_post_id: id,
      added_on: minutes(id),
      realm: {
        id: 1 + (id % 12),
        name: 'Pixel art',
        path: 'pixel-art',
        cover: mediaItem(600_000 + (id % 12)),
      },
    },
  ],
  sticker_counts: id % 4 === 0 ? '{"12":{"img":"/s/12.png","num":3,"cnum":1}}' : '',
  supporters: id % 25 === 0 ? [user(1 + ((id + 7) % 200))] : [],
  user_like: id % 6 === 0 ? { id, emberlit_post_id: id, user_id: 1, added_on: minutes(id) } : null,
  poll: id % 12 === 0 ? poll(id) : null,
  can_comment: true,
  allow_comments: 1,
  can_view_comments: true,
});

/** The items of a feed as the site sends them: everything that a post shows lies inside it. */
export const feedPayload = (count: number): Json[] =>
  Array.from({ length: count }, (_, i) => post(i + 1));
