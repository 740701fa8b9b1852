import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { openGifSearchPage } from '@/pages/media';
import { loadMediaUploadLimits } from '@/services/media/textPictureLimits';
import { type BuiltInEmoji, builtInEmojis } from '@/ui/assets/emojis';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { BundledImage } from '@/ui/image/BundledImage';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { keepsFocus } from '@/ui/touch/keepsFocus';
import { mouseIsDown } from '@/ui/touch/mouseIsDown';
import { Tappable } from '@/ui/touch/Tappable';
import { useTooltip } from '@/ui/touch/useTooltip';
import type { ContentEditorController } from './ContentEditorController';
import { MentionSuggestions } from './MentionSuggestions';
import type {
  ContentEditorMarks,
  ContentEditorMessageAction,
  ContentEditorState,
} from './messages';
import { showLinkDialog } from './showLinkDialog';
import { uploadImage } from './uploadImage';

export const TOOLBAR_HEIGHT = 48;

interface Tool {
  label: string;
  icon: IconName;
  needs: keyof ContentEditorMarks;
  isOn?: keyof ContentEditorState;
  /** The message for the editor's page, or a function that asks the user for something first. */
  run: ContentEditorMessageAction | ((editor: ContentEditorController) => Promise<void>);
}

const inserts: readonly Tool[] = [
  { label: 'Add an image', icon: 'screenshot', needs: 'media', run: pickImage },
  { label: 'Add a GIF', icon: 'gif', needs: 'gif', run: pickGif },
  { label: 'Add a bulleted list', icon: 'bullet-list', needs: 'list', run: 'bulletList' },
  { label: 'Add a numbered list', icon: 'numbered-list', needs: 'list', run: 'numberedList' },
  { label: 'Add a spoiler', icon: 'exclamation-circle', needs: 'spoiler', run: 'spoiler' },
  { label: 'Add a quote', icon: 'blockquote', needs: 'blockquote', run: 'blockquote' },
  { label: 'Add a separator', icon: 'hr', needs: 'hr', run: 'hr' },
  { label: 'Add a code block', icon: 'brackets', needs: 'codeBlock', run: 'codeBlock' },
];

const formats: readonly Tool[] = [
  { label: 'Bold', icon: 'bold', needs: 'bold', isOn: 'bold', run: 'bold' },
  { label: 'Italic', icon: 'italic', needs: 'italic', isOn: 'italic', run: 'italic' },
  {
    label: 'Strikethrough',
    icon: 'strikethrough',
    needs: 'strike',
    isOn: 'strike',
    run: 'strikethrough',
  },
  { label: 'Link', icon: 'link', needs: 'link', isOn: 'link', run: toggleLink },
  { label: 'Code', icon: 'brackets', needs: 'code', isOn: 'code', run: 'code' },
  { label: 'Heading Level 1', icon: 'h1', needs: 'h1', isOn: 'h1', run: 'h1' },
  { label: 'Heading Level 2', icon: 'h2', needs: 'h2', isOn: 'h2', run: 'h2' },
];

const insertFlags = [...new Set(inserts.map(({ needs }) => needs)), 'embed'] as const;
const formatFlags = formats.map(({ needs }) => needs).filter((flag) => flag !== 'link');

/** The tools for the place of the cursor; null while there is no use for any. */
export function toolsFor(
  { isFocused, hasSelection }: Pick<ContentEditorState, 'isFocused' | 'hasSelection'>,
  marks: ContentEditorMarks,
) {
  if (!isFocused) return null;
  const canInsert = insertFlags.some((flag) => marks[flag]);
  const canFormat = hasSelection && formatFlags.some((flag) => marks[flag]);
  if (!marks.mention && !marks.emoji && !canInsert && !canFormat) return null;
  const offered = canInsert ? inserts : canFormat ? formats : [];
  return { mention: marks.mention, tools: offered.filter(({ needs }) => marks[needs]) };
}

/**
 * The tools for the text that is being written, at the edge of the keyboard. The cursor moves with
 * every letter, so each part follows only what it shows.
 */
export function ContentEditorToolbar({ editor }: { editor: ContentEditorController }) {
  const { background, faint } = usePalette();
  const isFocused = useComputed(() => editor.isInUse);
  const hasSelection = useComputed(() => editor.state.value.hasSelection);
  const marks = useRefValue(editor.marks);
  const offer = useLingering(toolsFor({ isFocused, hasSelection }, marks));
  const takesImages = isFocused && marks.media;
  useEffect(() => {
    // Loads the picker before it is tapped: browsers open a file dialog only right after a tap.
    if (takesImages) loadPicker().catch(() => {});
  }, [takesImages]);
  if (!offer) return null;
  const { mention, tools } = offer;
  return (
    <FadeInSwitch>
      <View
        role="toolbar"
        aria-label="Text tools"
        {...keepsFocus}
        style={[styles.bar, { backgroundColor: background, borderColor: faint }]}
      >
        {mention ? (
          <MentionSuggestions
            editor={editor}
            query={mention}
            onSelect={(username) => {
              editor.send('mention', { username });
              editor.goOnWriting();
            }}
          />
        ) : (
          <ScrollRow keyboardShouldPersistTaps="always" contentContainerStyle={styles.tools}>
            {marks.emoji && editor.modelData && <EmojiTool editor={editor} />}
            {tools.map((tool) => (
              <ToolButton key={tool.label} tool={tool} editor={editor} />
            ))}
          </ScrollRow>
        )}
      </View>
    </FadeInSwitch>
  );
}

