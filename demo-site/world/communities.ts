/*
 * Fills the world with communities and their channels, and builds the JSON for both.
 * addCommunities walks a fixed list of texts, looks up owners and games that must already be in
 * the world, and lastly turns one channel into a running jam. The dice have a constant seed, so
 * the picks repeat from run to run while the list stays the same; the times move with now.
 * communityPerms works out what a viewer may do, and both communityJson and channelJson rely on
 * it.
 */
import type { JsonMap } from '../site/requests.ts';
import { Dice } from './dice.ts';
import { type Document, documentText, writeDocument } from './documents.ts';
import { gameJson } from './games.ts';
import type { World } from './index.ts';
import { findUserByName, type Theme, themeOf, type User } from './people.ts';
import { drawnPicture, type Picture, pictureJson } from './pictures.ts';
import { DAY } from './times.ts';

export interface Channel {
  id: number;
  community_id: number;
  title: string;
  display_title: string | null;
  /**
   * Place among the channels of the same community, lowest first.
   */
  sort: number;
  type: 'default' | 'competition';
  visibility: 'published' | 'draft';
  is_archived: boolean;
  added_on: number;
  background: Picture | null;
  description: Document | null;
  /** Members may post; otherwise only those who run the community. */
  open: boolean;
  /**
   * Null for ordinary channels; addJam sets it together with the type 'competition'.
   */
  competition: Competition | null;
}

interface Competition {
  id: number;
  starts_on: number;
  ends_on: number;
  voting_ends_on: number;
  entry_count: number;
}

export interface Community {
  id: number;
  name: string;
  path: string;
  owner_id: number;
  game_ids: number[];
  description: Document | null;
  post_placeholder_text: string;
  is_verified: boolean;
  member_count: number;
  added_on: number;
  thumbnail: Picture | null;
  header: Picture | null;
  theme: Theme | null;
  featured_background: Picture | null;
  all_background: Picture | null;
}

/**
 * What is written by hand for a community; the rest is rolled or derived. by is a user's name and
 * game is a game's slug, both looked up while filling the world: an unknown name makes user 2 the
 * owner, an unknown slug links no game.
 */
interface CommunityText {
  path: string;
  name: string;
  by: string;
  about: string;
  channels: string[];
  ask?: string;
  game?: string;
  verified?: boolean;
}

/**
 * The order matters: a community's id is 201 plus its place, so pixel-art is 201 and game-jams
 * 204, and all share one run of dice. New entries belong at the end, since one in the middle would
 * change the ids and rolls of those after it.
 */
const communities: CommunityText[] = [
  {
    path: 'pixel-art',
    name: 'Pixel Art',
    by: 'tofu_on_toast',
    verified: true,
    ask: 'Show us your squares!',
    channels: ['finished', 'work_in_progress', 'tiles', 'palette_help', 'weekly_theme'],
    about: `
For people who care about **one** pixel. You know which one.

- Say which palette you used
- Upscale before you post
- No arguing about outlines after midnight`,
  },
  {
    path: 'cozy-corner',
    name: 'Cozy Corner',
    by: 'odette',
    ask: 'What are you playing under a blanket?',
    channels: ['recommendations', 'tea_and_saves', 'screenshots'],
    about: 'Soft games, soft lighting, soft opinions. Bring a mug.',
  },
  {
    path: 'roguelikes',
    name: 'Roguelikes, Roguelites & Arguments About the Difference',
    by: 'dadjoke-dungeon',
    channels: ['runs', 'deaths', 'design'],
    about: 'You died. Tell us about it.\n\n| The difference is one letter.',
  },
  {
    path: 'game-jams',
    name: 'Game Jams',
    by: 'staff',
    verified: true,
    ask: 'What did you make this weekend?',
    channels: ['looking_for_team', 'entries', 'post_mortems', 'tiny_jam_27'],
    about: `
Forty-eight hours, one theme, no sleep, **so** many frogs.

# House rules

1. Finish something
2. Be kind to everybody who finished something
3. Drink water`,
  },
  {
    path: 'monsters',
    name: 'Monster Makers',
    by: 'clover-hops',
    channels: ['creatures', 'too_cute_to_fight'],
    about: 'Design a monster. Feel bad for it. Make it optional.',
  },
  {
    path: 'shaders',
    name: 'Shader Wizards',
    by: 'ravi_renders',
    channels: ['water', 'not_water', 'why_is_it_pink'],
    about: 'It is pink because a texture is missing. It is always a texture.',
  },
  {
    path: 'retro-shelf',
    name: 'The Retro Shelf',
    by: 'callum-cartridge',
    channels: ['finds', 'repairs'],
    about: 'Blow on the cartridge. (Do not blow on the cartridge.)',
  },
  {
    path: 'show-your-work',
    name: 'Show Your Work',
    by: 'zofia',
    verified: true,
    ask: 'What did you get done today? Small counts.',
    channels: ['devlogs', 'bugs_of_the_week', 'shipped'],
    about: 'Screenshots of things that almost work. Applause for things that do.',
  },
  {
    path: 'frogs',
    name: 'FROGS',
    by: 'croakwood',
    channels: ['frogs', 'more_frogs', 'toads_welcome'],
    about: 'frogs',
  },
  {
    path: 'speedruns',
    name: 'Speedruns of Slow Games',
    by: 'odette',
    channels: ['records', 'routes'],
    about: 'Fishing any%. Letter-writing 100%. Sitting on a bench, glitchless.',
  },
  {
    path: 'lampwick-keepers',
    name: 'Lampwick Keepers',
    by: 'creator',
    game: 'lampwick-point',
    ask: 'How are the gulls today?',
    channels: ['logbook', 'gull_sightings', 'bugs', 'fan_art'],
    about: 'The official home of **Lampwick Point**. The lamp is on. Wipe your feet.',
  },
  {
    path: 'moss-cult',
    name: 'Moss Cult (not a cult)',
    by: 'mossy-pete',
    game: 'moss-and-marrow',
    channels: ['decks', 'moss_pictures'],
    about:
      'It is just a community about **Moss & Marrow**. Please take off your shoes and listen to the ground.',
  },
];

