/*
 * Lays out communities as a grid of cards, and tells other code how many columns fit on a whole
 * page. Both start from the card width that widthOfCard gives for the screen, so a change there
 * reaches the column count and the grid together.
 */
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { useScreenSize } from '@/ui/layout/screenSize';
import { GridLayout, gridColumns } from '@/ui/lists/GridLayout';
import { space } from '@/ui/theme/spacing';
import { CommunityCard, type CommunityCardProps } from './CommunityCard';

interface CommunityGridProps extends Omit<CommunityCardProps, 'community'> {
  communities: readonly Ref<Community>[];
}

/** How many communities stand side by side on a whole page. */
export function useCommunityColumns() {
  const { width } = useScreenSize();
  // One space.md comes off for each side of the page before the columns are counted.
  return gridColumns(width - 2 * space.md, widthOfCard(width), space.md);
}

/**
 * A third of the page, but at most 160: a page of 360 gives 120, while one of 600 gives 160
 * instead of 200. The limit takes over at 480.
 */
const widthOfCard = (pageWidth: number) => Math.min(160, pageWidth / 3);

export function CommunityGrid({ communities, ...card }: CommunityGridProps) {
  const { width } = useScreenSize();
  return (
    <GridLayout
      items={communities}
      keyOf={(community) => community.peek().id}
      maxItemWidth={widthOfCard(width)}
      rowSpacing={space.lg}
      columnSpacing={space.md}
      renderItem={(community) => <CommunityCard community={community} {...card} />}
    />
  );
}
