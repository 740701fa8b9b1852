/*
 * Shows a community as a line with its picture, its name and a second text, and opens its page on
 * a press. The second text is the member count unless the caller gives a detail, and the label for
 * screen readers makes the same choice, so that what is read out matches what is seen.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { openCommunityPage } from '@/pages/communities';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { CommunityThumbnail } from './CommunityThumbnail';
import { memberCount } from './memberCount';

interface CommunityRowProps {
  community: Ref<Community>;
  /** Below the name, in place of how many members it has. */
  detail?: string;
  /**
   * Stands beside the tappable part and not inside it, so a button here gets its own presses
   * without opening the community.
   */
  trailing?: ReactNode;
  /**
   * Replaces the opening of the community's page; it doesn't run in addition to it.
   */
  onPress?: () => void;
}

/** A community as a row of a list. */
export function CommunityRow({ community, detail, trailing, onPress }: CommunityRowProps) {
  const { name, count } = useReactive(() => {
    const { name, memberCount } = community.value;
    return { name, count: memberCount };
  });
  return (
    <View style={styles.row}>
      <Tappable
        aria-label={`${name}, ${detail ?? memberCount(count)}`}
        onPress={onPress ?? (() => void openCommunityPage('pill', { community }))}
        style={styles.community}
      >
        <CommunityThumbnail community={community} size={36} />
        <View style={styles.texts}>
          <AppText weight={700} numberOfLines={1}>
            {name}
          </AppText>
          <AppText variant="bodySmall" color="fgMuted" numberOfLines={1}>
            {detail ?? memberCount(count)}
          </AppText>
        </View>
      </Tappable>
      {trailing}
    </View>
  );
}

/**
 * The tappable part and its texts take all the width that is left, which keeps the trailing
 * content at the right edge and cuts a long name off instead of pushing that content out.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: space.md },
  community: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingHorizontal: space.md,
    borderRadius: radius.sm,
  },
  texts: { flex: 1 },
});
