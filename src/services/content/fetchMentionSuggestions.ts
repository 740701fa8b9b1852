/*
 * Asks the site's search for users matching a partly typed name and registers them as shared
 * models.
 */
import { apiPath, apiRequest } from '@/core/api';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { User } from '@/models';

/** The users that a half-typed name may mean. */
export async function fetchMentionSuggestions(part: string): Promise<Ref<User>[]> {
  const { users } = await apiRequest(apiPath`/web/search/mention-suggestions?q=${part}`);
  // Hands back the list's present contents, not something to observe.
  return User.registerList(getPayloadList(users)).peek();
}
