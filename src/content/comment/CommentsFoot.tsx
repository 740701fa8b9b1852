/*
 * Puts the input bar into the foot of the sheet, on a surface with a thin line above, and passes
 * its props through unchanged; the list counts that line in its bottom spacing.
 */
import { StyleSheet } from 'react-native';
import { SheetFoot } from '@/ui/dialogs/SheetFoot';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { CommentInputBar } from './CommentInputBar';

/** The place to write, always in view. */
export function CommentsFoot(props: Parameters<typeof CommentInputBar>[0]) {
  const { surface, faint } = usePalette();
  return (
    <SheetFoot style={[styles.foot, { backgroundColor: surface, borderColor: faint }]}>
      <CommentInputBar {...props} />
    </SheetFoot>
  );
}

const styles = StyleSheet.create({ foot: { borderTopWidth: 1 } });
