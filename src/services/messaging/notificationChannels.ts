/*
 * Lists the kinds of notifications that people can tell apart and switch off one by one in the
 * settings of Android. It is plain data: `createNotificationChannels` hands each entry to the
 * platform, and a notification then names its channel by id, as chat messages do with
 * `private_messages`. Names and descriptions are texts that users read there.
 */
import type { NotificationChannel } from '@/platform/notificationChannels';

/**
 * Ids must stay as they are: Android drops a notification whose channel doesn't exist, and a
 * renamed id makes a new channel without the user's choices. Once a channel exists, the app can
 * still change its name and description, but a higher importance given here has no effect on that
 * device. Taking an entry out doesn't delete the channel where it was already created. Only
 * `moderation` is silent and below the highest importance.
 */
export const pushNotificationChannels: readonly NotificationChannel[] = [
  {
    id: 'private_messages',
    name: 'Chat messages',
    description: 'When someone sends you a chat message.',
    importance: 'max',
  },
  {
    id: 'follows',
    name: 'New followers',
    description: 'When someone follows you or one of your games.',
    importance: 'max',
  },
  {
    id: 'mentions',
    name: 'Mentions',
    description: "When you're mentioned through a @mention.",
    importance: 'max',
  },
  {
    id: 'comments',
    name: 'Comments',
    description: 'When someone comments on something you posted.',
    importance: 'max',
  },
  {
    id: 'likes',
    name: 'Likes',
    description: 'When someone likes something you posted.',
    importance: 'max',
  },
  {
    id: 'friend_requests',
    name: 'Friend requests',
    description: 'When someone sends you a friend request.',
    importance: 'max',
  },
  {
    id: 'invites',
    name: 'Invites',
    description: "When you're invited to collaborate on something.",
    importance: 'max',
  },
  {
    id: 'followed',
    name: 'Posts from people you follow',
    description: 'New posts from stuff you follow.',
    importance: 'max',
  },
  {
    id: 'recommendations',
    name: 'Suggestions',
    description: "Posts you haven't seen yet that we think you'll like.",
    importance: 'max',
  },
  {
    id: 'sales',
    name: 'Marketplace',
    description: 'When someone buys one of your games.',
    importance: 'max',
  },
  {
    id: 'quests',
    name: 'Quests',
    description: 'When a quest is updated or a new one is added.',
    importance: 'max',
  },
  {
    id: 'custom_links',
    name: 'Custom links',
    description: 'Notifications that link to locations in-app or web.',
    importance: 'max',
  },
  {
    id: 'moderation',
    name: 'Moderation actions',
    description: 'When moderation actions were taken against your content.',
    importance: 'default',
    silent: true,
  },
  {
    id: 'stickers',
    name: 'Stickers',
    description: 'When someone places a charged sticker on your content.',
    importance: 'max',
  },
  {
    id: 'post_updated',
    name: 'Post updated',
    description: "When post content you've interacted with is updated or expired.",
    importance: 'max',
  },
  {
    id: 'user_unlocks',
    name: 'User unlocks',
    description: 'When you unlock content for your user account.',
    importance: 'max',
  },
  {
    id: 'other',
    name: 'Other',
    description: '',
    importance: 'max',
  },
];
