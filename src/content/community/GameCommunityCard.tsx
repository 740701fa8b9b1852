/*
 * Shows the community of a game as a dark card with picture, name and member count, over the
 * community's header if it has one. The outer component only sets the dark theme. Card is a
 * component of its own because usePalette takes the colors of the scope around it, so it has to
 * run below AppThemeBuilder to get the dark ones.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { openCommunityPage } from '@/pages/communities';
import { AppImage } from '@/ui/image/AppImage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { CommunityThumbnail } from './CommunityThumbnail';
import { memberCount } from './memberCount';

/** Leads from a game to its community; dark under every theme, since it stands on a picture. */
export const GameCommunityCard = ({ community }: { community: Ref<Community> }) => (
  <AppThemeBuilder brightness="dark">
    <Card community={community} />
  </AppThemeBuilder>
);

function Card({ community }: { community: Ref<Community> }) {
  const { codeGround } = usePalette();
  const { name, count, header } = useReactive(() => {
    const { name, memberCount, header } = community.value;
    // Undefined without a header, which leaves out the image and its shade together, so that the
    // plain ground shows.
    return { name, count: memberCount, header: header.value?.mediaserverUrl };
  });
  // The children are painted in order: first the header, then the shade over it, then the picture
  // and the texts, which have to come later to stay on top. The header fills the card absolutely
  // and so takes no room in the row. The frame counts toward the size of 50, which leaves 50 - 2 *
  // 2 = 46 for the picture itself.
  return (
    <Tappable
      aria-label={`${name}, ${memberCount(count)}`}
      onPress={() => void openCommunityPage('gameCommunityBadge', { community })}
      style={[styles.card, { backgroundColor: codeGround }]}
    >
      {header !== undefined && (
        <View style={StyleSheet.absoluteFill}>
          <AppImage url={header} fallback={null} />
          <View style={[StyleSheet.absoluteFill, styles.shade]} />
        </View>
      )}
      <CommunityThumbnail community={community} size={50} frameWidth={2} />
      <View style={styles.texts}>
        <AppText variant="labelSmall" weight={400} numberOfLines={1}>
          Game Community
        </AppText>
        <AppText weight={700} numberOfLines={1}>
          {name}
        </AppText>
        <AppText variant="bodySmall" color="fgMuted" numberOfLines={1}>
          {memberCount(count)}
        </AppText>
      </View>
    </Tappable>
  );
}

/**
 * The shade covers the header with black at 60 percent, so that the light texts stand out on a
 * bright picture too. Overflow keeps both layers inside the rounded corners.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    padding: space.sm,
    borderRadius: radius.md,
    overflow: 'hidden',
  },
  shade: { backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  texts: { flex: 1, gap: space.xxs },
});
