import type { HomeFeedTab } from '@/services/shell/ShellStore';
import type { PagerItem } from '@/ui/pager/place';

export interface HomeTab extends PagerItem {
  key: HomeFeedTab;
  label: string;
}

export const homeTabs: readonly HomeTab[] = [
  { key: 'recommended', label: 'For You' },
  { key: 'following', label: 'Following' },
];
