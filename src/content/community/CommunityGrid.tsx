import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { useScreenSize } from '@/ui/layout/screenSize';
import { GridLayout } from '@/ui/lists/GridLayout';
import { space } from '@/ui/theme/spacing';
import { CommunityCard, type CommunityCardProps } from './CommunityCard';

interface CommunityGridProps extends Omit<CommunityCardProps, 'community'> {
  communities: readonly Ref<Community>[];
}

export function CommunityGrid({ communities, ...card }: CommunityGridProps) {
  const { width } = useScreenSize();
  return (
    <GridLayout
      items={communities}
      keyOf={(community) => community.peek().id}
      maxItemWidth={Math.min(160, width / 3)}
      rowSpacing={space.lg}
      columnSpacing={space.md}
      renderItem={(community) => <CommunityCard community={community} {...card} />}
    />
  );
}
