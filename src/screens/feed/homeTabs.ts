import type { PagerItem } from '@/content/pager/place';
import type { HomeFeedTab } from '@/services/shell/ShellStore';

export interface HomeTab extends PagerItem {
  key: HomeFeedTab;
  label: string;
}

export const homeTabs: readonly HomeTab[] = [
  { key: 'recommended', label: 'For You' },
  { key: 'following', label: 'Following' },
];
