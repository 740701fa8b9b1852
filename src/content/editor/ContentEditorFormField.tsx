import { useEffect, useMemo, useRef } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import { newWebviewHandler } from '@/services/config/options';
import { ThemeService } from '@/services/ThemeService';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { useTextScale } from '@/ui/text/textGrowth';
import { useThemeScope } from '@/ui/theme/AppThemeScope';
import { useHeld } from '@/ui/time/useHeld';
import type { ContentDocument } from '../document/ContentDocument';
import { ContentViewer } from '../viewer/ContentViewer';
import type { ContentViewerStyle } from '../viewer/ContentViewerStyle';
import type { EditorLook } from './ContentEditorController';
import { ContentEditorScope } from './ContentEditorScope';
import { EditorPageView } from './EditorPageView';
import type { EditorPageHandle } from './editorPageProps';

/** One line, until the page has told how high its text is. */
const ONE_LINE = 48;
const PATIENCE_MS = 1000;

interface ContentEditorFormFieldProps {
  /** The text to edit. What code puts there comes into the editor at once. */
  document: Ref<ContentDocument | null>;
  onChanged: (document: ContentDocument) => void;
  placeholder: string;
  /** Grows with its text, up to the height that its place has; else it fills that place. */
  fitContent?: boolean;
  autoFocus?: boolean;
}

/** The editor itself. It stands below the `FormPageLayout` of its screen. */
export function ContentEditorFormField(props: ContentEditorFormFieldProps) {
  const { document, onChanged, placeholder, fitContent = false, autoFocus = false } = props;
  const editor = useValueScope(ContentEditorScope);
  const isShown = useRefValue(editor.shown);
  // An editor page that is kept comes back at once, but takes memory from the page above it.
  const hasPage = useReactive(() => editor.shown.value || newWebviewHandler.value);
  const isReady = useRefValue(editor.initialized);
  const { height } = useRefValue(editor.window);
  const look = useEditorLook();

  const latest = useRef(onChanged);
  useEffect(() => {
    latest.current = onChanged;
  });
  useEffect(() => {
    editor.onContentChanged = (edited) => latest.current(edited);
    // React draws late: only here is it known whether a text comes from the page or from code.
    const follow = () => {
      const text = document.peek();
      if (text && text !== editor.document.peek()) editor.load(text);
    };
    follow();
    return document.addListener(follow);
  }, [editor, document]);
  useEffect(() => {
    if (editor.initialized.peek()) editor.sendTheme(look);
  }, [editor, look]);

  const start = (page: EditorPageHandle) => {
    editor.page = page;
    const text = editor.document.peek();
    if (text) editor.sendInitialize(text, placeholder, look);
    if (autoFocus) page.focus();
  };
  const latestStart = useRef(start);
  latestStart.current = start;
  useEffect(() => {
    if (isShown && editor.page && !editor.initialized.peek()) latestStart.current(editor.page);
  }, [editor, isShown]);
  useEffect(() => {
    if (!hasPage) return;
    return () => editor.forgetPage();
  }, [editor, hasPage]);
  return (
    <View
      style={fitContent ? [styles.fitting, { height: Math.max(height, ONE_LINE) }] : styles.filling}
    >
      <View collapsable={false} style={[styles.filling, { opacity: isReady ? 1 : 0 }]}>
        {hasPage && <EditorPageView onLoad={start} onMessage={(text) => editor.receive(text)} />}
      </View>
      {!isReady && <WaitingText document={editor.document} />}
      <SlowSign isWaiting={isShown && !isReady} />
    </View>
  );
}

/** On a slow connection a browser takes its time to fetch the editor's page. */
function SlowSign({ isWaiting }: { isWaiting: boolean }) {
  const isSlow = useHeld(isWaiting, PATIENCE_MS);
  return (
    isSlow && (
      <View style={styles.slow}>
        <LoadingMascot />
      </View>
    )
  );
}

/** The text as the editor's page will show it, which takes a moment to come back. */
function WaitingText({ document }: { document: Ref<ContentDocument | null> }) {
  const text = useRefValue(document);
  const box = useOutOfReach(true);
  return (
    <View {...box} aria-hidden style={styles.waiting}>
      {text?.hasContent && <ContentViewer content={text.shownText} style={editorLook} />}
    </View>
  );
}

const editorLook: ContentViewerStyle = { baseTextStyle: { size: 16, lineHeight: 24 } };

/** Android enlarges the letters of web views by itself, as people chose it for all apps. */
const useEditorTextScale = Platform.OS === 'android' ? () => 1 : useTextScale;

/** The look of the editor, as it is told of it. A new object only when that changes. */
function useEditorLook(): EditorLook {
  const { themeRef, palette } = useThemeScope();
  const theme = useReactive(() => themeRef.value ?? ThemeService.instance.theme.value);
  const textScale = useEditorTextScale();
  return useMemo(
    () => ({ theme, isDark: palette.brightness === 'dark', textScale }),
    [theme, palette, textScale],
  );
}

const styles = StyleSheet.create({
  // Its place may be lower than the text, which then scrolls.
  fitting: { flexShrink: 1 },
  filling: { flex: 1 },
  slow: { position: 'absolute', top: 10, right: 16, pointerEvents: 'none' },
  waiting: {
    ...StyleSheet.absoluteFill,
    overflow: 'hidden',
    paddingHorizontal: 16,
    paddingVertical: 12,
    pointerEvents: 'none',
  },
});
