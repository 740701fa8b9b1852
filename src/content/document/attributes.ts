import type { ContentNode } from './ContentNode';

/** Attributes as the site and older versions of the app wrote them: a wrong kind counts as absent. */

export function intAttr({ attrs }: ContentNode, name: string): number | null {
  const value = attrs[name];
  return Number.isInteger(value) ? (value as number) : null;
}

export function textAttr({ attrs }: Pick<ContentNode, 'attrs'>, name: string): string | null {
  const value = attrs[name];
  return typeof value === 'string' ? value : null;
}
