/*
 * Looks a channel up by its id among the models and shows a tag for a jam, a tag for a draft,
 * both, or nothing at all.
 */
import { StyleSheet, View } from 'react-native';
import { CommunityChannel, findRef } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppTag } from '@/ui/tag/AppTag';
import { space } from '@/ui/theme/spacing';

/** Says of a community's channel that it is a game jam, or not published yet. */
export function ChannelTags({ channelId }: { channelId: number }) {
  // The lookup may find no channel. Both checks below are then false and the component renders
  // null, so that no empty view adds a gap in the parent.
  const channel = useReactive(() => findRef(CommunityChannel, channelId)?.value);
  const isJam = channel?.type === 'competition';
  const isDraft = channel?.visibility === 'draft';
  if (!isJam && !isDraft) return null;
  return (
    <View style={styles.tags}>
      {isJam && <AppTag text="Game Jam" icon="jams" />}
      {isDraft && <AppTag text="Draft" />}
    </View>
  );
}

const styles = StyleSheet.create({ tags: { flexDirection: 'row', gap: space.xs } });
