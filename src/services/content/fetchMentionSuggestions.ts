import { apiPath, apiRequest } from '@/core/api';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { User } from '@/models';

/** Whom somebody may mean who has typed a part of a name. */
export async function fetchMentionSuggestions(part: string): Promise<Ref<User>[]> {
  const { users } = await apiRequest(apiPath`/web/search/mention-suggestions?q=${part}`);
  return User.registerList(getPayloadList(users)).peek();
}
