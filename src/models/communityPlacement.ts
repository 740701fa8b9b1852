import { anything, int, one, oneOrNull, text, textOrNull, time, timeOrNull } from './store/fields';
import { record } from './store/record';

/** The place of one post in one community. The site calls it by the community's name. */
export class PostCommunity extends record(
  { kind: 'PostCommunity', typeName: 'Community' },
  {
    emberlitPostId: int,
    addedOn: time,
    /** None while the community doesn't feature the post. */
    featuredOn: timeOrNull,
    emberlitPost: oneOrNull('EmberlitPost'),
    community: one('Community'),
    channel: oneOrNull('CommunityChannel'),
  },
) {}

/** Tells authors what a community's moderators did with their post. */
export class CommunityUserNotification extends record('CommunityUserNotification', {
  community: one('Community'),
  /** "posts/move" or "posts/eject". */
  type: text,
  addedOn: time,
  reason: textOrNull,
  extraData: anything,
}) {}
