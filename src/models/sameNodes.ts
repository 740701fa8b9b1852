import { isMap } from '@/core/jsonTypes';

/** Whether two documents say the same, whenever and however each was written down. */
export function hasSameNodes(a: string, b: string): boolean {
  if (a === b) return true;
  const [left, right] = [nodesOf(a), nodesOf(b)];
  return left !== null && left === right;
}

function nodesOf(json: string): string | null {
  try {
    const document: unknown = JSON.parse(json);
    return isMap(document) && 'content' in document
      ? JSON.stringify(plain(document.content))
      : null;
  } catch {
    return null;
  }
}

/** Names in one order, and nothing that stands for nothing. */
function plain(value: unknown): unknown {
  if (Array.isArray(value)) return value.length > 0 ? value.map(plain) : undefined;
  if (!isMap(value)) return value ?? undefined;
  const entries = Object.keys(value)
    .sort()
    .map((key) => [key, plain(value[key])] as const)
    .filter(([, part]) => part !== undefined);
  return entries.length > 0 ? Object.fromEntries(entries) : undefined;
}
