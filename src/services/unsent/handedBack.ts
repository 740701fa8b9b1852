import type { InputValues } from '@/routes/AppRoute';
import type { UnsentPage } from './unsentTexts';
import { hasWords } from './writeDown';

/**
 * What was handed to pages that were opened again, by the ids of the earlier ones. Their forms take
 * it out of here once they have loaded; until then it stays kept.
 */
export const handedBack = new Map<string, InputValues>();

export const without = (pages: readonly UnsentPage[], kept: readonly UnsentPage[]): UnsentPage[] =>
  kept.filter(({ id }) => !pages.some((page) => page.id === id));

/** What no form has taken yet of all pages that are kept. The rest is forgotten, and must not stay. */
export function untaken(kept: readonly UnsentPage[]): UnsentPage[] {
  const pages = kept.flatMap((page) => {
    const left = handedBack.get(page.id);
    if (!left) return [page];
    if (!Object.values(left).some(hasWords)) return [];
    const values = Object.entries(page.values).filter(([name]) => name in left);
    return [{ ...page, values: Object.fromEntries(values) }];
  });
  for (const id of handedBack.keys()) {
    if (!pages.some((page) => page.id === id)) handedBack.delete(id);
  }
  return pages;
}
