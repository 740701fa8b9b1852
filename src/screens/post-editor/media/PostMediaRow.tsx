import { type ComponentRef, useRef } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { openMediaPicker } from '@/content/media/picker/openMediaPicker';
import type { MediaPickerOptions } from '@/services/media/pickerRequirements';
import type { EditorLimits } from '@/services/posts/editorLimits';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { useScreenSize } from '@/ui/layout/screenSize';
import { ScrollerContext } from '@/ui/lists/EdgeScroll';
import { ReorderableList } from '@/ui/lists/ReorderableList';
import { movedItem } from '@/ui/lists/reorder';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { PostEditorController } from '../PostEditorController';
import { type MediaEntryType, PostEditorMediaEntry } from './PostEditorMediaEntry';
import { PostMediaTile } from './PostMediaTile';

const SMALLEST = 148;

/** The side of a tile. */
export function useTileSize(): number {
  const { width, height } = useScreenSize();
  return Math.min(Math.max(SMALLEST, 0.4 * width), Math.max(SMALLEST, 0.2 * height));
}

interface PostMediaRowProps {
  editor: PostEditorController;
  onBackground: boolean;
}

/** The pictures of the post, or its one video, in the order in which readers see them. */
export function PostMediaRow({ editor, onBackground }: PostMediaRowProps) {
  const size = useTileSize();
  const entries = useReactive(() => editor.media);
  const hasVideo = entries.some(({ kind }) => kind === 'video');
  const tile = { width: size, height: size };
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  return (
    <ScrollRow
      ref={scroller}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.row}
      style={[styles.area, { height: size + 2 * space.md }]}
    >
      {entries.length > 0 && (
        <ScrollerContext value={scroller}>
          <ReorderableList
            horizontal
            gap={space.md}
            items={entries}
            keyOf={({ key }) => key}
            nameOf={(entry) => nameOf(entry, entries)}
            onReorder={(from, to) => editor.mediaEntries.edit(movedItem(entries, from, to))}
            renderItem={(entry) => (
              <View style={tile}>
                <PostMediaTile entry={entry} name={nameOf(entry, entries)} editor={editor} />
              </View>
            )}
          />
        </ScrollerContext>
      )}
      {!hasVideo && (
        <AddMediaTile
          label="Add Image"
          icon="screenshot"
          onBackground={onBackground}
          size={size}
          onPress={() => addMedia(editor, 'image')}
        />
      )}
      {entries.length === 0 && (
        <AddMediaTile
          label="Add Video"
          icon="video"
          onBackground={onBackground}
          size={size}
          onPress={() => addMedia(editor, 'video')}
        />
      )}
    </ScrollRow>
  );
}

const nameOf = (entry: PostEditorMediaEntry, entries: readonly PostEditorMediaEntry[]) =>
  entry.kind === 'video' ? 'Video' : `Picture ${entries.indexOf(entry) + 1}`;

async function addMedia(editor: PostEditorController, kind: MediaEntryType): Promise<void> {
  const options = requirements[kind](editor.limits.peek());
  const picked = await openMediaPicker(kind, {
    options,
    ...(kind === 'video' && { maxCount: 1 }),
  });
  if (!picked?.length) return;
  editor.addMedia(picked.map((pickedFile) => new PostEditorMediaEntry(kind, { pickedFile })));
}

const requirements: Record<MediaEntryType, (limits: EditorLimits) => MediaPickerOptions> = {
  image: ({ maxFilesize, maxWidth, maxHeight }) => ({ maxFilesize, maxWidth, maxHeight }),
  video: (limits) => ({
    maxFilesize: limits.videoMaxFilesize,
    minDuration: limits.videoMinDuration,
    maxDuration: limits.videoMaxDuration,
    minWidth: limits.videoMinDimensions,
    minHeight: limits.videoMinDimensions,
    minAspectRatio: limits.videoMinAspect,
    maxAspectRatio: limits.videoMaxAspect,
  }),
};

interface AddMediaTileProps {
  label: string;
  icon: IconName;
  onBackground: boolean;
  size: number;
  onPress: () => Promise<void>;
}

function AddMediaTile({ label, icon, onBackground, size, onPress }: AddMediaTileProps) {
  const { muted, surface } = usePalette();
  const look = onBackground
    ? { borderColor: '#ffffff', backgroundColor: 'rgba(0, 0, 0, 0.2)' }
    : { borderColor: muted, backgroundColor: surface };
  return (
    <Tappable
      aria-label={label}
      onPress={() => void onPress()}
      style={[styles.add, look, { width: size, height: size }]}
    >
      <AppIcon name={icon} size={24} />
      <AppText weight={700}>{label}</AppText>
    </Tappable>
  );
}

const styles = StyleSheet.create({
  area: { flexGrow: 0, flexShrink: 0 },
  row: { padding: space.md, gap: space.md },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    borderWidth: 2,
    borderStyle: 'dashed',
    borderRadius: radius.md,
  },
});
