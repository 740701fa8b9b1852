import type { GridChannel } from './channel';
import { gridLogger } from './logger';

/** The comments below one resource, or below one comment of it. */
export interface CommentTarget {
  /** The resource's type name, as the site knows it. */
  resource: string;
  resourceId: number;
  /** 0 for all comments of the resource. */
  parentCommentId: number;
}

/**
 * Which comments somebody looks at. Views are counted, so that one that closes doesn't silence
 * another; the site forgets it all with each join and is then told again.
 */
export class CommentWatches {
  private readonly watched = new Map<string, { target: CommentTarget; views: number }>();
  private channel: GridChannel | null = null;

  follow(target: CommentTarget): void {
    const key = keyOf(target);
    const entry = this.watched.get(key);
    if (entry) {
      entry.views++;
      return;
    }
    this.watched.set(key, { target, views: 1 });
    this.tell('follow_comment', target);
  }

  unfollow(target: CommentTarget): void {
    const key = keyOf(target);
    const entry = this.watched.get(key);
    if (!entry || --entry.views > 0) return;
    this.watched.delete(key);
    this.tell('unfollow_comment', target);
  }

  onJoined(channel: GridChannel): void {
    this.channel = channel;
    for (const { target } of this.watched.values()) this.tell('follow_comment', target);
  }

  private tell(event: string, { resource, resourceId, parentCommentId }: CommentTarget): void {
    if (!this.channel?.isJoined) return;
    const payload = { resource, resource_id: resourceId, parent_comment_id: parentCommentId };
    this.channel.pushAndWait(event, payload).catch((error: unknown) => {
      gridLogger.warning('The watching of comments could not be changed.', {
        event,
        error: String(error),
      });
    });
  }
}

const keyOf = ({ resource, resourceId, parentCommentId }: CommentTarget) =>
  [resource, resourceId, parentCommentId].join(':');
