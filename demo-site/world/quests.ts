import type { JsonMap } from '../site/requests.ts';
import type { World } from './index.ts';
import type { User } from './people.ts';
import { drawnPicture, type Picture, pictureJson } from './pictures.ts';
import { stickerJson } from './stickers.ts';
import { DAY, HOUR } from './times.ts';

export type Deed = 'comment' | 'follow' | 'invite' | 'join' | 'like' | 'post' | 'start' | 'sticker';

interface QuestObjective {
  title: string;
  /** How its bar is drawn. */
  bar: 'segmented' | 'continuous';
  /** The kind of deed that counts towards it. */
  deed: Deed;
  /** Progress to reach. */
  max: number;
  is_optional?: boolean;
  sticker_id?: number;
}

export interface Quest {
  id: number;
  title: string;
  description: string;
  series: string;
  series_display_name: string;
  repeat_type: string;
  avatar: Picture;
  header: Picture;
  started_on: number;
  ends_on: number | null;
  objectives: QuestObjective[];
  rewards: QuestReward[];
  stages: [current: number, total: number];
  begins: Beginning;
}

export interface QuestReward {
  id: number;
  type: number;
  name: string;
  amount: number;
  media: Picture | null;
  is_secret: boolean;
  sticker_id?: number;
  trophy_id?: number;
}

/** Where everybody is in a quest before they do anything; `accepted`: it waits for their first deed. */
type Beginning = 'offered' | 'accepted' | 'begun' | 'done' | 'collected' | 'over';

/** How far somebody is in one quest. */
export interface QuestProgress {
  accepted: boolean;
  ticks: number[];
  claimed: boolean;
  seen: boolean;
}

interface QuestText {
  title: string;
  description: string;
  series: string;
  badge: string;
  scene: string;
  objectives: QuestObjective[];
  coins: number;
  charge?: number;
  pack?: string;
  /** Three of these, and nobody is told before. */
  secretSticker?: number;
  trophy?: number;
  stages?: Quest['stages'];
  begins?: Beginning;
}

const seriesNames: Record<string, [name: string, repeat: string]> = {
  daily: ['Daily Quest', 'daily'],
  'weekly-quest': ['Weekly Quest', 'weekly'],
  'hello-world': ['Getting Started', ''],
  lighthouse: ['Lighthouse Stories', ''],
  harvest: ['Harvest Days', ''],
};

const quests: QuestText[] = [
  {
    title: 'Say Something Nice',
    description: 'Leave a kind comment on a post. It costs nothing and lasts all day.',
    series: 'daily',
    badge: 'kind-words',
    scene: 'blossomLake',
    objectives: [{ title: 'Write 3 comments', deed: 'comment', bar: 'segmented', max: 3 }],
    coins: 30,
  },
  {
    title: 'Feed the Slime',
    description: 'The slime eats likes. It’s not picky, but it’s always hungry.',
    series: 'daily',
    badge: 'feed-the-slime',
    scene: 'goldenWood',
    objectives: [{ title: 'Like 5 posts', deed: 'like', bar: 'segmented', max: 5 }],
    coins: 25,
    charge: 1,
  },
  {
    title: 'Sticker Patrol',
    description: 'Something out there needs a frog on it.',
    series: 'daily',
    badge: 'bug-hunter',
    scene: 'tentMint',
    objectives: [
      {
        title: 'Place a Frog (Approved)',
        deed: 'sticker',
        bar: 'segmented',
        max: 1,
        sticker_id: 605,
      },
    ],
    coins: 20,
  },
  {
    title: 'The Long Way Around',
    description:
      'See a bit of everything this week. There’s treasure at the end. There’s always treasure at the end.',
    series: 'weekly-quest',
    badge: 'treasure-hunt',
    scene: 'dunes',
    objectives: [
      { title: 'Set off', deed: 'start', bar: 'segmented', max: 1 },
      { title: 'Like 30 posts', deed: 'like', bar: 'continuous', max: 30 },
      { title: 'Follow 3 people', deed: 'follow', bar: 'segmented', max: 3 },
      { title: 'Bring a friend', deed: 'invite', bar: 'segmented', max: 1, is_optional: true },
    ],
    coins: 250,
    pack: 'hero-stuff',
  },
  {
    title: 'Your First Steps',
    description: 'New here? Take this. It’s dangerous to go without a profile picture.',
    series: 'hello-world',
    badge: 'first-steps',
    scene: 'castle',
    objectives: [
      { title: 'Join a community', deed: 'join', bar: 'segmented', max: 1 },
      { title: 'Like a post', deed: 'like', bar: 'segmented', max: 1 },
      { title: 'Write a post', deed: 'post', bar: 'segmented', max: 1 },
    ],
    coins: 100,
    pack: 'pond-life',
  },
  {
    title: 'Sign the Guest Book',
    description: 'Say that you were here. That’s it. That’s the whole quest.',
    series: 'lighthouse',
    badge: 'night-owl',
    scene: 'castle',
    objectives: [{ title: 'Sign your name', deed: 'start', bar: 'segmented', max: 1 }],
    coins: 120,
    charge: 2,
    pack: 'pantry',
    begins: 'offered',
  },
  {
    title: 'The Lamp Must Stay Lit',
    description: 'Somebody has to look after the lighthouse. You’ve been doing so well.',
    series: 'lighthouse',
    badge: 'survivor',
    scene: 'blossomLake',
    objectives: [
      { title: 'Follow a keeper', deed: 'follow', bar: 'segmented', max: 1 },
      { title: 'Write 10 comments by lamplight', deed: 'comment', bar: 'segmented', max: 10 },
    ],
    coins: 75,
    secretSticker: 601,
    trophy: 3,
    stages: [3, 5],
    begins: 'done',
  },
  {
    title: 'Gull Census',
    description: 'There were eleven gulls. Thank you for counting.',
    series: 'lighthouse',
    badge: 'high-score',
    scene: 'dunes',
    objectives: [{ title: 'Like 11 gulls', deed: 'like', bar: 'continuous', max: 11 }],
    coins: 40,
    begins: 'collected',
  },
  {
    title: 'The Great Turnip Rush',
    description: 'The turnips have left town.',
    series: 'harvest',
    badge: 'treasure-hunt',
    scene: 'goldenWood',
    objectives: [{ title: 'Write 4 posts', deed: 'post', bar: 'segmented', max: 4 }],
    coins: 90,
    begins: 'over',
  },
];

