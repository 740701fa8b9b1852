import { isMap, type JsonMap } from '@/core/jsonTypes';

/**
 * Whether somebody is among those who are blocked, where the answer to their block got lost: made
 * twice, one of them would stay after the other was lifted.
 */
export function findBlockOf(username: unknown, blocks: readonly JsonMap[]): JsonMap | null {
  const name = String(username).toLowerCase();
  const block = blocks.find(
    ({ user }) => isMap(user) && String(user.username).toLowerCase() === name,
  );
  return block ? { block } : null;
}
