import { apiPath, apiRequest } from '@/core/api';
import type { CustomButton } from '@/models';
import { customButtonTargetUrl } from '@/models/customButton';

/** The site says where a button leads at the moment it is pressed. */
export async function fetchButtonTarget({ textId }: CustomButton): Promise<string> {
  const now = Math.trunc(Date.now() / 1000);
  const path = apiPath`/web/custom-buttons/where-to-go/${textId}`;
  return customButtonTargetUrl(await apiRequest(`${path}?cb=${now}&no-redirect=true`));
}