export function addQuests(world: World, now: number) {
  quests.forEach((text, index) => {
    const id = 1001 + index;
    const [series_display_name = '', repeat_type = ''] = seriesNames[text.series] ?? [];
    const begins = text.begins ?? (text.series === 'weekly-quest' ? 'offered' : 'begun');
    const lasts: Record<string, number> = { daily: 9 * HOUR, 'weekly-quest': 4 * DAY };
    const ends = begins === 'over' ? -2 * DAY : (lasts[text.series] ?? 0);
    const reward = (type: number, name: string, amount: number, picture?: string): QuestReward => ({
      id: id * 10 + type,
      type,
      name,
      amount,
      media: picture ? drawnPicture(picture, 'quest-reward', now, id) : null,
      is_secret: false,
    });
    const secret = text.secretSticker && {
      ...reward(1, 'Something secret', 3),
      is_secret: true,
      sticker_id: text.secretSticker,
    };
    const trophy = text.trophy && {
      ...reward(2, 'Up Too Late', 1, 'badges/night-owl'),
      trophy_id: text.trophy,
    };
    world.quests.set(id, {
      id,
      title: text.title,
      description: text.description,
      series: text.series,
      series_display_name,
      repeat_type,
      avatar: drawnPicture(`badges/${text.badge}`, 'quest-avatar', now, id),
      header: drawnPicture(`shots/${text.scene}`, 'quest-header', now, id),
      started_on: now - 15 * HOUR,
      ends_on: ends ? now + ends : null,
      objectives: text.objectives,
      rewards: [
        reward(7, 'Coins', text.coins),
        ...(text.charge ? [reward(6, 'Sticker charge', text.charge)] : []),
        ...(text.pack ? [reward(8, 'Sticker pack', 1, `packs/${text.pack}`)] : []),
        ...(secret ? [secret] : []),
        ...(trophy ? [trophy] : []),
      ],
      stages: text.stages ?? [1, 1],
      begins,
    });
  });
}

const periods: Record<string, number> = { daily: DAY, weekly: 7 * DAY };

/** Quests that repeat begin anew, for everybody, when they end. */
export function renewQuests(world: World, now: number) {
  for (const quest of world.quests.values()) {
    const period = periods[quest.repeat_type];
    if (!period || !quest.ends_on || quest.ends_on > now) continue;
    quest.started_on = now - ((now - quest.ends_on) % period);
    quest.ends_on = quest.started_on + period;
    if (quest.begins === 'begun') quest.begins = 'accepted';
    for (const key of world.questProgress.keys()) {
      if (key.endsWith(`/${quest.id}`)) world.questProgress.delete(key);
    }
  }
}

