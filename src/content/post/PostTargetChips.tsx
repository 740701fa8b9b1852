/*
 * Lists the places a post was published in as a strip of tappable chips. `targetsOf` turns the
 * game, the realms and the communities into one common shape, and the component draws that shape
 * without knowing the kinds. The order is fixed: the game first, then realms, then communities. A
 * post without any of them gets no strip.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { CommunityThumbnail } from '@/content/community/CommunityThumbnail';
import { CommunityThumbnailImage } from '@/content/community/CommunityThumbnailImage';
import type { Color } from '@/core/color';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { openCommunityPage } from '@/pages/communities';
import { openGamePage } from '@/pages/games';
import { openRealmPage } from '@/pages/realms';
import type { IconName } from '@/ui/icons/AppIcon';
import { EdgeFade } from '@/ui/lists/EdgeFade';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppTag } from '@/ui/tag/AppTag';
import { LabelChip } from '@/ui/tag/LabelChip';
import { TightTexts } from '@/ui/text/textGrowth';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/**
 * `key`, `label` and `open` are taken out for the tappable part, and whatever else is in here is
 * spread onto `LabelChip`. A field added here therefore arrives there as a prop.
 */
interface Target {
  key: string;
  label: string;
  leading?: ReactNode;
  trailingIcon?: IconName;
  open: () => void;
}

/** Where the post was published: its game, its realms, its communities. */
export function PostTargetChips({ post, color }: { post: Ref<EmberlitPost>; color: Color }) {
  // `targetsOf` runs inside the reactive read because it reads many refs, such as names and
  // covers, and the chips should follow them.
  const targets = useReactive(() => targetsOf(post.value));
  if (targets.length === 0) return null;
  return (
    <EdgeFade
      axis="horizontal"
      length={30}
      style={styles.strip}
      contentContainerStyle={styles.chips}
    >
      {targets.map(({ key, open, label, ...chip }) => (
        <Tappable
          key={key}
          aria-label={label}
          onPress={open}
          hitSlop={space.xs}
          style={styles.chip}
        >
          <TightTexts>
            <LabelChip label={label} color={color} borderColor="transparent" dense {...chip} />
          </TightTexts>
        </Tappable>
      ))}
    </EdgeFade>
  );
}

function targetsOf({ game, realms, communities }: EmberlitPost): Target[] {
  const held = game.value;
  const ofGame: Target[] = held
    ? [
        {
          key: 'game',
          label: held.title,
          leading: (
            <AppTag text="Game" backgroundColor="rgba(255,255,255,0.2)" foregroundColor="#fff" />
          ),
          // `held` has shown that the game is there, but the type of the ref around it still
          // allows null, hence the cast.
          open: () => void openGamePage({ game: game as Ref<typeof held> }),
        },
      ]
    : [];
  // The kind is part of the key, as ids may coincide between kinds: a realm 7 and a community 7
  // become `realm 7` and `community 7`. The star appears only where the post went to a channel of
  // the community.
  return [
    ...ofGame,
    ...realms.value.map(({ value: { realm } }) => ({
      key: `realm ${realm.value.id}`,
      label: realm.value.name,
      leading: <CommunityThumbnailImage item={realm.value.cover} height={20} radius="sm" />,
      open: () => void openRealmPage({ realm }),
    })),
    ...communities.value.map(({ value: { community, channel } }) => ({
      key: `community ${community.value.id}`,
      label: community.value.name,
      leading: <CommunityThumbnail community={community} size={20} />,
      trailingIcon: channel.value ? ('star' as const) : undefined,
      open: () => void openCommunityPage('pill', { community }),
    })),
  ];
}

/**
 * The strip must not shrink: it stands in a column that gives way when room is short, and would be
 * cut off below the 24 of its chips.
 */
const styles = StyleSheet.create({
  strip: { flexShrink: 0, height: 24, marginBottom: 6, marginLeft: space.md },
  chips: { gap: space.xs, alignItems: 'center' },
  chip: { minHeight: 24, justifyContent: 'center', borderRadius: radius.sm },
});
