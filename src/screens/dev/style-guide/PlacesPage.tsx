/*
 * Shows the sample communities, channels and realms as tiles, rows, cards, thumbnails and banners.
 * The records are refs held at module level, so one record appears in several sections, and peek
 * reads its id or fields where a plain value is needed. Whole groups are walked with
 * Object.values, so an entry added to the samples turns up here by itself. The page's own state,
 * the chosen realms, is kept in RealmChoice.
 */
import { useState } from 'react';
import { ChannelPicture } from '@/content/community/ChannelPicture';
import { ChannelRow } from '@/content/community/ChannelRow';
import { ChannelTags } from '@/content/community/ChannelTags';
import { CommunityTile } from '@/content/community/CommunityCard';
import { CommunityGrid } from '@/content/community/CommunityGrid';
import { CommunityJoinButton } from '@/content/community/CommunityJoinButton';
import { CommunityRow } from '@/content/community/CommunityRow';
import { CommunityThumbnail } from '@/content/community/CommunityThumbnail';
import { GameCommunityCard } from '@/content/community/GameCommunityCard';
import { RealmCard } from '@/content/realm/RealmCard';
import { RealmGrid } from '@/content/realm/RealmGrid';
import type { Ref } from '@/core/ref';
import { CommunityChannel, type Realm } from '@/models';
import { openRealmSelectorPage } from '@/pages/realms';
import { AppButton } from '@/ui/button/AppButton';
import { GradientBanner } from '@/ui/image/GradientBanner';
import { GridLayout } from '@/ui/lists/GridLayout';
import { GuideRow, GuideSection } from './GuideSection';
import { channels, communities, realms, someTheme } from './places';

/**
 * These three are picked by name because some sections contrast particular cases: the banners, for
 * instance, set the header of pictured against that of bare.
 */
const { bare, joined, pictured } = communities;
/**
 * Registered once, when the module loads, and not on each render. ChannelTags below is handed just
 * the id of this channel, not the ref, so the tags shown beside the bare community belong to a
 * draft competition.
 */
const jam = CommunityChannel.register({ id: 900_001, type: 'competition', visibility: 'draft' });
/**
 * Built once, so the grid and the tiles receive the same array, in the same order, on every
 * render.
 */
const allCommunities = Object.values(communities);

/** Communities and realms. */
export const PlacesPage = () => (
  <>
    <GuideSection title="Communities to find">
      <CommunityGrid communities={allCommunities} />
    </GuideSection>
    <GuideSection title="Those one knows">
      <GridLayout
        items={allCommunities}
        keyOf={(community) => community.peek().id}
        columns={5}
        columnSpacing={8}
        renderItem={(community) => <CommunityTile community={community} size={56} />}
      />
    </GuideSection>
    <GuideSection title="Communities in lists">
      <CommunityRow
        community={joined}
        trailing={<CommunityJoinButton community={joined} disabled />}
      />
      <CommunityRow community={bare} trailing={<ChannelTags channelId={jam.peek().id} />} />
    </GuideSection>
    <GuideSection title="Channels">
      {Object.values(channels).map((channel) => (
        <ChannelRow key={channel.peek().id} channel={channel} />
      ))}
      <GuideRow>
        {Object.values(channels).map((channel) => {
          // ChannelPicture takes plain values instead of the ref, so they are read out here; the
          // id serves as the key, which must be unique within the row.
          const { id, shownName, background } = channel.peek();
          return <ChannelPicture key={id} name={shownName} background={background} size={72} />;
        })}
      </GuideRow>
    </GuideSection>
    <GuideSection title="Communities of games">
      <GameCommunityCard community={pictured} />
      <GameCommunityCard community={bare} />
    </GuideSection>
    <GuideSection title="Their pictures">
      <GuideRow>
        <CommunityThumbnail community={pictured} size={64} frameWidth={2} />
        <CommunityThumbnail community={joined} size={48} frameWidth={2} />
        <CommunityThumbnail community={bare} size={36} />
        <CommunityThumbnail community={pictured} size={20} />
      </GuideRow>
    </GuideSection>
    <GuideSection title="What their pages begin with">
      <GradientBanner item={pictured.peek().header} color="#5a189a" hasBottomShade />
      <GradientBanner item={bare.peek().header} color="#ff7b00" hasBottomShade />
    </GuideSection>
    <GuideSection title="Realms">
      <RealmGrid realms={Object.values(realms)} buttonType="follow" />
    </GuideSection>
    <GuideSection title="Realms to choose">
      <RealmChoice />
    </GuideSection>
    <GuideSection title="Realms in other colors">
      <GridLayout
        items={Object.values(realms)}
        keyOf={(realm) => realm.peek().id}
        columns={3}
        columnSpacing={12}
        renderItem={(realm) => <RealmCard realm={realm} themeRef={someTheme} />}
      />
    </GuideSection>
  </>
);

/**
 * A component of its own, so that a new choice renders just this button again and not the whole
 * page.
 */
function RealmChoice() {
  // Starts empty, and is forgotten when the page is unmounted.
  const [selected, onSelect] = useState<readonly Ref<Realm>[]>([]);
  // The selector page gets the current choice, a limit of 5 and the state setter, so what it
  // passes to onSelect becomes the new selection. The label follows from the length: "Choose
  // realms (0)" at first, "Choose realms (3)" once three refs are set.
  return (
    <AppButton
      label={`Choose realms (${selected.length})`}
      variant="outline"
      onPress={() => void openRealmSelectorPage({ max: 5, selected, onSelect })}
    />
  );
}
