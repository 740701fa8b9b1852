import { apiPath, apiRequest } from '@/core/api';
import { ErrorControllerIssue } from '@/core/errors';
import type { Ref } from '@/core/ref';
import { EmberlitPost, NotificationModel } from '@/models';
import { postOfActivityItem } from '@/services/feeds/postOfActivityItem';

/** A post to open: one of these tells which. */
export interface PostTarget {
  post?: Ref<EmberlitPost>;
  postId?: number;
  postHash?: string;
  notificationId?: number;
}

/** Reads a post as it is now, with what lists leave out. */
export async function fetchPost(target: PostTarget): Promise<Ref<EmberlitPost>> {
  const post = await readPost(target);
  if (!post) throw ErrorControllerIssue.notFound;
  return post;
}

async function readPost(target: PostTarget): Promise<Ref<EmberlitPost> | null> {
  const { postHash, notificationId } = target;
  const id = target.postId ?? target.post?.peek().id;
  if (id !== undefined) return requestPost(apiPath`/mobile/post/${id}`);
  if (postHash !== undefined) return requestPost(apiPath`/mobile/post/@${postHash}`);
  if (notificationId === undefined) return null;
  const { notification } = await apiRequest(apiPath`/mobile/event/${notificationId}`, {
    data: { _fields: { notification: true } },
  });
  return postOfActivityItem(NotificationModel.registerNullable(notification));
}

async function requestPost(path: string): Promise<Ref<EmberlitPost> | null> {
  const answer = await apiRequest(path, { data: { _fields: { post: true } } });
  return EmberlitPost.registerNullable(answer.post);
}
