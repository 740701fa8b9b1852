import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { ChannelBackgroundSection } from '@/content/media/forms/ChannelBackgroundSection';
import { HeaderGuidelines } from '@/content/media/forms/HeaderGuidelines';
import { WideImageForm } from '@/content/media/forms/WideImageForm';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import type { CommunityPresetChannel } from '@/models/community';
import { currentUserRef } from '@/models/currentUser';
import { PageFrame } from '@/ui/layout/PageFrame';
import { usePageTitle } from '@/ui/layout/usePageTitle';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { OverlineTitle } from '@/ui/text/OverlineTitle';
import { space } from '@/ui/theme/spacing';

function Items({ children }: { children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollView contentContainerStyle={[styles.items, { paddingBottom: space.md + bottom }]}>
      {children}
    </ScrollView>
  );
}

export function ProfileHeaderScreen() {
  const user = useRefValue(currentUserRef);
  return (
    <PageFrame title="Edit Header">
      <Items>
        {user ? (
          <WideImageForm user={user} />
        ) : (
          <AppText>You must be logged in to change your profile header.</AppText>
        )}
        <HeaderGuidelines />
      </Items>
    </PageFrame>
  );
}

export const CommunityHeaderScreen = ({ community }: { community: Ref<Community> }) => (
  <CommunityPageFrame community={community} title="Community Header">
    <Items>
      <WideImageForm community={community} />
      <HeaderGuidelines />
    </Items>
  </CommunityPageFrame>
);

interface PresetChannelProps {
  community: Ref<Community>;
  channel: Ref<CommunityPresetChannel>;
}

export function PresetChannelScreen({ community, channel }: PresetChannelProps) {
  const { title } = channel.peek();
  usePageTitle(`Channel Details of ${title}`);
  return (
    <CommunityPageFrame
      community={community}
      title={<OverlineTitle overline="Channel Details" title={title} />}
    >
      <Items>
        <ChannelBackgroundSection channel={channel} />
      </Items>
    </CommunityPageFrame>
  );
}

const styles = StyleSheet.create({ items: { gap: space.lg, padding: space.md } });
