import { apiPath, apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';

/** An id to file pictures under, for a text of that context that the site doesn't have yet. */
export async function requestTempResourceId(context: string, data: JsonMap): Promise<number> {
  const { id } = await apiRequest(apiPath`/web/content/temp-resource-id/${context}`, { data });
  const number = Number.parseInt(String(id), 10);
  if (Number.isNaN(number)) throw new Error('Failed to fetch temp model ID.');
  return number;
}
