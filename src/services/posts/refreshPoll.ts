import { apiPath, apiRequest } from '@/core/api';
import { Poll } from '@/models';

/** Reads how a poll stands now. */
export async function refreshPoll({ id }: Poll): Promise<void> {
  if (id === 0) throw new Error("Cannot refresh a poll that doesn't exist yet");
  const { poll } = await apiRequest(apiPath`/web/polls/refresh/${id}`, { data: {} });
  Poll.registerNullable(poll);
}
