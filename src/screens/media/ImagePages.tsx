import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ChannelBackgroundSection } from '@/content/media/forms/ChannelBackgroundSection';
import { HeaderGuidelines } from '@/content/media/forms/HeaderGuidelines';
import { WideImageForm } from '@/content/media/forms/WideImageForm';
import type { Ref } from '@/core/ref';
import type { Community } from '@/models';
import type { CommunityPresetChannel } from '@/models/community';
import { currentUserRef } from '@/models/currentUser';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

function ImagePage({ title, children }: { title: string; children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <PageFrame title={title}>
      <ScrollView contentContainerStyle={[styles.items, { paddingBottom: space.md + bottom }]}>
        {children}
      </ScrollView>
    </PageFrame>
  );
}

export function ProfileHeaderScreen() {
  const user = useRefValue(currentUserRef);
  return (
    <ImagePage title="Edit Header">
      {user ? (
        <WideImageForm user={user} />
      ) : (
        <AppText>You must be logged in to change your profile header.</AppText>
      )}
      <HeaderGuidelines />
    </ImagePage>
  );
}

export const CommunityHeaderScreen = ({ community }: { community: Ref<Community> }) => (
  <ImagePage title="Community Header">
    <WideImageForm community={community} />
    <HeaderGuidelines />
  </ImagePage>
);

export const PresetChannelScreen = ({ channel }: { channel: Ref<CommunityPresetChannel> }) => (
  <ImagePage title="Channel Details">
    <ChannelBackgroundSection channel={channel} />
  </ImagePage>
);

const styles = StyleSheet.create({ items: { gap: space.lg, padding: space.md } });
