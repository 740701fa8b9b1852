import { StyleSheet, View } from 'react-native';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppImage } from '@/ui/image/AppImage';
import { openExternalLink } from '@/ui/links/openExternalLink';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { ContentNode } from '../../document/ContentNode';
import { type EmbedCard, embedCardOf } from './embeds';

/** Something of another service: a card that leads there. */
export function EmbedView({ node }: { node: ContentNode }) {
  const card = embedCardOf(node);
  if (!card) return null;
  return card === 'unknown' ? <UnknownEmbed /> : <ServiceCard card={card} />;
}

function ServiceCard({ card }: { card: EmbedCard }) {
  const { surface } = usePalette();
  const isVideo = card.kind === 'video';
  return (
    <Tappable
      role="link"
      aria-label={isVideo ? 'Watch the video' : card.label}
      onPress={() => void openExternalLink(card.address)}
      style={[
        styles.card,
        { backgroundColor: surface },
        isVideo ? styles.video : styles.placeholder,
      ]}
    >
      {isVideo && <AppImage url={card.thumbnail} fallback={null} style={StyleSheet.absoluteFill} />}
      <Glyph name={isVideo ? 'youtube' : card.icon} />
      {!isVideo && <AppText weight={800}>{card.label}</AppText>}
    </Tappable>
  );
}

const Glyph = ({ name }: { name: IconName }) => (
  <View style={styles.glyph}>
    <AppIcon name={name} size={48} color="#ffffff" />
  </View>
);

function UnknownEmbed() {
  const { surface } = usePalette();
  return (
    <View style={[styles.unknown, { backgroundColor: surface }]}>
      <AppIcon name="notice" size={24} color="notice" />
      <AppText color="fgMuted" align="center">
        {"Can't display this content in your version of the app."}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    borderRadius: radius.md,
    overflow: 'hidden',
  },
  video: { aspectRatio: 16 / 9 },
  placeholder: { height: 175 },
  glyph: { padding: 28, borderRadius: 100, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  unknown: {
    minHeight: 125,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    padding: space.md,
    borderRadius: radius.md,
  },
});
