import { StyleSheet, View } from 'react-native';
import { openContentEditorPage } from '@/content/editor/openContentEditorPage';
import { openPollEditorPage, openPostMoreOptionsPage, openPostSchedulingPage } from '@/pages/posts';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import type { PostEditorController } from './PostEditorController';

export const TOOLBAR_HEIGHT = 48;

/** Buttons for the further parts of a post, each on a page of its own. */
export function PostEditorToolbar({ editor }: { editor: PostEditorController }) {
  const { background, faint } = usePalette();
  const has = useReactive(() => ({
    article: editor.articleField.value.value?.hasContent === true,
    poll: editor.pollField.value.value !== null,
    schedule: editor.scheduleField.value.value !== null,
    wasPublished: editor.wasPublished.value,
  }));
  return (
    <View
      role="toolbar"
      aria-label="Post"
      style={[styles.bar, { backgroundColor: background, borderColor: faint }]}
    >
      <Tool
        label="Article"
        icon="blog-article"
        isActive={has.article}
        onPress={() =>
          openContentEditorPage({
            field: editor.articleField,
            editor: editor.articleEditor,
            modelData: editor.textArgs,
            limit: editor.limits.peek().articleLengthLimit,
          })
        }
      />
      <Tool
        label="Poll"
        icon="pedestals-numbers"
        isActive={has.poll}
        onPress={() =>
          openPollEditorPage({
            field: editor.pollField,
            maxItemLength: editor.limits.peek().maxPollItemLength,
          })
        }
      />
      {!has.wasPublished && (
        <Tool
          label="Schedule"
          icon="calendar-grid"
          isActive={has.schedule}
          onPress={() => openPostSchedulingPage(editor.scheduleField)}
        />
      )}
      <Tool
        label="Extras"
        icon="ellipsis-h"
        onPress={() => openPostMoreOptionsPage(editor.allowCommentsField)}
      />
    </View>
  );
}

interface ToolProps {
  label: string;
  icon: IconName;
  /** The post has one. */
  isActive?: boolean;
  onPress: () => Promise<unknown>;
}

function Tool({ label, icon, isActive = false, onPress }: ToolProps) {
  const { accent } = usePalette();
  return (
    <Tappable
      aria-label={isActive ? `${label}, added` : label}
      onPress={() => void onPress()}
      style={styles.tool}
    >
      <AppIcon name={icon} size={18} />
      <AppText variant="labelSmall" numberOfLines={1}>
        {label}
      </AppText>
      {isActive && <View style={[styles.dot, { backgroundColor: accent }]} />}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', minHeight: TOOLBAR_HEIGHT, borderTopWidth: 1 },
  tool: {
    flex: 1,
    minHeight: TOOLBAR_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xxs,
    borderRadius: radius.sm,
  },
  dot: {
    position: 'absolute',
    top: 6,
    right: '50%',
    marginRight: -18,
    width: 7,
    height: 7,
    borderRadius: 4,
  },
});
