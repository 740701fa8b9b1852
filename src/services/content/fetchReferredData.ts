import { apiRequest } from '@/core/api';

/** Fetches the user, emoji or embedded page that a text refers to by name; null if there is none. */
export async function fetchReferredData(type: string, source: string): Promise<unknown> {
  const { data = null } = await apiRequest('/web/content/hydrate', { data: { type, source } });
  return data;
}