/**
 * Shared by addCommunities, which sets it back, and addChannel, which raises it before use, so the
 * first channel gets 4001.
 */
let lastChannelId = 0;

export function addCommunities(world: World, now: number) {
  const dice = new Dice('communities');
  // Without this, a second world filled in the same process would go on counting where the first
  // one stopped.
  lastChannelId = 4000;
  communities.forEach((text, index) => {
    const id = 201 + index;
    // Between 90 and 1400 days ago. The rolls happen in the order in which they are written, so
    // moving this line or adding a roll changes the values that follow.
    const added_on = now - dice.between(90, 1400) * DAY;
    const game = [...world.games.values()].find(({ slug }) => slug === text.game);
    // The link is kept on both sides: the game learns the community's id, and game_ids below lists
    // the game. Games must be added before communities, or neither side is set.
    if (game) game.community_id = id;
    world.communities.set(id, {
      id,
      name: text.name,
      path: text.path,
      owner_id: findUserByName(world, text.by)?.id ?? 2,
      game_ids: game ? [game.id] : [],
      description: writeDocument('community-description', text.about, added_on),
      post_placeholder_text: text.ask ?? '',
      is_verified: text.verified ?? false,
      member_count: dice.crowd(1400, 812_400),
      added_on,
      thumbnail: drawnPicture(`communities/${text.path}`, 'community-thumbnail', added_on, id),
      header: drawnPicture(`communities/${text.path}-header`, 'community-header', added_on, id),
      theme: themeOf(dice, 2000 + id),
      featured_background: frontpageOf(text, added_on),
      all_background: null,
    });
    // The index becomes sort, so channels show in the order of the text. The five of pixel-art get
    // the ids 4001 to 4005, and cozy-corner goes on with 4006.
    text.channels.forEach((title, sort) => {
      // Only titles with an underscore need a readable form: 'work_in_progress' gets 'Work in
      // progress', while 'finished' keeps null.
      const display_title = title.includes('_') ? withSpaces(title) : null;
      const background = backgroundOf(dice, added_on);
      addChannel(world, id, title, { sort, added_on, display_title, background });
    });
  });
  // Has to come after the loop, because it looks for a channel that the loop adds.
  addJam(world, now);
}

/** "palette_help" reads "Palette help". */
const withSpaces = (title: string) =>
  title.charAt(0).toUpperCase() + title.slice(1).replaceAll('_', ' ');

/** Small communities have no frontpage yet. */
const frontpageOf = ({ path, channels }: CommunityText, added_on: number): Picture | null =>
  channels.length < 3
    ? null
    : drawnPicture(`communities/${path}-header`, 'community-featured-background', added_on);

const channelScenes = ['lakePixel', 'blueWood', 'nightPixel', 'mintRace', 'dunes', 'greenPlanet'];

function backgroundOf(dice: Dice, added_on: number): Picture | null {
  // About three channels in ten have no background. They skip the roll for the scene as well, so
  // changing this chance also shifts the rolls of later channels and communities.
  if (dice.chance(0.3)) return null;
  return drawnPicture(`shots/${dice.pick(channelScenes)}`, 'channel-background', added_on);
}

/**
 * Lays parts over a set of defaults and stores the result in the world. Since parts come last they
 * win over every default, the id included. Without an added_on the channel gets 0, and it is
 * published and open unless told otherwise.
 */
export function addChannel(
  world: World,
  community_id: number,
  title: string,
  parts: Partial<Channel> = {},
): Channel {
  const channel: Channel = {
    id: ++lastChannelId,
    community_id,
    title,
    display_title: null,
    sort: 0,
    type: 'default',
    visibility: 'published',
    is_archived: false,
    added_on: 0,
    background: null,
    description: null,
    open: true,
    competition: null,
    ...parts,
  };
  world.channels.set(channel.id, channel);
  return channel;
}

