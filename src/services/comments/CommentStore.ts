/*
 * The comments of a post, a game or a user (there they are called shouts), as a `PagedList`, with
 * a thread for each. `openComments` (`content/comment/commentHooks`) opens them anywhere, with a
 * comment at its thread, or in a pane below the picture or video that a post shows;
 * `CommentInputBar` is where one begins to write. Who may write, vote and moderate stands in
 * `commentRights`.
 */

import { apiPath, apiRequest } from '@/core/api';
import { PayloadError } from '@/core/failures';
import { announceTogether } from '@/core/listeners';
import { PagedList } from '@/core/paging/PagedList';
import { type PageStrategy, pageNumbers, positions } from '@/core/paging/pageStrategies';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { getService } from '@/core/services';
import { SteadyReads } from '@/core/steadyReads';
import { Collaborator, Comment, type EmberlitPost, type Game, User } from '@/models';
import { GridService } from '@/realtime/grid/service';
import { ownerOf } from './commentRights';

export type CommentResource = Ref<EmberlitPost> | Ref<Game> | Ref<User>;

export const commentSorts = ['hot', 'new', 'you'] as const;
export type CommentSort = (typeof commentSorts)[number];

/** The words for a comment: shouts on profiles have their own. */
export interface CommentType {
  singular: string;
  plural: string;
}
const comment: CommentType = { singular: 'comment', plural: 'comments' };
const shout: CommentType = { singular: 'shout', plural: 'shouts' };

export const commentTypeOf = (resource: CommentResource): CommentType =>
  resource.peek() instanceof User ? shout : comment;

/** A comment that answers nobody, with its answers. */
export interface CommentThread {
  /** Null until a linked thread has come. */
  readonly root: Ref<Ref<Comment> | null>;
  readonly replies: PagedList<Ref<Comment>>;
}

/** The comments of one post, one game or one user, for all views that show them. */
export class CommentStore {
  readonly sort = new Ref<CommentSort>('hot');
  /** All comments with their replies, as the site counts them. */
  readonly count: Ref<number>;
  readonly resourceOwner: Ref<Ref<User>>;
  readonly collaborators = new Ref<readonly Ref<Collaborator>[]>([]);
  /** Those that answer nobody. */
  readonly list: PagedList<Ref<Comment>>;
  private readonly threads = new Map<number, CommentThread>();
  /** Threads that are open. They know their replies better than a page of the list does. */
  private readonly openThreads = new Set<number>();
  private readonly reads = new SteadyReads();

  constructor(readonly resource: CommentResource) {
    this.count = new Ref(resource.peek().commentCount);
    // Taken from the resource, since a thread can open without the list that tells it.
    this.resourceOwner = new Ref(ownerOf(resource));
    this.list = new PagedList(this.pagesOf('hot'), { keyOf: (comment) => comment });
  }

  sortBy(sort: CommentSort): Promise<void> {
    this.sort.set(sort);
    return this.list.readFrom(this.pagesOf(sort));
  }

  /** The thread of a top-level comment. It keeps its rows whatever becomes of the list. */
  threadOf(rootId: number, root: Ref<Comment> | null = null): CommentThread {
    let thread = this.threads.get(rootId);
    if (!thread) {
      const read = pageNumbers(() => this.loadThread(rootId), { last: 1 });
      thread = {
        root: new Ref(root),
        // The comment above them stays.
        replies: new PagedList<Ref<Comment>>(read, {
          keyOf: (comment) => comment,
          keepsEmpty: true,
        }),
      };
      this.threads.set(rootId, thread);
    }
    if (root) thread.root.set(root);
    return thread;
  }

  /** A comment that the user has just written. */
  add(comment: Ref<Comment>): void {
    const { parentId } = comment.peek();
    this.reads.askAgain();
    this.countMore(1);
    if (parentId === 0) {
      void this.sortBy('you');
      return;
    }
    const { replies } = this.threadOf(parentId);
    replies.items.set([...replies.items.peek(), comment]);
    void replies.refresh();
  }

  /** A comment that is gone from the site, with its replies. */
  remove(comment: Ref<Comment>): void {
    const { replies } = this.threadOf(comment.peek().id);
    announceTogether(() => {
      this.countMore(-1 - replies.items.peek().length);
      this.takeOut(comment);
    });
  }

  /** A comment that stood there by mistake and is gone from the site. Only the site may have counted it. */
  removeUncounted(comment: Ref<Comment>): void {
    this.takeOut(comment);
    this.catchUp(0).catch(() => {});
  }

