import type { EmberlitPost, StoreModel } from '@/models';
import type { ReportTarget } from '@/pages/posts';

type ReportContextOption = readonly [key: string, label: string];

export interface ReportReason {
  key: string;
  label: string;
  /** Asks where what was stolen comes from, or who is played. */
  sourcePrompt?: string;
  contextOptions?: readonly ReportContextOption[];
}

const spam: ReportReason = { key: 'spam', label: 'It is spam or unwanted commercial content' };
const hateful: ReportReason = {
  key: 'abuse',
  label: 'It is hate speech or contains graphic content',
};
const explicit: ReportReason = {
  key: 'explicit',
  label: 'It is pornographic or contains sexually explicit material',
};
const harassment: ReportReason = { key: 'harassment', label: 'It is harassment or bullying' };
const other: ReportReason = { key: 'other', label: 'Other' };

const userWorks = [
  ['user/posts', 'Posts'],
  ['user/comments', 'Comments'],
] as const;
const describedBelow = ['other', 'Other (please describe below)'] as const;

const reasons = {
  Game: [
    spam,
    { key: 'abuse', label: 'Incorrect maturity rating for the content in the game' },
    explicit,
    {
      key: 'stolen',
      label: 'Game does not belong to this developer',
      sourcePrompt: 'Tell us where this game was stolen from',
    },
    {
      key: 'no-info',
      label:
        'No information on game page (no screenshots, sparse description, placeholder page, etc.)',
    },
    { key: 'malware', label: 'Virus or other form of malware' },
    other,
  ],
  Post: [
    spam,
    hateful,
    explicit,
    harassment,
    {
      key: 'stolen',
      label: 'Content in this post does not belong to the author',
      sourcePrompt: 'Tell us where content in this post was stolen from',
    },
    other,
  ],
  Comment: [spam, hateful, explicit, harassment, other],
  Community: [
    spam,
    { key: 'abuse', label: 'Encourages posting of hate speech or graphic content' },
    {
      key: 'harassment',
      label: 'This community is used to create targeted harassment or bullying',
    },
    { key: 'no-moderation', label: 'This community is not actively moderated by its moderators' },
    other,
  ],
  User: [
    {
      key: 'spam',
      label: 'Spammer',
      contextOptions: [
        ...userWorks,
        ['user/games', 'Games'],
        ['user/chat', 'Chat Messages'],
        ['user/bio', 'Bio'],
        ['user/website', 'Website'],
        describedBelow,
      ],
    },
    {
      key: 'explicit',
      label: 'Profile or username contains explicit or sensitive material',
      contextOptions: [
        ['user/header', 'Header'],
        ['user/avatar', 'Avatar'],
        ['user/name', 'Username or display name'],
        ...userWorks,
        ['user/chat', 'Chat Messages'],
        ['user/bio', 'Bio'],
        ['user/website', 'Website or socials'],
        describedBelow,
      ],
    },
    {
      key: 'harassment',
      label: 'This user is harassing or bullying others',
      contextOptions: [
        ...userWorks,
        ['user/chat', 'Chat Messages'],
        ['user/bio', 'Bio'],
        describedBelow,
      ],
    },
    {
      key: 'impersonation',
      label: 'Impersonating',
      sourcePrompt: 'Tell us which person this user is impersonating',
    },
    other,
  ],
} satisfies Record<string, ReportReason[]>;

export interface ReportData {
  resourceName: keyof typeof reasons;
  resource: StoreModel;
  reasons: readonly ReportReason[];
}

export function reportDataFor(target: ReportTarget): ReportData {
  const { game, post, comment, community, user } = target;
  const found =
    (game && (['Game', game] as const)) ||
    (post && (['Post', post] as const)) ||
    (comment && (['Comment', comment] as const)) ||
    (community && (['Community', community] as const)) ||
    (user && (['User', user] as const));
  if (!found) throw new Error('Resource has no reasons defined.');
  const [resourceName, ref] = found;
  const all: readonly ReportReason[] = reasons[resourceName];
  const mayBeExplicit = post !== undefined && !game && isAmongAdults(post.peek());
  return {
    resourceName,
    resource: ref.peek(),
    reasons: mayBeExplicit ? all.filter(({ key }) => key !== 'explicit') : all,
  };
}

const ADULTS = 3;

/** Whether a post is shown only on the page of a game for adults, where it may have such content. */
function isAmongAdults(post: EmberlitPost): boolean {
  return (
    post.game.peek()?.velnaAge === ADULTS &&
    !post.postToUserProfile &&
    post.communities.peek().length === 0
  );
}