const LINGER_MS = 300;

/**
 * A press beside the text takes the focus, and with it the toolbar. It stays until a mouse is let go
 * and a moment longer, or what was pressed would move away from under it.
 */
function useLingering<T extends object>(offer: T | null): T | null {
  const last = useRef(offer);
  if (offer) last.current = offer;
  const isOffered = offer !== null;
  const [isLingering, setLingering] = useState(false);
  const isHeld = useRefValue(mouseIsDown);
  useEffect(() => {
    if (isOffered) return setLingering(true);
    if (isHeld) return;
    const timer = setTimeout(() => setLingering(false), LINGER_MS);
    return () => clearTimeout(timer);
  }, [isOffered, isHeld]);
  return offer ?? (isLingering ? last.current : null);
}

function runTool({ run }: Tool, editor: ContentEditorController): void {
  if (typeof run !== 'string') return void run(editor);
  editor.send(run);
  editor.goOnWriting();
}

function ToolButton({ tool, editor }: { tool: Tool; editor: ContentEditorController }) {
  const { label, icon, isOn } = tool;
  const isActive = useComputed(() => isOn !== undefined && editor.state.value[isOn] === true);
  return (
    <ContentEditorToolbarButton
      label={label}
      isOn={isOn && isActive}
      onPress={() => runTool(tool, editor)}
    >
      {(color) => <AppIcon name={icon} size={18} color={color} />}
    </ContentEditorToolbarButton>
  );
}

interface ToolbarButtonProps {
  label: string;
  isOn?: boolean;
  onPress: () => void;
  children: (color: 'accent' | 'foreground') => ReactNode;
}

function ContentEditorToolbarButton({ label, isOn, onPress, children }: ToolbarButtonProps) {
  const { anchor, tell } = useTooltip();
  return (
    <Tappable
      aria-label={label}
      aria-pressed={isOn}
      onPress={onPress}
      onLongPress={() => tell(label)}
      style={styles.tool}
    >
      <View ref={anchor} collapsable={false}>
        {children(isOn ? 'accent' : 'foreground')}
      </View>
    </Tappable>
  );
}

const emojiNames = Object.keys(builtInEmojis) as BuiltInEmoji[];
/** The button shows one of the first so many emojis, picked by chance. */
const SHOWN = 18;

function otherEmoji(current?: BuiltInEmoji): BuiltInEmoji {
  const others = emojiNames.filter((name) => name !== current);
  return others[Math.floor(Math.random() * SHOWN)] ?? 'smile';
}

function EmojiTool({ editor }: { editor: ContentEditorController }) {
  const [face, setFace] = useState(() => otherEmoji());
  const pick = async () => {
    setFace(otherEmoji(face));
    await pickEmoji(editor);
  };
  return (
    <ContentEditorToolbarButton label="Add an emoji" onPress={() => void pick()}>
      {() => <BundledImage source={builtInEmojis[face]} style={styles.face} />}
    </ContentEditorToolbarButton>
  );
}

async function pickEmoji(editor: ContentEditorController): Promise<void> {
  if (!editor.modelData) return;
  const { showEmojiPicker } = await import('@/content/emoji/picker/showEmojiPicker');
  const emoji = await showEmojiPicker('emojis', editor.modelData.data);
  if (emoji) editor.send('emoji', { emoji: emoji.toJson() });
  editor.focus();
}

async function pickGif(editor: ContentEditorController): Promise<void> {
  const gif = await openGifSearchPage();
  if (gif) editor.send('gif', { result: gif.toJson() });
  editor.focus();
}

const loadPicker = () => import('@/content/media/picker/openMediaPicker');

async function pickImage(editor: ContentEditorController): Promise<void> {
  const { openMediaPicker } = await loadPicker();
  const request = { limitsLoader: loadMediaUploadLimits, maxCount: 1 };
  const [picked] = (await openMediaPicker('image', request)) ?? [];
  if (picked) uploadImage(editor, picked);
  editor.focus();
}

async function toggleLink(editor: ContentEditorController): Promise<void> {
  const { link, cursorStartPos: from, cursorEndPos: to } = editor.state.peek();
  if (link) {
    editor.send('unlink');
    return editor.goOnWriting();
  }
  const href = await showLinkDialog();
  if (href !== undefined) editor.send('link', { href, from, to });
  editor.focus();
}

const styles = StyleSheet.create({
  bar: { height: TOOLBAR_HEIGHT, borderTopWidth: 1 },
  tools: { alignItems: 'center', paddingHorizontal: space.sm },
  tool: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
  face: { width: 25, height: 20, filter: 'grayscale(1)' },
});
