import { ScrollView, StyleSheet } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { GlidingBox } from '@/ui/motion/GlidingBox';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { AppImage } from './AppImage';
import { MediaItemBackdrop } from './MediaItemBackdrop';

interface SelectableThumbnailStripProps {
  items: readonly Ref<MediaItem>[];
  selected: number;
  onSelect: (index: number) => void;
}

/** The pictures of a set in small, to pick which of them is shown. */
export const SelectableThumbnailStrip = ({
  items,
  selected,
  onSelect,
}: SelectableThumbnailStripProps) => (
  <ScrollView
    horizontal
    role="tablist"
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={styles.strip}
    style={styles.area}
  >
    {items.map((item, index) => (
      <Thumbnail
        key={item.peek().id}
        item={item}
        name={`Picture ${index + 1}`}
        isSelected={index === selected}
        onSelect={() => onSelect(index)}
      />
    ))}
  </ScrollView>
);

interface ThumbnailProps {
  item: Ref<MediaItem>;
  name: string;
  isSelected: boolean;
  onSelect: () => void;
}

function Thumbnail({ item, name, isSelected, onSelect }: ThumbnailProps) {
  const { muted } = usePalette();
  const { mediaserverUrl } = useRefValue(item);
  return (
    <Tappable
      role="tab"
      aria-label={name}
      aria-selected={isSelected}
      onPress={onSelect}
      style={styles.thumbnail}
    >
      <GlidingBox
        backgroundColor="#00000000"
        borderColor={isSelected ? muted : '#00000000'}
        duration={100}
        style={styles.border}
      >
        <MediaItemBackdrop mediaItem={item} style={styles.picture}>
          <AppImage url={mediaserverUrl} />
        </MediaItemBackdrop>
      </GlidingBox>
    </Tappable>
  );
}

const side = 48;

const styles = StyleSheet.create({
  area: { flexGrow: 0 },
  strip: { gap: space.xs, padding: space.sm },
  thumbnail: { width: side, height: side, borderRadius: radius.sm },
  border: { flex: 1, borderWidth: 1.5, padding: 1.5, borderRadius: radius.sm },
  picture: { flex: 1, overflow: 'hidden', borderRadius: radius.sm - 3 },
});
