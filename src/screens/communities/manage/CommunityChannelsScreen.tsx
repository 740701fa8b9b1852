/*
 * Lists a community's channels, with its preset channels on top and the archived ones under a
 * second tab, and lets those with the permission add, open and reorder them. One ChannelManager
 * per mounted screen does the loading and moving and holds the loaded page. The components below
 * it only subscribe to its refs, so a change made through the manager shows up without being
 * passed along. Load errors reach the screen through the manager's error controller.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ChannelLine, ChannelRow } from '@/content/community/ChannelRow';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import type { Ref } from '@/core/ref';
import type { Community, CommunityChannel } from '@/models';
import { hasPermissions } from '@/models/permissions';
import { openCommunityChannelEditPage, openCommunityPresetChannelPage } from '@/pages/communities';
import { AppButton } from '@/ui/button/AppButton';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { ReorderableList } from '@/ui/lists/ReorderableList';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { TabBar } from '@/ui/tabs/TabBar';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { ChannelManager } from './ChannelManager';

const tabs = [
  { key: 'regular', label: 'Channels' },
  { key: 'archived', label: 'Archived' },
];

/** Where a community's channels are arranged. */
export function CommunityChannelsScreen({ community }: { community: Ref<Community> }) {
  const [manager] = useState(() => new ChannelManager(community));
  // The void operator makes the effect return undefined. React would otherwise be handed the
  // promise where it expects a cleanup function.
  useEffect(() => void manager.load(), [manager]);
  const mayEdit = useReactive(() => mayEditChannels(community.value));
  return (
    <CommunityPageFrame
      community={community}
      title="Channels"
      actions={
        mayEdit && (
          <AppButton
            icon="add"
            accessibilityLabel="Add a channel"
            onPress={() => void openCommunityChannelEditPage({ community, channel: null })}
          />
        )
      }
    >
      <LoadStateBuilder
        asPage={false}
        controller={manager.errors}
        builder={() => <Channels manager={manager} />}
      />
    </CommunityPageFrame>
  );
}

/**
 * Takes the plain community, so the caller decides whether to subscribe: both callers pass
 * community.value inside useReactive and so follow a change of permissions.
 */
const mayEditChannels = (community: Community) =>
  hasPermissions(community, { required: ['community-channels'] });

function Channels({ manager }: { manager: ChannelManager }) {
  // Holds the key of an entry in tabs. The choice is kept even while the tab bar is hidden.
  const [selected, select] = useState('regular');
  const { isLoaded, hasArchived } = useReactive(() => ({
    isLoaded: manager.isLoaded.value,
    hasArchived: manager.page.hasArchivedChannels.value,
  }));
  // Checks hasArchived as well as the chosen tab. If the last archived channel is restored while
  // its tab is selected, the tab bar disappears, and without this check the user would be left on
  // an empty archive with no way back to the regular list.
  const showsArchive = hasArchived && selected === 'archived';
  return (
    <>
      {isLoaded && hasArchived && (
        <TabBar name="Channels" tabs={tabs} selected={selected} onSelect={select} />
      )}
      <PagedScrollView isLoading={!isLoaded} onRefresh={manager.load}>
        {showsArchive ? <Archive manager={manager} /> : <RegularChannels manager={manager} />}
      </PagedScrollView>
    </>
  );
}

function Archive({ manager: { page } }: { manager: ChannelManager }) {
  // One of the two permissions is enough to open an archived channel, whereas mayEditChannels asks
  // for community-channels itself. With neither, onPress is undefined and the rows are for reading
  // only.
  const { channels, mayOpen } = useReactive(() => ({
    channels: page.archivedChannels.value,
    mayOpen: hasPermissions(page.community.value, {
      required: ['community-channels', 'community-competitions'],
      any: true,
    }),
  }));
  return channels.map((channel) => (
    <ChannelRow
      key={channel.peek().id}
      channel={channel}
      onPress={mayOpen ? () => edit(page.community, channel) : undefined}
    />
  ));
}

function RegularChannels({ manager }: { manager: ChannelManager }) {
  // held is the ref and not its value. It is read inside useReactive below, which is what
  // subscribes this list to reordering and to added or removed channels.
  const { community, channels: held } = manager.page;
  // The presets are fixed in number and order, featured before all, and are drawn apart from the
  // reorderable list, so they can't be dragged. While isSaving is true that list is disabled,
  // which keeps a second move from starting before the first has been dealt with.
  const { channels, presets, isSaving, mayEdit } = useReactive(() => ({
    channels: held.value,
    presets: [community.value.featuredPresetChannel, community.value.allPresetChannel],
    isSaving: manager.isSaving.value,
    mayEdit: mayEditChannels(community.value),
  }));
  const { faint } = usePalette();
  return (
    <>
      {presets.map((preset) => (
        <ChannelLine
          key={preset.peek().key}
          name={preset.peek().title}
          background={preset.peek().background}
          onPress={
            mayEdit
              ? () => void openCommunityPresetChannelPage({ community, channel: preset })
              : undefined
          }
        />
      ))}
      <View style={[styles.divider, { backgroundColor: faint }]} />
      {channels.length === 0 && <NoCommentsEmptyState message="There are no channels yet." />}
      {mayEdit ? (
        <ReorderableList
          items={channels}
          keyOf={(channel) => channel.peek().id}
          nameOf={(channel) => channel.peek().shownName}
          disabled={isSaving}
          onReorder={(from, to) => void manager.move(from, to)}
          renderItem={(channel) => (
            <View style={styles.beforeHandle}>
              <ChannelRow channel={channel} onPress={() => edit(community, channel)} />
            </View>
          )}
        />
      ) : (
        channels.map((channel) => <ChannelRow key={channel.peek().id} channel={channel} />)
      )}
    </>
  );
}

/**
 * Shared by the archived and the regular rows. The same page opened with a null channel makes a
 * new one, as the add button does.
 */
const edit = (community: Ref<Community>, channel: Ref<CommunityChannel>) =>
  void openCommunityChannelEditPage({ community, channel });

/**
 * beforeHandle keeps 40 free on the right of each row in the reorderable list, so the row ends
 * before the drag handle.
 */
const styles = StyleSheet.create({
  divider: { height: 1, marginVertical: space.sm },
  beforeHandle: { paddingRight: 40 },
});
