/*
 * Holds the hand-written texts of the games, turns them into full rows of the world, and turns
 * those rows into the JSON that a viewer gets. Filling goes from the texts through the age, stage
 * and media helpers into `world.games`; answering reads a row back and adds what depends on the
 * viewer, such as permissions and following. People must be in the world before the games, since
 * each developer is looked up by name.
 */
import type { JsonMap } from '../site/requests.ts';
import { Dice } from './dice.ts';
import { type Document, documentText, writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { findUserByName, type Theme, themeOf, type User, userJson } from './people.ts';
import { drawnPicture, drawnUrl, mediaUrl, type Picture, pictureJson } from './pictures.ts';
import { DAY } from './times.ts';

/**
 * The stored row. It holds the developer only as an id, and nothing about a viewer: gameJson works
 * out those parts anew for each answer.
 */
export interface Game {
  id: number;
  title: string;
  slug: string;
  developer_id: number;
  community_id: number | null;
  description: Document;
  thumbnail: Picture;
  header: Picture | null;
  theme: Theme;
  /** 1 complete, 2 early access, 3 none of them, 4 devlog */
  development_status: number;
  canceled: boolean;
  creation_tool: string;
  posted_on: number;
  modified_on: number;
  follower_count: number;
  comment_count: number;
  like_count: number;
  view_count: number;
  avg_rating: number;
  rating_count: number;
  /**
   * Comes from ageOf: 0 for an unrated game, otherwise 1 to 3.
   */
  velna_age: number;
  /** The developer's answers about the game's contents; 0 stands for "none". */
  ratings: Record<string, number>;
  has_adult_content: boolean;
  has_sales: boolean;
  media: GameMedia[];
}

/**
 * `kind` tells the two shapes apart, and gameMediaJson branches on it to choose the fields it
 * sends. Both shapes share one range of ids within a game.
 */
export type GameMedia =
  | { kind: 'image'; id: number; caption: string; picture: Picture }
  /** `url` is the id of a video on YouTube. */
  | { kind: 'video'; id: number; description: string; url: string; thumbnail: string };

/**
 * The part of a game that is written by hand. addGames fills in the rest: ids, dates and counts,
 * and defaults for the optional fields left out here.
 */
interface GameText {
  slug: string;
  title: string;
  /**
   * The username of the developer, which addGames resolves with findUserByName. A name that is not
   * found makes user 1 the developer.
   */
  by: string;
  about: string;
  /**
   * Names of drawings, in the order in which they are shown. The first one gets the game's title
   * as its caption.
   */
  shots: string[];
  tool?: string;
  /**
   * The name of a drawing under `films/`. It serves both as the trailer's thumbnail and as the
   * source of its video id; without it the game has no trailer.
   */
  film?: string;
  /** Complete, unless it says so. */
  stage?: 'early access' | 'devlog' | 'canceled';
  mature?: boolean;
  /** Its makers never said for whom it is. */
  isUnrated?: boolean;
  adultsOnly?: boolean;
  hasNoHeader?: boolean;
  answers?: Record<string, number>;
}

/**
 * The position in this list decides a game's id and whether it has sales. Put new games at the
 * end: one inserted earlier would shift the ids of all that follow, along with the ids of their
 * media. The slugs also name the drawings of the thumbnail and header, and encounters.ts looks up
 * `hexwright` by its slug.
 */
const games: GameText[] = [
  {
    slug: 'lampwick-point',
    title: 'Lampwick Point',
    by: 'creator',
    tool: 'String Engine',
    film: 'films/lamp-at-night',
    shots: ['shots/lighthouse', 'shots/lighthouseDawn', 'titles/lampwick', 'desk/gull-trouble'],
    about: `
You keep the lamp lit. That is the whole job. The sea has **other ideas**.

# What you do all day

- Polish the lens until you can see your own regrets
- Write the log, truthfully or otherwise
- Feed one (1) gull. Only one. They talk to each other.

# What people say

> It made me miss a place I have never been.

> The gull took my hat and I let it.

About four hours long, or forty years, depending on how you feel about fog.`,
  },
  {
    slug: 'moss-and-marrow',
    stage: 'early access',
    title: 'Moss & Marrow',
    by: 'mossy-pete',
    film: 'films/firefly-grove',
    shots: ['shots/mushrooms', 'shots/goldenWood', 'shots/blueWood', 'desk/mushroom-physics'],
    answers: { velna_fantasy_violence: 1 },
    about: `
A deck-builder in which your deck **grows**. Plant a card, water it, come back three turns later. It has opinions now.

Every run is a walk through a wood that remembers you. Art by @petra_k.

| The final boss is the compost heap.`,
  },
  {
    slug: 'tin-orbit',
    stage: 'devlog',
    title: 'Tin Orbit',
    by: 'grizzlegames',
    shots: ['shots/space', 'shots/greenPlanet', 'shots/spacePixel'],
    about: `
You are a very small robot with a very large bin bag. Clean up space. Do not ask who left it like this.

1. Grab junk
2. Sell junk
3. Become slightly less small`,
  },
  {
    slug: 'last-boat-home',
    title: 'Last Boat Home',
    by: 'nimbus_nell',
    shots: ['shots/ferry', 'shots/lakePixel'],
    about: `
Eleven strangers, one night boat, no signal. Talk to them or look out of the window. Both are good choices.

Plays in about 80 minutes, which is how long the crossing takes.`,
  },
  {
    slug: 'goblin-tax-season',
    title: 'Goblin Tax Season',
    by: 'bram_the_lamb',
    tool: 'Papercut',
    film: 'films/goblin-office',
    shots: ['shots/dungeon', 'shots/crypt', 'desk/boss-plan'],
    answers: { velna_fantasy_violence: 2, velna_humor: 1, velna_gambling: 1 },
    about: `
It is the third of Smeltember and the **dungeon has not filed its returns**.

Fight through nine floors of receipts. Claim back your torches. Find out what "miscellaneous bones" means.`,
  },
  {
    slug: 'sundial-kids',
    stage: 'early access',
    title: 'Sundial Kids',
    by: 'tariq-makes',
    shots: ['shots/dunes', 'shots/platformer', 'shots/nightPlatformer'],
    about: `
A platformer that plays differently at noon and at dusk, because your shadow is a **second player**.

Arabic and English, with proper right-to-left menus, which took longer than the game.`,
  },
  {
    slug: 'pigeon-parcel-repeat',
    stage: 'devlog',
    title: 'Pigeon, Parcel, Repeat',
    by: 'vixenware',
    shots: ['shots/rooftops', 'shots/arcadePixel'],
    about: `
Deliver parcels. Be a pigeon. There is a button for looking confused and you will use it a lot.`,
  },
  {
    slug: 'pockets-of-the-deep',
    title: '海底的小口袋 · Pockets of the Deep',
    by: 'lin-wei',
    film: 'films/deep-dive',
    shots: ['shots/reef', 'shots/trench'],
    about: `
一只寄居蟹，许多口袋，一整片海。

A hermit crab explores the sea one pocket at a time. Each shell is a new way to move. Some shells are already taken; please knock.`,
  },
  {
    slug: 'cat-onsen',
    isUnrated: true,
    title: '猫の温泉物語 Cat Onsen Story',
    by: 'hana-mochizuki',
    shots: ['shots/blossomLake', 'shots/millSpring'],
    about: `
猫のための小さな温泉を切り盛りしましょう。お湯の温度、タオル、そして貫禄のある常連さん。

Run a small hot spring for cats. They will not thank you. They will come back every evening, which is the same thing.`,
  },
  {
    slug: 'neon-rinse',
    adultsOnly: true,
    title: 'Neon Rinse',
    by: 'sable',
    film: 'films/rainy-laundry',
    shots: ['shots/laundry', 'shots/arcadePixel'],
    answers: { velna_language: 1, velna_alcohol: 1 },
    about: `
A night shift at the last launderette in the city. People leave things in their pockets. You are **not** supposed to read them.`,
  },
  {
    slug: 'small-gods-allotment',
    title: 'Small Gods of the Allotment',
    by: 'marisol',
    shots: ['shots/farm', 'shots/autumnFarm'],
    about: `
Behind the bean poles live nine gods, none taller than a watering can. They are jealous of each other and very fond of courgettes.

Plant, pray, apologise, repeat.`,
  },
  {
    slug: 'hexwright',
    title: 'Hexwright',
    by: 'ravi_renders',
    shots: ['shots/island', 'shots/nightIsland', 'shots/snowIsland', 'shots/lavaIsland'],
    about: `
Build an island one tile at a time. The sea keeps the ones you drop.

No score, no timer, one button for putting the sun where you want it.`,
  },
  {
    slug: 'boo-and-borrow',
    title: 'Boo & Borrow',
    by: 'foxglove',
    mature: true,
    shots: ['shots/hauntedHill'],
    answers: { velna_fantasy_violence: 2, velna_bloodshed: 1, velna_alcohol: 2 },
    about: `
A haunted library where every overdue book has come back for **you**. Scary in the way that a polite letter is scary.`,
  },
  {
    slug: 'marmalade',
    title:
      'The Thoroughly Documented Adventures of Bartholomew Quillfeather and the Clockwork Marmalade Conspiracy: Director’s Breakfast Edition',
    by: 'delphine',
    shots: ['shots/mill', 'shots/castle'],
    about: `
Yes, that is the title. No, it does not fit anywhere.

A detective story in nine jars.`,
  },
  {
    slug: 'inn-of-last-snow',
    title: 'Inn of the Last Snow',
    by: 'theo',
    film: 'films/snowed-in',
    shots: ['shots/cabin', 'shots/snowIsland'],
    about: `
Keep the fire going, keep the soup going, keep the guests from finding out about each other.`,
  },
  {
    slug: 'hay-velocity',
    title: 'HAY VELOCITY',
    by: 'grizzlegames',
    film: 'films/hay-drift',
    shots: ['shots/hayRace', 'shots/mintRace'],
    about: `
It is a hay cart. It goes 300. There are no horses and **no questions**.`,
  },
  {
    slug: 'rust-choir',
    title: 'Rust Choir',
    by: 'beep-machine',
    shots: ['shots/walker', 'shots/walkerFog', 'titles/choir'],
    answers: { velna_fantasy_violence: 1 },
    about: `
Old machines walk the plain and hum. Learn their songs. Hum back. Do **not** hum the one from floor three.`,
  },
  {
    slug: 'toad-notary',
    stage: 'canceled',
    hasNoHeader: true,
    title: 'Toad Notary',
    by: 'toadmin',
    shots: ['shots/tentMint', 'desk/soggy-level'],
    about: `
Stamp things. Witness things. Sit very still.

Legally binding in three ponds.`,
  },
];

/**
 * Every key a game's ratings have, so that each game answers all thirteen questions. An answer in
 * a text must use one of these names with the prefix, such as `velna_humor`; under another name it
 * would be left out of the ratings but would still count in ageOf.
 */
const answerKeys = [
  'cartoon_violence',
  'fantasy_violence',
  'realistic_violence',
  'bloodshed',
  'sexual_violence',
  'alcohol',
  'drugs',
  'tobacco',
  'nudity',
  'sexual_themes',
  'language',
  'humor',
  'gambling',
].map((key) => `velna_${key}`);

/**
 * Translates the stage of a text into the two fields of the row that express it. A canceled game
 * has no status number of its own: it gets 3 and the separate flag. addGames spreads the chosen
 * entry into the row, so the keys here must be named as in Game.
 */
const stages = {
  complete: { development_status: 1, canceled: false },
  'early access': { development_status: 2, canceled: false },
  devlog: { development_status: 4, canceled: false },
  canceled: { development_status: 3, canceled: true },
};

/**
 * The first rule that fits wins, so an unrated game stays at 0 whatever else its text says, and a
 * mature one gets 3. Otherwise the number of answers decides, not how strong they are: Neon Rinse
 * has two and gets 2, while Moss & Marrow has one and gets 1. `adultsOnly` plays no part here; it
 * ends up in `has_adult_content`.
 */
function ageOf({ isUnrated, mature, answers = {} }: GameText): number {
  if (isUnrated) return 0;
  if (mature) return 3;
  return Object.keys(answers).length > 1 ? 2 : 1;
}

/**
 * Makes one row per text. The numbers that no text gives come from a single Dice shared by all the
 * games, while dates are counted back from `now`. Comment counts start at zero because
 * World.addComment raises them as comments come in.
 */
export function addGames(world: World, now: number) {
  const dice = new Dice('games');
  games.forEach((text, index) => {
    // The first game is 501 and Hexwright, the twelfth, is 512. Users can have the same numbers,
    // which does no harm because each kind of record has its own map.
    const id = 501 + index;
    // At least 40 days back, while `modified_on` lies at most 30 days back, so that a game is
    // never changed before it was posted.
    const posted_on = now - dice.between(40, 900) * DAY;
    const developer = findUserByName(world, text.by);
    const answers = text.answers ?? {};
    world.games.set(id, {
      id,
      title: text.title,
      slug: text.slug,
      developer_id: developer?.id ?? 1,
      community_id: null,
      description: writeDocument('game-description', text.about, posted_on),
      thumbnail: drawnPicture(`games/${text.slug}`, 'game-thumbnail', posted_on, id),
      header: text.hasNoHeader
        ? null
        : drawnPicture(`games/${text.slug}-header`, 'game-header', posted_on, id),
      theme: themeOf(dice, 1000 + id),
      creation_tool: text.tool ?? dice.pick(['Teapot 2D', 'Hand-rolled', 'Papercut', 'Moth']),
      posted_on,
      modified_on: now - dice.between(1, 30) * DAY,
      follower_count: dice.crowd(900, 2_431_007),
      comment_count: 0,
      like_count: dice.crowd(400, 90_000),
      view_count: dice.crowd(9000, 9_000_000),
      avg_rating: dice.between(62, 99),
      rating_count: dice.crowd(80, 20_000),
      velna_age: ageOf(text),
      ratings: Object.fromEntries(answerKeys.map((key) => [key, answers[key] ?? 0])),
      has_adult_content: text.adultsOnly ?? false,
      ...stages[text.stage ?? 'complete'],
      has_sales: index % 4 === 1,
      media: mediaOf(text, id, posted_on),
    });
  });
}

/**
 * Builds the gallery of one game, with ids made from the game's own: game 501 has images 5010,
 * 5011 and so on, and its trailer is 5019. That leaves room for nine images beside a trailer. An
 * eleventh image would take 5020, which is the first id of game 502.
 */
function mediaOf({ shots, film, title }: GameText, gameId: number, added_on: number): GameMedia[] {
  const images = shots.map((shot, i): GameMedia => {
    const picture = drawnPicture(shot, 'game-screenshot', added_on, gameId);
    // Only the first image has a caption; the others get an empty string rather than null, because
    // the type asks for a string.
    return { kind: 'image', id: gameId * 10 + i, caption: i === 0 ? title : '', picture };
  });
  if (!film) return images;
  // The id of the video is the film's name without its folder, cut to eleven characters, the
  // length of an id on YouTube. So `films/lamp-at-night` becomes `lamp-at-nig`.
  const video: GameMedia = {
    kind: 'video',
    id: gameId * 10 + 9,
    description: 'Trailer',
    url: film.replace('films/', '').slice(0, 11),
    thumbnail: drawnUrl(film),
  };
  // The trailer goes first although its id is the highest, so the order of the gallery comes from
  // the array and not from the ids.
  return [video, ...images];
}

/**
 * What a user may do with a game: nothing for a visitor who is not logged in, `all` for the
 * developer, and for others the permissions in their row as a collaborator. Being the developer is
 * checked before the rows, so a developer needs no row.
 */
export function permissionsOf(world: World, user: User | undefined, game: Game): string[] {
  if (!user) return [];
  if (game.developer_id === user.id) return ['all'];
  const mine = [...world.collaborators.values()].find(
    (row) => row.resource === 'Game' && row.resource_id === game.id && row.user_id === user.id,
  );
  // A row without `accepted_on` is an invitation that is still open, and it grants nothing until
  // it is accepted.
  return mine?.accepted_on ? mine.perms : [];
}

/**
 * The game as lists and other records show it, without the description. Without a viewer it still
 * works: `can_user_rate` and `is_following` are false and `perms` is empty. The ratings are spread
 * into the top level, so each answer becomes a field such as `velna_humor` beside `velna_age`. The
 * follower count is the stored number, so it does not follow from the links in `gameFollows`.
 */
export function gameJson(world: World, game: Game, viewer?: User): JsonMap {
  // Can be undefined when the id has no user. The answer then has an empty `web_site`, and its
  // `developer` drops out once it is written as JSON.
  const developer = world.users.get(game.developer_id);
  return {
    id: game.id,
    title: game.title,
    slug: game.slug,
    path: game.slug,
    img_thumbnail: mediaUrl(game.thumbnail.file),
    has_animated_thumbnail: false,
    media_count: game.media.length,
    follower_count: game.follower_count,
    comment_count: game.comment_count,
    ratings_enabled: true,
    referrals_enabled: false,
    modified_on: game.modified_on,
    posted_on: game.posted_on,
    published_on: game.posted_on,
    status: 1,
    development_status: game.development_status,
    canceled: game.canceled,
    can_user_rate: viewer !== undefined && viewer.id !== game.developer_id,
    is_following: viewer ? world.gameFollows.has(viewer.id, game.id) : false,
    has_adult_content: game.has_adult_content,
    should_show_ads: false,
    like_count: game.like_count,
    sites_enabled: false,
    creation_tool: 'Other',
    creation_tool_other: game.creation_tool,
    creation_tool_human: game.creation_tool,
    web_site: developer?.web_site ?? '',
    bundle_only: false,
    comments_enabled: true,
    avg_rating: game.avg_rating,
    rating_count: game.rating_count,
    velna_age: game.velna_age,
    ...game.ratings,
    ads_enabled: false,
    has_sales: game.has_sales,
    has_active_builds: true,
    is_listable: true,
    is_locked: false,
    perms: permissionsOf(world, viewer, game),
    developer: developer && userJson(world, developer, viewer),
    theme: game.theme,
    thumbnail_media_item: pictureJson(game.thumbnail),
    header_media_item: pictureJson(game.header),
  };
}

/**
 * Adds the description for the game's own page. The viewer goes along to documentText as well,
 * since names and invites inside a text can look different to different people.
 */
export function gamePageJson(world: World, game: Game, viewer?: User): JsonMap {
  return {
    ...gameJson(world, game, viewer),
    description_content: documentText(world, game.description, viewer),
  };
}

/**
 * Keeps the order of the row, so a trailer comes before the images. The pictures are wrapped by
 * pictureJson, while a video has only the address of its thumbnail.
 */
export function gameMediaJson(game: Game): JsonMap[] {
  return game.media.map((item) => {
    // Media have no date of their own here; they all carry the day on which the game was posted.
    const common = { id: item.id, game_id: game.id, posted_on: game.posted_on, status: 1 };
    return item.kind === 'image'
      ? {
          ...common,
          media_type: 'image',
          caption: item.caption,
          media_item: pictureJson(item.picture),
        }
      : {
          ...common,
          media_type: 'video',
          type: 'youtube',
          url: item.url,
          description: item.description,
          img_thumbnail: item.thumbnail,
        };
  });
}
