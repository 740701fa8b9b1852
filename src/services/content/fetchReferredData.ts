import { apiRequest } from '@/core/api';

/** What a text refers to by its name: a user, an emoji, an embedded page ... Null for nothing. */
export async function fetchReferredData(type: string, source: string): Promise<unknown> {
  const { data = null } = await apiRequest('/web/content/hydrate', { data: { type, source } });
  return data;
}
