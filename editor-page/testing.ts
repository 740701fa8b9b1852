import { nodeToJson, parseNode } from '@/content/document/ContentNode';
import { isMap, type JsonMap } from '@/core/jsonTypes';

/** As the app hands a text to the page. */
export const handedOver = (content: unknown[]): unknown[] =>
  JSON.parse(JSON.stringify(content.map((node) => nodeToJson(parseNode(node)))));

const isText = (value: unknown): value is JsonMap => isMap(value) && value.type === 'text';

/** Neighboring texts with the same marks may become one, and empty ones may go. */
export function joined(value: unknown): unknown {
  if (isMap(value)) {
    return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, joined(part)]));
  }
  if (!Array.isArray(value)) return value;
  const parts: unknown[] = [];
  for (const part of value.map(joined)) {
    const last = parts.at(-1);
    if (isText(part) && part.text === '') continue;
    if (isText(part) && isText(last) && sameBesidesText(part, last)) {
      parts[parts.length - 1] = { ...last, text: `${last.text}${part.text}` };
    } else parts.push(part);
  }
  return parts;
}

const sameBesidesText = (a: JsonMap, b: JsonMap) =>
  JSON.stringify({ ...a, text: '' }) === JSON.stringify({ ...b, text: '' });

/** The places where two texts differ. */
export function differences(a: unknown, b: unknown, path = ''): string[] {
  if (Object.is(a, b)) return [];
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return [path];
  const keys = new Set([...Object.keys(a), ...Object.keys(b)]);
  return [...keys].flatMap((key) =>
    differences(a[key as keyof typeof a], b[key as keyof typeof b], `${path}/${key}`),
  );
}

/** Every text that the demo site holds, wherever it lies. */
export function textsIn(value: unknown, seen = new Set<unknown>()): JsonMap[] {
  if (typeof value !== 'object' || value === null || seen.has(value)) return [];
  seen.add(value);
  const isText = isMap(value) && 'context' in value && Array.isArray(value.content);
  if (isText) return [value as JsonMap];
  const parts = value instanceof Map ? value.values() : Object.values(value);
  return [...parts].flatMap((part) => textsIn(part, seen));
}
