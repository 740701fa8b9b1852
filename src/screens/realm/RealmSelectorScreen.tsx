/*
 * Lets people search for realms and choose some of them, keeping the choice to itself until it is
 * saved. The trimmed text selects a PagedList through useResults, whose realms fill a grid of
 * tiles. Tiles and chips both change the choice through toggle, which replaces the working array,
 * and as the title, the chips and the tiles are all drawn from that array they agree with each
 * other. Saving hands the choice to onSelect and then closes; leaving in another way tells the
 * caller nothing.
 */
import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { CommunityThumbnailImage } from '@/content/community/CommunityThumbnailImage';
import { RealmCard } from '@/content/realm/RealmCard';
import type { PagedList } from '@/core/paging/PagedList';
import type { Ref } from '@/core/ref';
import type { Realm } from '@/models';
import { useCloser } from '@/routes/back';
import { realmSearch } from '@/services/realms/realmSearch';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { AppPill } from '@/ui/button/AppPill';
import { SearchField } from '@/ui/forms/inputs/SearchField';
import { AppIcon } from '@/ui/icons/AppIcon';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useScreenSize } from '@/ui/layout/screenSize';
import { gridColumns } from '@/ui/lists/GridLayout';
import { PagedListView } from '@/ui/lists/PagedListView';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { FadeInSwitch } from '@/ui/motion/FadeInSwitch';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { floatingShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';

const TILE = 160;

interface RealmSelectorScreenProps {
  /**
   * Limits what can be added from the grid. A selection handed in may already be larger.
   */
  max: number;
  selected: readonly Ref<Realm>[];
  onSelect: (realms: Ref<Realm>[]) => void;
}

/** Chooses the realms of a post. Whoever asked gets them once they are saved. */
export function RealmSelectorScreen({ max, selected, onSelect }: RealmSelectorScreenProps) {
  const close = useCloser();
  // selected is just the starting point, and later changes to it are not followed. Updates build
  // new arrays, so the caller's own stays as it was.
  const [working, setWorking] = useState(selected);
  const [text, setText] = useState('');
  // Trimmed, so a space typed at the end neither starts another search nor changes the key of the
  // list below.
  const results = useResults(text.trim());
  const { width } = useScreenSize();
  // Compared by id and not by ref, so a realm that a search returns in another ref still counts as
  // chosen.
  const isChosen = (realm: Ref<Realm>) => working.some((it) => it.peek().id === realm.peek().id);
  // Removing works at any count. Adding does not look at max: the limit is kept by RealmTile,
  // which passes no onPress once the choice is full. New realms go to the end, where Chosen
  // scrolls to show them.
  const toggle = (realm: Ref<Realm>) =>
    setWorking(
      isChosen(realm)
        ? working.filter((it) => it.peek().id !== realm.peek().id)
        : [...working, realm],
    );
  // The caller gets an array of its own. An empty choice is saved as well and arrives as an empty
  // list.
  const save = () => {
    onSelect([...working]);
    close();
  };
  // The key of the list is the query, so each new query mounts a new view and no scroll position
  // carries over from the last. The row of chips is left out entirely while nothing is chosen.
  return (
    <PageFrame
      name="Select Realms"
      title={<Title count={working.length} max={max} />}
      actions={<AppButton label="Save" variant="solid" primary onPress={save} />}
    >
      {working.length > 0 && <Chosen realms={working} onRemove={toggle} />}
      <View style={styles.search}>
        <SearchField value={text} onChangeText={setText} />
      </View>
      <View style={styles.grid}>
        <PagedListView
          key={text.trim()}
          list={results}
          columns={gridColumns(width - 2 * space.md, TILE, space.sm)}
          keyOf={(realm) => realm.peek().id}
          loadMoreDistance={300}
          bottomSpacing={space.md}
          renderRow={(realm) => (
            <RealmTile
              realm={realm}
              isChosen={isChosen(realm)}
              isFull={working.length >= max}
              onToggle={() => toggle(realm)}
            />
          )}
          empty={
            <EmptyState
              illustration={illustrations.noCommentsSmall}
              message="We couldn't find any matching realms."
              scrollable={false}
            />
          }
        />
      </View>
    </PageFrame>
  );
}

/** A text that was searched for before shows what it found, without asking again. */
function useResults(query: string): PagedList<Ref<Realm>> {
  // Lives as long as the screen is mounted. The Map built on later renders is thrown away, as
  // useRef keeps the first.
  const searches = useRef(new Map<string, PagedList<Ref<Realm>>>()).current;
  // The list is stored during the render, so the next render with the same query finds the same
  // object. Otherwise each render would make a new list and the effect below would load it again.
  const results = searches.get(query) ?? realmSearch(query);
  searches.set(query, results);
  useEffect(() => {
    // Going from "cats" to "dogs" and back finds the first list loaded and asks for nothing. A
    // list that was left before it had loaded is refreshed again.
    if (!results.isLoaded.peek()) void results.refresh();
  }, [results]);
  return results;
}

/**
 * The count stands out when it is above the limit, not when it reaches it: 3/3 stays muted, 4/3
 * gets the notice colour.
 */
const Title = ({ count, max }: { count: number; max: number }) => (
  <View style={styles.title}>
    <AppText variant="titleLarge" role="heading" numberOfLines={1}>
      Select Realms
    </AppText>
    <AppText size={13} weight={700} color={count > max ? 'notice' : 'fgMuted'}>
      {`${count}/${max}`}
    </AppText>
  </View>
);

interface ChosenProps {
  realms: readonly Ref<Realm>[];
  onRemove: (realm: Ref<Realm>) => void;
}

function Chosen({ realms, onRemove }: ChosenProps) {
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  // The number of chips at the last change of size. It starts at the current number, so the row
  // does not scroll when it first appears.
  const held = useRef(realms.length);
  // Runs when the size of the content changes and not when a realm is added, because the end lies
  // further right only after the new chip has been laid out. Going from 2 to 3 scrolls there;
  // going from 3 to 2 just updates the number, so removing a chip does not make the row jump.
  const showNewest = () => {
    if (realms.length > held.current) scroller.current?.scrollToEnd({ animated: true });
    held.current = realms.length;
  };
  return (
    <ScrollRow
      ref={scroller}
      onContentSizeChange={showNewest}
      style={styles.chosen}
      contentContainerStyle={styles.chips}
    >
      {realms.map((realm) => (
        <Chip key={realm.peek().id} realm={realm} onDelete={() => onRemove(realm)} />
      ))}
    </ScrollRow>
  );
}

/**
 * Reads the realm's ref itself, so a changed name or cover reaches the chip without a change of
 * the choice.
 */
function Chip({ realm, onDelete }: { realm: Ref<Realm>; onDelete: () => void }) {
  const { name, cover } = useReactive(() => {
    const { name, cover } = realm.value;
    return { name, cover };
  });
  const picture = <CommunityThumbnailImage item={cover} height={20} radius="sm" />;
  return <AppPill label={name} leading={picture} size={13} onDelete={onDelete} />;
}

interface RealmTileProps {
  realm: Ref<Realm>;
  isChosen: boolean;
  isFull: boolean;
  onToggle: () => void;
}

function RealmTile({ realm, isChosen, isFull, onToggle }: RealmTileProps) {
  // With a limit of 3 and three chosen, those three can still be tapped to make room, while all
  // other tiles are locked.
  const isOutOfReach = isFull && !isChosen;
  // Name and picture of a locked tile fade, but the lock and its text lie outside the faded view
  // and keep their full strength. The layer with the mark covers the card, so its style lets
  // touches through; without that, a chosen tile could not be tapped off again.
  return (
    <View aria-disabled={isOutOfReach} style={styles.tile}>
      <View style={isOutOfReach && styles.faded}>
        <RealmCard realm={realm} isChosen={isChosen} onPress={isOutOfReach ? null : onToggle} />
      </View>
      {(isChosen || isOutOfReach) && (
        <View style={[styles.over, isOutOfReach && styles.aboveName]}>
          <FadeInSwitch of={String(isChosen)} style={styles.mark}>
            {isChosen ? (
              <View style={styles.check}>
                <AppIcon name="check" size={24} color="#000000" />
              </View>
            ) : (
              <>
                <AppIcon name="lock" size={24} />
                <AppText variant="labelMedium" align="center">
                  Realm limit reached
                </AppText>
              </>
            )}
          </FadeInSwitch>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  title: { flexDirection: 'row', alignItems: 'baseline', gap: space.sm },
  chosen: { flexGrow: 0 },
  chips: { gap: space.sm, paddingHorizontal: space.md, paddingTop: space.sm },
  search: { paddingHorizontal: space.md, paddingVertical: space.sm },
  // With the space around its tiles it lines up with the field.
  grid: { flex: 1, paddingHorizontal: space.sm },
  tile: { padding: space.xs },
  faded: { opacity: 0.3, filter: [{ grayscale: 1 }] },
  over: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  aboveName: { justifyContent: 'flex-start', paddingTop: space.sm },
  mark: { alignItems: 'center', gap: space.sm, padding: space.sm },
  check: {
    width: 48,
    height: 48,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#ffffff',
    boxShadow: floatingShadows,
  },
});
