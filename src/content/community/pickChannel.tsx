import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { Community, CommunityChannel } from '@/models';
import { fetchPostableChannels } from '@/services/communities/postableChannels';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { FirstLoad } from '@/ui/lists/PagedScrollView';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { ChannelRow } from './ChannelRow';

interface PickChannelOptions {
  /** The id of a channel that is not offered. */
  except?: number;
}

/** Lets somebody choose one of the channels that they may post in. */
export const pickChannel = (
  community: Ref<Community>,
  { except }: PickChannelOptions = {},
): Promise<Ref<CommunityChannel> | undefined> =>
  showScrollableSheet<Ref<CommunityChannel>>('select-channel', (close) => (
    <>
      <SheetTitleBar title="Select a Channel" />
      <Choices communityId={community.peek().id} except={except} onChosen={close} />
    </>
  ));

interface ChoicesProps extends PickChannelOptions {
  communityId: number;
  /** Without a channel when there is nothing to choose from. */
  onChosen: (channel?: Ref<CommunityChannel>) => void;
}

function Choices({ communityId, except, onChosen }: ChoicesProps) {
  const [channels, setChannels] = useState<readonly Ref<CommunityChannel>[] | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: read once, when the sheet opens
  useEffect(() => {
    let isOpen = true;
    fetchPostableChannels(communityId).then(
      (found) => isOpen && setChannels(found.filter((it) => it.peek().id !== except)),
      (error) => {
        showErrorGrowl(error);
        if (isOpen) onChosen();
      },
    );
    return () => {
      isOpen = false;
    };
  }, []);
  if (!channels) return <FirstLoad />;
  if (channels.length === 0) {
    return (
      <AppText color="fgMuted" align="center" style={styles.nothing}>
        Uh oh, looks like there are no eligible channels to select...
      </AppText>
    );
  }
  return (
    <ScrollView style={styles.list}>
      {channels.map((channel) => (
        <ChannelRow key={channel.peek().id} channel={channel} onPress={() => onChosen(channel)} />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
  nothing: { padding: space.xl },
});
