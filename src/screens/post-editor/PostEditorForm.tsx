import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { BackgroundView } from '@/content/background/BackgroundView';
import { FormPageLayout, useFootAboveTools } from '@/content/editor/FormPageLayout';
import type { Ref } from '@/core/ref';
import type { BackgroundModel } from '@/models';
import { useBackRule } from '@/routes/back';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { askWhileSending } from '@/ui/forms/useDiscardQuestion';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useIsKeyboardUp } from '@/ui/layout/useIsKeyboardUp';
import { easeOutExpo, useReducedMotion } from '@/ui/motion/motion';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { AppText } from '@/ui/text/AppText';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { EditorBar } from './EditorBar';
import { LeadCard } from './LeadCard';
import { LowerSection } from './LowerSection';
import { PostMediaRow, useTileSize } from './media/PostMediaRow';
import type { PostEditorController } from './PostEditorController';
import { PostEditorToolbar, TOOLBAR_HEIGHT } from './PostEditorToolbar';

const CARD_HEIGHT = 150;
const MOVE_MS = 200;
/** Most saves are answered by then. */
const PATIENCE_MS = 5000;

interface EditorProps {
  editor: PostEditorController;
}

/** One page for the whole post: the words, and around them all that can come with them. */
export function PostEditorForm({ editor }: EditorProps) {
  const isKeyboardUp = useIsKeyboardUp();
  const isTyping = useRefValue(editor.leadFocused) && isKeyboardUp;
  return (
    <PageFrame bar={<EditorBar editor={editor} isTyping={isTyping} />}>
      <AppFormScaffold form={editor.form}>
        <LockedWhileSaving editor={editor}>
          <Body editor={editor} isTyping={isTyping} />
        </LockedWhileSaving>
      </AppFormScaffold>
    </PageFrame>
  );
}

/**
 * Blocks the form while it is being saved: a change made now would be lost, or published all the
 * same.
 */
function LockedWhileSaving({ editor, children }: EditorProps & { children: React.ReactNode }) {
  const { form } = editor;
  const isSaving = useRefValue(form.submitting);
  const isSlow = useIsSlow(isSaving);
  const box = useOutOfReach(isSaving);
  const leave = async () => {
    const outcome = `your post may still be ${editor.savingAsDraft.peek() ? 'saved' : 'published'}`;
    if (await askWhileSending(form, outcome)) form.close();
  };
  useBackRule({
    applies: () => form.submitting.peek(),
    run: () => void (isSlow && leave()),
  });
  return (
    <>
      {isSlow && <WaitingNotice />}
      <View
        {...box}
        style={[
          styles.fill,
          isSaving && styles.saving,
          { pointerEvents: isSaving ? 'none' : 'auto' },
        ]}
      >
        {children}
      </View>
    </>
  );
}

function useIsSlow(isSaving: boolean): boolean {
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    if (!isSaving) return;
    const timer = setTimeout(() => setSlow(true), PATIENCE_MS);
    return () => {
      clearTimeout(timer);
      setSlow(false);
    };
  }, [isSaving]);
  return isSlow;
}

function WaitingNotice() {
  const text = 'Still waiting for an answer...';
  useSpokenText(text);
  return (
    <NoticeCard style={styles.notice}>
      <AppText role="status">{text}</AppText>
    </NoticeCard>
  );
}

/** While somebody types, the card with the words takes the room of all the rest. */
function Body({ editor, isTyping }: EditorProps & { isTyping: boolean }) {
  const [height, setHeight] = useState(0);
  const typing = useGliding(isTyping);
  const tile = useTileSize();
  const background = useReactive(() => editor.background);
  const foot = useFootAboveTools(editor.leadEditor);
  const between = (rest: number, typed: number) =>
    typing.interpolate({ inputRange: [0, 1], outputRange: [rest, typed] });
  const cardPlace = {
    top: between(tile + 2 * space.md, space.md),
    height: between(CARD_HEIGHT, Math.max(height - 2 * space.md, CARD_HEIGHT)),
  };
  return (
    <FormPageLayout controller={editor.leadEditor} modelData={editor.textArgs}>
      {background && (
        <BackgroundView
          background={background as Ref<BackgroundModel | null>}
          dimming={0.2}
          style={styles.background}
        />
      )}
      <View
        onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        style={styles.fill}
      >
        <AppThemeBuilder brightness={background ? 'dark' : undefined}>
          <View collapsable={false} aria-hidden={isTyping} style={styles.fill}>
            <PostMediaRow editor={editor} onBackground={background !== null} />
            <View style={styles.cardPlace} />
            <LowerSection editor={editor} onBackground={background !== null} />
          </View>
        </AppThemeBuilder>
        <Animated.View style={[styles.dim, { opacity: between(0, 0.45) }]} />
        <Animated.View style={[styles.card, cardPlace]}>
          <LeadCard editor={editor} />
        </Animated.View>
      </View>
      <View {...foot}>{!isTyping && <PostEditorToolbar editor={editor} />}</View>
    </FormPageLayout>
  );
}

function useGliding(isOn: boolean): Animated.Value {
  const value = useRef(new Animated.Value(isOn ? 1 : 0)).current;
  const isStill = useReducedMotion();
  useEffect(() => {
    const motion = Animated.timing(value, {
      toValue: isOn ? 1 : 0,
      duration: isStill ? 0 : MOVE_MS,
      easing: easeOutExpo,
      // It moves sizes, which native drivers can't.
      useNativeDriver: false,
    });
    motion.start();
    return () => motion.stop();
  }, [value, isOn, isStill]);
  return value;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  saving: { opacity: 0.6 },
  notice: { borderRadius: 0 },
  background: { position: 'absolute', top: 0, left: 0, right: 0, bottom: TOOLBAR_HEIGHT },
  cardPlace: { height: CARD_HEIGHT + space.md },
  dim: { ...StyleSheet.absoluteFill, backgroundColor: '#000000', pointerEvents: 'none' },
  card: { position: 'absolute', left: space.md, right: space.md },
});
