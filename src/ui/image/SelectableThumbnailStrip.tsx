import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import { AppIcon } from '@/ui/icons/AppIcon';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { GlidingBox } from '@/ui/motion/GlidingBox';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { AppImage } from './AppImage';
import { MediaItemBackdrop } from './MediaItemBackdrop';

interface SelectableThumbnailStripProps {
  /** The name of the group of pictures, for screen readers. */
  name: string;
  items: readonly Ref<MediaItem>[];
  /** -1 while it is none of them. */
  selected: number;
  /** The name of the option to have none of them. It stands before them, with the index -1. */
  none?: string;
  onSelect: (index: number) => void;
}

/** The pictures of a set in small, to pick which of them is shown. */
export const SelectableThumbnailStrip = ({
  name,
  items,
  selected,
  none,
  onSelect,
}: SelectableThumbnailStripProps) => (
  <ScrollRow
    role="tablist"
    aria-label={name}
    contentContainerStyle={styles.strip}
    style={styles.area}
  >
    {none !== undefined && (
      <Thumbnail name={none} isSelected={selected < 0} onSelect={() => onSelect(-1)}>
        <View style={styles.none}>
          <AppIcon name="remove" color="fgMuted" />
        </View>
      </Thumbnail>
    )}
    {items.map((item, index) => (
      <Thumbnail
        key={item.peek().id}
        name={`Picture ${index + 1}`}
        isSelected={index === selected}
        onSelect={() => onSelect(index)}
      >
        <Picture item={item} />
      </Thumbnail>
    ))}
  </ScrollRow>
);

function Picture({ item }: { item: Ref<MediaItem> }) {
  const { mediaserverUrl } = useRefValue(item);
  return (
    <MediaItemBackdrop mediaItem={item} style={styles.picture}>
      <AppImage url={mediaserverUrl} />
    </MediaItemBackdrop>
  );
}

interface ThumbnailProps {
  name: string;
  isSelected: boolean;
  onSelect: () => void;
  children: ReactNode;
}

function Thumbnail({ name, isSelected, onSelect, children }: ThumbnailProps) {
  const { muted } = usePalette();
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
        {children}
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
  none: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  picture: { flex: 1, overflow: 'hidden', borderRadius: radius.sm - 3 },
});
