import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CommunityGrid } from '@/content/community/CommunityGrid';
import { PostableChannels } from '@/content/community/PostableChannels';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import { AppButton } from '@/ui/button/AppButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { space } from '@/ui/theme/spacing';
import type { PostCommunityTarget } from '../PostEditorController';

/** Lets the author choose a community, then a channel of it; begins with the channels of `chosen`. */
export const pickCommunityTarget = (
  candidates: readonly Ref<Community>[],
  chosen: Ref<Community> | null = null,
): Promise<PostCommunityTarget | undefined> =>
  showScrollableSheet<PostCommunityTarget>('do-post/select-community', (close) => (
    <CommunityChannelPicker candidates={candidates} chosen={chosen} onClose={close} />
  ));

interface PickerProps {
  candidates: readonly Ref<Community>[];
  chosen: Ref<Community> | null;
  onClose: (target?: PostCommunityTarget) => void;
}

function CommunityChannelPicker({ candidates, chosen, onClose }: PickerProps) {
  const [community, setCommunity] = useState(chosen);
  if (!community) {
    return (
      <>
        <SheetTitleBar title="Select a Community" />
        <ScrollView style={styles.list} contentContainerStyle={styles.grid}>
          <CommunityGrid communities={candidates} onPress={setCommunity} hasButton={false} />
        </ScrollView>
      </>
    );
  }
  return (
    <>
      <View style={styles.head}>
        <AppButton
          icon="chevron-left"
          iconSize={20}
          accessibilityLabel="Back to the communities"
          onPress={() => setCommunity(null)}
        />
        <View style={styles.title}>
          <SheetTitleBar title="Select a Channel" />
        </View>
      </View>
      <PostableChannels
        communityId={community.peek().id}
        nothing="Uh oh, we couldn't find any valid channels..."
        onChosen={(channel) => onClose(channel && { community, channel })}
      />
    </>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', paddingLeft: space.xs },
  title: { flex: 1 },
  list: { flexGrow: 0, flexShrink: 1 },
  grid: { padding: space.md },
});
