import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { showErrorGrowl } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import type { Ref } from '@/core/ref';
import type { CommunityChannel } from '@/models';
import { fetchPostableChannels } from '@/services/communities/postableChannels';
import { FirstLoad } from '@/ui/lists/PagedScrollView';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { ChannelRow } from './ChannelRow';

const logger = new AppLogger('CommunityChannels');

interface PostableChannelsProps {
  communityId: number;
  /** The id of a channel that is not offered. */
  except?: number;
  /** The text shown when there is no channel to choose. */
  nothing: string;
  /** Without a channel when they could not be read. */
  onChosen: (channel?: Ref<CommunityChannel>) => void;
}

/** The channels of a community that one may post in, to choose one. */
export function PostableChannels(props: PostableChannelsProps) {
  const { communityId, except, nothing, onChosen } = props;
  const [channels, setChannels] = useState<readonly Ref<CommunityChannel>[] | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: read once for each community
  useEffect(() => {
    // An answer for a list that has gone changes nothing.
    let isOpen = true;
    setChannels(null);
    fetchPostableChannels(communityId).then(
      (found) => isOpen && setChannels(found.filter((it) => it.peek().id !== except)),
      (error) => {
        if (!isOpen) return;
        logger.severe('Error loading community channels.', error);
        showErrorGrowl(error, { alreadyReported: true });
        onChosen();
      },
    );
    return () => {
      isOpen = false;
    };
  }, [communityId]);
  if (!channels) return <FirstLoad />;
  if (channels.length === 0) {
    return (
      <AppText color="fgMuted" align="center" style={styles.nothing}>
        {nothing}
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