/** Who joined after a quest had begun starts it from nothing. */
const cameLater = (world: World, userId: number, quest: Quest): boolean =>
  (world.users.get(userId)?.created_on ?? 0) > quest.started_on;

/** Nobody is shown what was over before they came. */
export const questsOf = (world: World, userId: number): Quest[] =>
  [...world.quests.values()].filter(
    (quest) =>
      ['offered', 'accepted', 'begun'].includes(quest.begins) || !cameLater(world, userId, quest),
  );

export function progressOf(world: World, userId: number, quest: Quest): QuestProgress {
  const key = `${userId}/${quest.id}`;
  let progress = world.questProgress.get(key);
  if (!progress) {
    const { begins } = quest;
    const isNew = cameLater(world, userId, quest);
    const hasBegun = begins !== 'offered' && begins !== 'accepted';
    const isDone = !isNew && (begins === 'done' || begins === 'collected');
    const ticks = quest.objectives.map(({ max }, i) =>
      isDone ? max : i === 0 && !isNew && hasBegun ? Math.floor(max / 2) : 0,
    );
    progress = {
      accepted: begins !== 'offered',
      ticks,
      claimed: isDone && begins === 'collected',
      seen: begins === 'collected' || begins === 'over',
    };
    world.questProgress.set(key, progress);
  }
  return progress;
}

/** Counts something that somebody did towards the quests that they have taken on. */
export function countDeed(world: World, userId: number, deed: Deed) {
  for (const quest of questsOf(world, userId)) {
    const progress = progressOf(world, userId, quest);
    if (!progress.accepted) continue;
    quest.objectives.forEach((objective, i) => {
      if (objective.deed !== deed) return;
      progress.ticks[i] = Math.min(objective.max, (progress.ticks[i] ?? 0) + 1);
    });
  }
}

export const isComplete = (quest: Quest, { ticks }: QuestProgress): boolean =>
  quest.objectives.every(({ max, is_optional }, i) => is_optional || (ticks[i] ?? 0) >= max);

const objectiveTypes: Partial<Record<Deed, string>> = {
  start: 'quest-start',
  invite: 'invite-friend',
};

export function questJson(world: World, quest: Quest, viewer: User): JsonMap {
  const progress = progressOf(world, viewer.id, quest);
  const done = isComplete(quest, progress);
  const needed = quest.objectives.reduce((sum, { max }) => sum + max, 0);
  const reached = progress.ticks.reduce((sum, ticks) => sum + ticks, 0);
  return {
    id: quest.id,
    status: quest.begins === 'over' ? 0 : progress.accepted ? 1 : 2,
    started_on: quest.started_on,
    avatar: pictureJson(quest.avatar),
    header: pictureJson(quest.header),
    title: quest.title,
    description: quest.description,
    description_content: '',
    series: quest.series,
    series_display_name: quest.series_display_name,
    repeat_type: quest.repeat_type,
    ends_on: quest.ends_on,
    completion_state: done ? 2 : reached > 0 ? 1 : 0,
    progress_percent: Math.floor((reached * 100) / needed),
    is_new: !progress.seen,
    has_activity: done && !progress.claimed,
    objectives: quest.objectives.map((objective, sort) => {
      const ticks = progress.ticks[sort] ?? 0;
      const sticker = objective.sticker_id && world.stickers.get(objective.sticker_id);
      return {
        status: ticks >= objective.max ? 2 : progress.accepted ? 1 : 0,
        current_progress_ticks: ticks,
        max_progress_ticks: objective.max,
        has_unclaimed_rewards: done && ticks >= objective.max && !progress.claimed,
        stickers_to_place: sticker ? [stickerJson(world, sticker, viewer)] : [],
        title: objective.title,
        is_optional: objective.is_optional ?? false,
        type: objectiveTypes[objective.deed] ?? objective.deed,
        progress_visualization_type: objective.bar,
        sort,
      };
    }),
    current_stage: quest.stages[0],
    total_stages: quest.stages[1],
    rewards: quest.rewards.map(({ media, sticker_id, trophy_id, ...reward }) => ({
      ...reward,
      objective_id: 0,
      is_condensed: false,
      media: pictureJson(media),
    })),
  };
}
