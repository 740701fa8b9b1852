/*
 * Lays out one chip for each reaction on a target, either wrapped over several lines or in a
 * single row that scrolls sideways. The list is read reactively from the target, while each chip
 * gets the reaction's own ref and follows its changes itself. Settings for the chips' looks pass
 * through `look` untouched.
 */
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { ReactionCount } from '@/models';
import type { Reactable } from '@/models/emojiReactions';
import type { StoreModel } from '@/models/store/storeModel';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { ReactionCountChip } from './ReactionCountChip';

interface ReactionChipsRowProps {
  target: Ref<StoreModel & Reactable>;
  /** Scrolls sideways, in place of taking more lines. */
  singleLine?: boolean;
  chosenId?: number;
  emojiSize?: number;
  textSize?: number;
  onPress?: (reaction: ReactionCount) => void;
  onLongPress?: (reaction: ReactionCount) => void;
}

/** Every emoji that people gave to a comment or a message; nothing where there is none. */
export function ReactionChipsRow({
  target,
  singleLine = false,
  onPress,
  onLongPress,
  ...look
}: ReactionChipsRowProps) {
  const reactions = useReactive(() => target.value.reactionCounts.value);
  if (reactions.length === 0) return null;
  // Chips are keyed by the reaction's id, so each keeps its hop state when the list changes. A
  // missing handler stays undefined instead of being wrapped, because the chip disables itself
  // when it has neither. The handlers peek at the press, so they pass on the reaction as it is
  // then.
  const chips = reactions.map((reaction) => (
    <ReactionCountChip
      key={reaction.peek().id}
      reaction={reaction}
      onPress={onPress && (() => onPress(reaction.peek()))}
      onLongPress={onLongPress && (() => onLongPress(reaction.peek()))}
      {...look}
    />
  ));
  if (!singleLine) return <View style={[styles.chips, styles.lines]}>{chips}</View>;
  return (
    <ScrollRow style={styles.scroller} contentContainerStyle={[styles.chips, styles.line]}>
      {chips}
    </ScrollRow>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', gap: space.xs },
  lines: { flexWrap: 'wrap' },
  scroller: { flexGrow: 0, flexShrink: 0 },
  line: { paddingHorizontal: space.md },
});
