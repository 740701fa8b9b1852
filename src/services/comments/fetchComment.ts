import { apiPath, apiRequest } from '@/core/api';
import type { Ref } from '@/core/ref';
import { Comment } from '@/models';

/** Reads a comment as it is now; null when the site has none. */
export async function fetchSingleComment(id: number): Promise<Ref<Comment> | null> {
  const { comment } = await apiRequest(apiPath`/comments/get-comment/${id}`);
  return Comment.registerNullable(comment);
}