  /**
   * Follows what happens to the comments while somebody looks at them, until told to stop. What
   * happened while there was no connection is read once there is one again.
   */
  attachView(rootId = 0): () => void {
    const grid = getService(GridService);
    const { typeName, id } = this.resource.peek();
    const target = { resource: typeName, resourceId: id, parentCommentId: rootId };
    grid.followComment(target);
    this.openThreads.add(rootId);
    const stopListening = grid.onReconnected(() => this.catchUp(rootId).catch(() => {}));
    return () => {
      stopListening();
      this.openThreads.delete(rootId);
      grid.unfollowComment(target);
    };
  }

  /** Brings what is shown up to date, and leaves its rows where they are. */
  private catchUp(rootId: number): Promise<unknown> {
    return rootId === 0 ? this.readPage(this.sort.peek(), { page: 1 }) : this.readThread(rootId);
  }

  private takeOut(comment: Ref<Comment>): void {
    const { parentId } = comment.peek();
    const isIt = (other: Ref<Comment>) => other === comment;
    this.reads.askAgain();
    this.list.removeWhere(isIt);
    if (parentId === 0) return;
    const { root, replies } = this.threadOf(parentId);
    replies.removeWhere(isIt);
    // That may have been the only one by the owner.
    if (root.peek()?.peek().hasOwnerReply) this.catchUp(parentId).catch(() => {});
  }

  private pagesOf(sort: CommentSort): PageStrategy<Ref<Comment>> {
    if (sort === 'hot') return pageNumbers((page) => this.readPage(sort, { page }));
    return positions<Ref<Comment>, number | null>(
      (before) => this.readPage(sort, { before }),
      lastTime,
    );
  }

  private async readPage(
    sort: CommentSort,
    { page, before }: { page?: number; before?: number | null },
  ): Promise<{ items: readonly Ref<Comment>[] }> {
    const { resource } = this;
    const { typeName, id } = resource.peek();
    const path = apiPath`/comments/${typeName}/${id}/${sort}`;
    const place = page ? `?page=${page}` : before ? `?scroll_id=${before}` : '';
    const payload = await this.reads.read(() => apiRequest(`${path}${place}`));
    return announceTogether(() => {
      const items = Comment.registerList(getPayloadList(payload.comments)).peek();
      const answers = Comment.registerList(getPayloadList(payload.childComments)).peek();
      if (items.length + answers.length === 0) return { items };
      for (const root of items) {
        const rootId = root.peek().id;
        const { replies } = this.threadOf(rootId, root);
        if (this.openThreads.has(rootId)) continue;
        replies.items.set(answers.filter((answer) => answer.peek().parentId === rootId));
        replies.isLoaded.set(true);
      }
      this.collaborators.set(
        Collaborator.registerListForResources(getPayloadList(payload.collaborators)).peek(),
      );
      this.resourceOwner.set(User.registerNullable(payload.resourceOwner) ?? ownerOf(resource));
      const count = getIfType(payload.count, payloadTypes.int) ?? 0;
      if (count > 0) this.count.set(count);
      // Under "you" the site counts only those.
      if (sort !== 'you') {
        countComments(resource, this.count.peek() - resource.peek().commentCount);
      }
      return { items };
    });
  }

  private async loadThread(rootId: number): Promise<{ items: readonly Ref<Comment>[] }> {
    const { root, replies } = await this.readThread(rootId);
    this.threadOf(rootId, root);
    return { items: replies };
  }

  private async readThread(rootId: number) {
    return registerThread(
      await this.reads.read(() => apiRequest(apiPath`/comments/get-thread/${rootId}`)),
    );
  }

  private countMore(change: number): void {
    this.count.set(Math.max(this.count.peek() + change, 0));
    countComments(this.resource, change);
  }
}

/** The button under a post shows how many there are. */
export function countComments(resource: CommentResource, change: number): void {
  // Each page says it again, and every comment follows what it was written on.
  if (change === 0) return;
  const held = resource.peek();
  held.commentCount = Math.max(held.commentCount + change, 0);
  resource.notifyListeners();
}

/** Pinned comments stand above the others, whenever they were written. */
const lastTime = (held: readonly Ref<Comment>[]): number | null =>
  held
    .findLast((comment) => !comment.peek().isPinned)
    ?.peek()
    .postedOn.getTime() ?? null;

function registerThread({ parent, children }: Record<string, unknown>) {
  const root = Comment.registerNullable(parent);
  if (!root) throw new PayloadError('Payload returned no parent comment');
  return { root, replies: Comment.registerList(getPayloadList(children)).peek() };
}
