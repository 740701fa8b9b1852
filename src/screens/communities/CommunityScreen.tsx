import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { NewPostButton } from '@/content/post/NewPostButton';
import type { JsonMap } from '@/core/jsonTypes';
import type { Ref } from '@/core/ref';
import { Community } from '@/models';
import { type CommunityTarget, communityRoute } from '@/pages/communities';
import { useShownArg } from '@/routes/useShownArg';
import { findCommunity } from '@/services/communities/communityFields';
import { OpenCommunity } from '@/services/communities/OpenCommunity';
import { filterPostableChannels } from '@/services/communities/postableChannels';
import { showCommunity } from '@/services/communities/shownCommunity';
import { FoldingPage } from '@/ui/folding/FoldingPage';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { CommunityHeader, CommunityPicture } from './CommunityHeader';
import { CommunityMenuButton } from './CommunityMenuButton';
import { FeedTitleBar } from './FeedTitleBar';
import { useChannelTabs } from './useChannelTabs';

/** One community: what it is, the way in, and the posts of its channels. */
export function CommunityScreen({ community, id, path, channel }: CommunityTarget) {
  const answer = useRef<JsonMap>(undefined);
  const fetch = async () => {
    const found = await findCommunity({ id, path });
    answer.current = found.answer;
    return found.community;
  };
  return (
    <ModelPageLoader
      type={Community}
      {...{ id, fetch }}
      known={community}
      builder={(found) => (
        <OpenedPage community={found} channel={channel} answer={answer.current} />
      )}
    />
  );
}

interface OpenedPageProps {
  community: Ref<Community>;
  channel?: string;
  answer?: JsonMap;
}

function OpenedPage({ community, ...begin }: OpenedPageProps) {
  const [page] = useState(() => new OpenCommunity(community, begin));
  useEffect(() => {
    const leave = showCommunity(page);
    void page.load();
    return () => {
      leave();
      page.close();
    };
  }, [page]);
  const { theme, channel } = useReactive(() => ({
    theme: community.value.theme,
    channel: page.channelPath,
  }));
  useShownArg(communityRoute, 'community', community);
  useShownArg(communityRoute, 'channel', channel);
  return (
    <AppThemeBuilder themeRef={theme}>
      <LoadStateBuilder controller={page.errors} builder={() => <CommunityPage page={page} />} />
    </AppThemeBuilder>
  );
}

function CommunityPage({ page }: { page: OpenCommunity }) {
  const { name, selected, canPost } = useReactive(() => ({
    name: page.community.value.name,
    selected: String(page.selectedId.value),
    canPost: filterPostableChannels(page.channels.value).length > 0,
  }));
  return (
    <View style={styles.page}>
      <FoldingPage
        title={name}
        actions={<CommunityMenuButton community={page.community} />}
        picture={<CommunityPicture community={page.community} />}
        header={<CommunityHeader page={page} />}
        tabs={useChannelTabs(page)}
        selected={selected}
        pinned={<FeedTitleBar page={page} />}
        onRefresh={page.load}
      />
      <NewPostButton shown={canPost} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
