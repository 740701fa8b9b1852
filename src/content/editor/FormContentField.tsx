import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FormField } from '@/ui/forms/FormField';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { useValueScope } from '@/ui/reactive/ValueScope';
import { AppText } from '@/ui/text/AppText';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import type { ContentDocument } from '../document/ContentDocument';
import { ContentEditorFormField } from './ContentEditorFormField';
import { ContentEditorScope } from './ContentEditorScope';

interface FormContentFieldProps {
  /** Holds a document from the start. */
  field: FormField<ContentDocument>;
  placeholder: string;
  autoFocus?: boolean;
  /** Fills its place and scrolls inside, as on a page that is all text; else it grows with its text. */
  fill?: boolean;
  /** The most that it grows, before it scrolls. */
  maxHeight?: number;
  /** The page itself says what is wrong. */
  hidesError?: boolean;
  /**
   * Takes no more words. Unless this says otherwise, that is so while the form is being sent: its
   * page closes then, and whatever was typed since would be lost.
   */
  isLocked?: boolean;
}

/** The input for rich text: a box as those of other inputs, with what is wrong below it. */
export function FormContentField(props: FormContentFieldProps) {
  const { field, placeholder, autoFocus, fill = false, maxHeight, hidesError } = props;
  const editor = useValueScope(ContentEditorScope);
  const isSending = useRefValue(field.form.submitting);
  const isLocked = props.isLocked ?? isSending;
  const lock = useOutOfReach(isLocked);
  useEffect(() => {
    if (isLocked) editor.blur();
  }, [editor, isLocked]);
  const palette = usePalette();
  const isFocused = useComputed(() => editor.state.value.isFocused);
  const error = useReactive(() => field.visibleError);
  useSpokenText((!hidesError && error) || undefined);

  useEffect(() => {
    const { preparations } = field.form;
    field.isTyped = true;
    preparations.add(editor);
    return () => void preparations.delete(editor);
  }, [field, editor]);

  const borderColor = error ? palette.notice : isFocused ? palette.accent : palette.muted;
  const input = (
    <ContentEditorFormField
      document={field.value}
      onChanged={(document) => field.edit(document)}
      placeholder={placeholder}
      autoFocus={autoFocus}
      fitContent={!fill}
    />
  );
  return (
    <View
      {...lock}
      style={[styles.group, fill && styles.fill, { pointerEvents: isLocked ? 'none' : 'auto' }]}
    >
      {fill ? (
        input
      ) : (
        <View style={[styles.box, { borderColor, backgroundColor: palette.surface, maxHeight }]}>
          {input}
        </View>
      )}
      {error !== null && !hidesError && (
        <AppText
          variant="bodySmall"
          color="notice"
          role="alert"
          style={fill ? styles.pageError : styles.error}
        >
          {error}
        </AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.xs },
  fill: { flex: 1 },
  box: { borderWidth: 1.5, borderRadius: radius.sm, overflow: 'hidden' },
  error: { paddingHorizontal: space.xs },
  // In line with the text, which has the whole page.
  pageError: { paddingHorizontal: space.lg, paddingBottom: space.sm },
});
