/*
 * Reads a community's blocks page by page and lifts a block, searching the same list to tell
 * whether the lift has worked.
 */
import { apiPath, apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { checkPayloadSuccess, getPayloadList, payloadTypes } from '@/core/payload';
import { unlessDone } from '@/core/untilAnswered';
import { UserBlock } from '@/models';

/** Those whom a community keeps out, by pages, the latest first. */
export async function readCommunityBlocks(communityId: number, page = 1): Promise<JsonMap[]> {
  const path = apiPath`/web/dash/communities/blocks/${communityId}`;
  const further = apiPath`?page=${page}&sort=blocked-on&sort-direction=desc`;
  const answer = await apiRequest(page === 1 ? path : path + further);
  checkPayloadSuccess(answer);
  return getPayloadList(answer.blocks, payloadTypes.map);
}

export async function liftCommunityBlock(block: UserBlock): Promise<void> {
  const path = apiPath`/web/dash/communities/blocks/remove/${block.id}`;
  await unlessDone(
    async () => checkPayloadSuccess(await apiRequest(path, { data: {} })),
    () => isLifted(block),
  );
}

/** Its place in the list is known by its time. */
async function isLifted({ id, resourceId, blockedOn }: UserBlock): Promise<boolean> {
  // Times fall from page to page. For a block made at 50, a page that ends at 60 leads to the
  // next, and one that ends at 40 proves it gone, as does an empty page.
  for (let page = 1; ; page++) {
    const blocks = UserBlock.registerList(await readCommunityBlocks(resourceId, page)).peek();
    if (blocks.some((block) => block.peek().id === id)) return false;
    const last = blocks.at(-1);
    // Strictly less, because blocks with an equal time may continue on the next page.
    if (!last || last.peek().blockedOn < blockedOn) return true;
  }
}
