import { type ReactNode, useDeferredValue, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackpackStickerCell } from '@/content/sticker/BackpackStickerCell';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import type {
  PlaceableStickerLists,
  StickerSort,
  StickerWithCount,
} from '@/services/stickers/placeableStickers';
import { StickerService } from '@/services/stickers/StickerService';
import { AppButton } from '@/ui/button/AppButton';
import { showListDialog } from '@/ui/dialogs/showListDialog';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** The user's stickers by where they come from. */
export function OwnedStickers() {
  const stickers = useDeferredValue(useRefValue(StickerService.instance.stickers));
  // What comes out of a pack is drawn here while its show goes on.
  return useMemo(() => <Groups lists={stickers} />, [stickers]);
}

function Groups({ lists }: { lists: PlaceableStickerLists }) {
  const { eventStickers, creatorStickers, generalStickers } = lists;
  const groups = [
    eventStickers,
    generalStickers,
    ...creatorStickers.map(({ stickers }) => stickers),
  ].filter(({ length }) => length > 0);
  const isMixed = groups.length > 1;
  return (
    <View style={styles.section}>
      <SectionHeader
        title="Stickers"
        size={19}
        trailing={
          groups.length > 0 && (
            <AppButton
              icon="filter"
              accessibilityLabel="Sort stickers"
              onPress={() => void chooseSort()}
            />
          )
        }
      />
      {groups.length === 0 && (
        <AppText align="center" style={styles.empty}>
          You have no stickers. Open packs to get some!
        </AppText>
      )}
      <BackpackStickerGrid
        title={isMixed && <GroupTitle text="Event stickers" />}
        stickers={eventStickers}
      />
      {creatorStickers.map(({ creator, stickers }) => (
        <BackpackStickerGrid
          key={creator.peek().id}
          title={<CreatorTitle creator={creator} />}
          stickers={stickers}
        />
      ))}
      <BackpackStickerGrid
        title={isMixed && <GroupTitle text="General stickers" />}
        stickers={generalStickers}
      />
    </View>
  );
}

function chooseSort(): Promise<unknown> {
  const sortBy = (sort: StickerSort) => (close: () => unknown) => {
    close();
    StickerService.instance.sortBy(sort);
  };
  return showListDialog(
    [
      { label: 'Rarity', icon: 'sparkles', onTap: sortBy('rarity') },
      { label: 'Mastery', icon: 'star', onTap: sortBy('mastery') },
    ],
    'Sort stickers by',
  );
}

interface BackpackStickerGridProps {
  title: ReactNode;
  stickers: readonly StickerWithCount[];
}

function BackpackStickerGrid({ title, stickers }: BackpackStickerGridProps) {
  if (stickers.length === 0) return null;
  return (
    <>
      {title}
      <GridLayout
        items={stickers}
        keyOf={({ sticker }) => sticker.peek().id}
        maxItemWidth={88}
        rowSpacing={space.md}
        columnSpacing={space.sm}
        renderItem={(entry) => <BackpackStickerCell entry={entry} size={80} />}
      />
    </>
  );
}

const GroupTitle = ({ text }: { text: string }) => (
  <AppText variant="titleSmall" size={15} role="heading" aria-level={3}>
    {text}
  </AppText>
);

function CreatorTitle({ creator }: { creator: Ref<User> }) {
  const username = useReactive(() => creator.value.username);
  return (
    <View style={styles.creator}>
      <UserAvatar user={creator} size={19} showMarks={false} showFrame={false} />
      <GroupTitle text={`@${username} stickers`} />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.md },
  empty: { paddingVertical: space.md },
  creator: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
});
