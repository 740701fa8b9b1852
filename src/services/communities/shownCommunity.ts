import { Ref } from '@/core/ref';
import type { OpenCommunity } from './OpenCommunity';

/** The community whose page was opened last, of those that are open. */
export const shownCommunity = new Ref<OpenCommunity | null>(null);

const openPages = new Set<OpenCommunity>();

/** Told by a community's page as long as it stands; call the result when it closes. */
export function showCommunity(page: OpenCommunity): () => void {
  openPages.add(page);
  shownCommunity.set(page);
  return () => {
    openPages.delete(page);
    shownCommunity.set([...openPages].at(-1) ?? null);
  };
}

/** The open page of a community, the top one if there are several. */
export const findOpenCommunity = (id: number): OpenCommunity | null =>
  [...openPages].findLast((page) => page.community.peek().id === id) ?? null;