/** One channel is a jam that runs right now, one was put away, one is not out yet. */
function addJam(world: World, now: number) {
  const channels = [...world.channels.values()];
  // Found by its title, which must match the one in the list of communities; if it is renamed
  // there, no jam and no extra channels are made.
  const jam = channels.find(({ title }) => title === 'tiny_jam_27');
  if (!jam) return;
  // Changes the stored channel in place, so its id, sort and background stay. The jam began two
  // days ago and ends in five, the seven days that its description promises, and voting goes on
  // for seven more.
  Object.assign(jam, {
    type: 'competition',
    display_title: 'Tiny Jam 27: “It was like this when I got here”',
    competition: {
      id: 71,
      starts_on: now - 2 * DAY,
      ends_on: now + 5 * DAY,
      voting_ends_on: now + 12 * DAY,
      entry_count: 318,
    },
    description: writeDocument(
      'community-channel-description',
      'Make a game in seven days. Any tool, any size, any goose.',
      now,
    ),
  } satisfies Partial<Channel>);
  const { community_id } = jam;
  // The community has four channels of its own, sorted 0 to 3, so 8 and 9 put these two at the
  // end.
  addChannel(world, community_id, 'tiny_jam_26', { is_archived: true, sort: 8 });
  addChannel(world, community_id, 'secret_plans', { visibility: 'draft', sort: 9 });
}

/**
 * Archived and draft channels are in the list too. The filter makes a new array, so sorting
 * doesn't touch the order of the world's map.
 */
export const channelsOf = (world: World, communityId: number): Channel[] =>
  [...world.channels.values()]
    .filter((channel) => channel.community_id === communityId)
    .sort((a, b) => a.sort - b.sort);

/**
 * Gives ['all'] to the owner, the stored perms to an accepted helper and an empty list to anybody
 * else, signed-out viewers included. Callers can therefore test the length to learn whether
 * somebody helps to run the community.
 */
export function communityPerms(world: World, user: User | undefined, community: Community) {
  if (!user) return [];
  if (community.owner_id === user.id) return ['all'];
  // An invitation that wasn't accepted yet has a null accepted_on and gives no rights.
  const mine = [...world.collaborators.values()].find(
    (row) =>
      row.resource === 'Community' &&
      row.resource_id === community.id &&
      row.user_id === user.id &&
      row.accepted_on !== null,
  );
  return mine?.perms ?? [];
}

/**
 * The short form, without the description and the games, which communityPageJson adds. Without a
 * viewer is_member is false and perms is empty.
 */
export function communityJson(world: World, community: Community, viewer?: User): JsonMap {
  return {
    id: community.id,
    name: community.name,
    path: community.path,
    post_placeholder_text: community.post_placeholder_text,
    is_verified: community.is_verified,
    member_count: community.member_count,
    is_member: viewer ? world.memberships.has(viewer.id, community.id) : false,
    added_on: community.added_on,
    perms: communityPerms(world, viewer, community),
    thumbnail: pictureJson(community.thumbnail),
    header: pictureJson(community.header),
    theme: community.theme,
    featured_background: pictureJson(community.featured_background),
    all_background: pictureJson(community.all_background),
    user_block: null,
  };
}

export function communityPageJson(world: World, community: Community, viewer?: User): JsonMap {
  // An id whose game is gone turns into an empty list, which flatMap removes, so the page shows
  // the games that are left.
  const games = community.game_ids.flatMap((id) => world.games.get(id) ?? []);
  return {
    ...communityJson(world, community, viewer),
    description_content: documentText(world, community.description, viewer),
    games: games.map((game) => gameJson(world, game, viewer)),
  };
}

export function channelJson(world: World, channel: Channel, viewer?: User): JsonMap {
  const community = world.communities.get(channel.community_id);
  // Any single permission is enough to count as running the community. The value is undefined when
  // the community isn't found, hence the Boolean below.
  const runs = community && communityPerms(world, viewer, community).length > 0;
  // In a closed channel perms.posting is true just for those who run the community. documentText
  // gives an empty string when there is no description, and that is sent as null.
  return {
    id: channel.id,
    community_id: channel.community_id,
    title: channel.title,
    display_title: channel.display_title,
    sort: channel.sort,
    type: channel.type,
    visibility: channel.visibility,
    is_archived: channel.is_archived,
    added_on: channel.added_on,
    background: pictureJson(channel.background),
    description_content: documentText(world, channel.description, viewer) || null,
    perms: { posting: channel.open || Boolean(runs) },
    competition: channel.competition && {
      ...channel.competition,
      added_on: channel.added_on,
      timezone: 'Europe/Lisbon',
      is_voting_enabled: true,
      has_community_voting: true,
      voting_type: 'overall',
      voting_user_restriction: 'users',
      has_awards: false,
      are_results_calculated: false,
      header: null,
    },
  };
}
