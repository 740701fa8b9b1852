import { apiPath } from '@/core/api';
import { apiSend } from '@/core/http';
import { siteBaseUrl } from '@/platform/addresses';

const kinds = { post: 'emberlit-post', video: 'emberlit-post-video' } as const;

/** Counts a view. Nobody waits for the answer, and a view that isn't counted harms nobody. */
export function sendViewTick(kind: keyof typeof kinds, id: number, feedTag?: string): void {
  const query = feedTag === undefined ? '' : apiPath`feed=${feedTag}`;
  const path = apiPath`/tick/${kinds[kind]}/${id}`;
  void apiSend(`${siteBaseUrl}${path}?${query}`, { withAuth: true }).catch(() => {});
}
