import { type ReactNode, useMemo, useRef, useState } from 'react';
import { Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { cubicBezier } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { openBackpackPage } from '@/pages/stickers';
import { ownedEntries, type StickerWithCount } from '@/services/stickers/placeableStickers';
import { StickerService } from '@/services/stickers/StickerService';
import { AppButton } from '@/ui/button/AppButton';
import { useScreenSize } from '@/ui/layout/screenSize';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReducedMotion } from '@/ui/motion/motion';
import { SelectionBorder } from '@/ui/motion/SelectionBorder';
import { Pager, type PagerHandle } from '@/ui/pager/Pager';
import { SpokenTurns } from '@/ui/pager/SpokenTurns';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { elevation4Shadows } from '@/ui/theme/shadows';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { STICKER_SIZE, StickerTile } from '../StickerTile';
import { useStickerDrag } from './dragSticker';
import { PlaceBar } from './PlaceBar';
import type { PlacementRun } from './PlacementRun';
import { BAND_HEIGHT, SheetBand } from './SheetBand';
import { WhileOut } from './WhileOut';

const SPACING = space.sm;
const ROWS = 3;
const BAR = 64;
const DRAGGED_BAR = 12;
const TURN_MS = 250;

const glide = {
  transitionProperty: 'transform' as const,
  transitionTimingFunction: cubicBezier(0.35, 0.91, 0.33, 0.97),
};

interface StickerPage {
  key: string;
  entries: readonly StickerWithCount[];
}

/** The user's stickers, to be dragged onto the page. It makes way while one of them is out. */
export function StickerSheet({ run }: { run: PlacementRun }) {
  const { width } = useScreenSize();
  const { bottom } = useSafeAreaInsets();
  const { surface } = usePalette();
  const columns = Math.max(Math.floor(width / 72), 1);
  const stickers = useReactive(() => ownedEntries(StickerService.instance.stickers.value));
  const rows = stickers.length ? Math.min(Math.ceil(stickers.length / columns), ROWS) : 2;
  const cell = (width - (columns - 1) * SPACING - 2 * space.md) / columns;
  const height = cell * rows + (rows - 1) * SPACING + 2 * space.md;
  return (
    <Panel run={run} height={height} bottom={bottom}>
      <SheetBand run={run} />
      <View role="group" aria-label="Stickers" style={styles.fill}>
        <View style={[styles.ground, { backgroundColor: surface }]} />
        <WhileIn run={run}>
          {stickers.length === 0 ? (
            <NoStickers run={run} />
          ) : (
            <StickerPages {...{ stickers, columns, cell, run }} />
          )}
        </WhileIn>
        <WhileOut run={run} style={StyleSheet.absoluteFill}>
          <View style={styles.bar}>
            <PlaceBar run={run} />
          </View>
        </WhileOut>
      </View>
    </Panel>
  );
}

interface PartProps {
  run: PlacementRun;
  style?: ViewStyle;
  children: ReactNode;
}

/**
 * Moves beside its content, which has more to do than to be drawn again with every sticker. Its box
 * holds the band as well, which couldn't be scrolled on Android otherwise.
 */
function Panel({ run, height, bottom, children }: PartProps & { height: number; bottom: number }) {
  const isStill = useReducedMotion();
  const inView = useComputed(() => {
    if (!run.isStickerOut) return null;
    return run.dragged.value ? DRAGGED_BAR : BAR;
  });
  return (
    <Animated.View
      pointerEvents="box-none"
      style={[
        styles.sheet,
        {
          height: BAND_HEIGHT + height + bottom,
          transform: [{ translateY: height - (inView ?? height) }],
        },
        { ...glide, transitionDuration: isStill ? 0 : 200 },
      ]}
    >
      {children}
    </Animated.View>
  );
}

/**
 * Hides the sheet under the view that takes its place. On phones, fingers would still reach the
 * sheet through that view; in browsers they don't, and `pointerEvents` would restyle every sticker.
 */
const away = Platform.select({
  web: { opacity: 0 },
  default: { opacity: 0, pointerEvents: 'none' as const },
});

function WhileIn({ run, children }: PartProps) {
  const isOut = useComputed(() => run.isStickerOut);
  const box = useOutOfReach(isOut);
  return (
    <View {...box} aria-hidden={isOut} style={[styles.fill, isOut && away]}>
      {children}
    </View>
  );
}

function NoStickers({ run }: { run: PlacementRun }) {
  const isLoading = useRefValue(run.placeableLoading);
  if (isLoading) {
    return (
      <View style={styles.empty}>
        <LoadingMascot />
      </View>
    );
  }
  const openBackpack = () => {
    run.closePlacement();
    void openBackpackPage();
  };
  return (
    <View style={styles.empty}>
      <AppText size={14} align="center">
        You don't have any stickers yet.
      </AppText>
      <AppButton label="Open backpack" variant="solid" primary onPress={openBackpack} />
    </View>
  );
}

interface StickerPagesProps {
  stickers: readonly StickerWithCount[];
  columns: number;
  cell: number;
  run: PlacementRun;
}

function StickerPages({ stickers, columns, cell, run }: StickerPagesProps) {
  const { width } = useScreenSize();
  const { muted, accent } = usePalette();
  const isLoading = useRefValue(run.placeableLoading);
  const [current, setCurrent] = useState(0);
  const pager = useRef<PagerHandle>(null);
  const pages = useMemo(() => {
    const size = columns * ROWS;
    return Array.from({ length: Math.ceil(stickers.length / size) }, (_, page): StickerPage => {
      return { key: `${page}`, entries: stickers.slice(page * size, (page + 1) * size) };
    });
  }, [stickers, columns]);
  const renderPage = useMemo(
    () =>
      ({ entries }: StickerPage) => (
        <View style={styles.grid}>
          {entries.map((entry) => (
            <View
              key={entry.sticker.peek().id}
              style={[styles.cell, { width: cell, height: cell }]}
            >
              <SheetSticker entry={entry} run={run} />
            </View>
          ))}
        </View>
      ),
    [cell, run],
  );
  return (
    <>
      <View collapsable={false} style={[styles.fill, isLoading && styles.waiting]}>
        {pages.length > 1 && (
          <SpokenTurns
            what="page"
            name={`Page ${current + 1} of ${pages.length}`}
            index={current}
            count={pages.length}
            onTurn={(index) => pager.current?.scrollTo(index, TURN_MS)}
          />
        )}
        <Pager
          axis="horizontal"
          pageSize={width}
          items={pages}
          renderPage={renderPage}
          onIndexChange={setCurrent}
          followsKeys
          handle={pager}
        />
      </View>
      {isLoading && (
        <View style={styles.cover}>
          <LoadingMascot />
        </View>
      )}
      {pages.length > 1 && (
        <View style={styles.dots}>
          <SelectionBorder
            selected={current}
            count={pages.length}
            color={muted}
            selectedColor={accent}
          />
        </View>
      )}
    </>
  );
}

function SheetSticker({ entry, run }: { entry: StickerWithCount; run: PlacementRun }) {
  const { sticker, count } = entry;
  const gesture = useStickerDrag(sticker, 'sheet');
  const name = useReactive(() => sticker.value.name ?? 'Sticker');
  const isOut = useComputed(
    () => run.dragged.value?.sticker === sticker || run.pendingPlacement.value?.sticker === sticker,
  );
  const left = Math.max((count ?? 0) - (isOut ? 1 : 0), 0);
  return (
    <GestureDetector gesture={gesture}>
      <View collapsable={false}>
        <Tappable
          aria-label={`${name}, ${left} left`}
          pressColor="none"
          onPress={() => run.putDown(sticker)}
        >
          <StickerTile
            sticker={sticker}
            size={STICKER_SIZE}
            count={left}
            isSilhouette={isOut}
            showsOrigin
          />
        </Tappable>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
  },
  ground: { ...StyleSheet.absoluteFill, boxShadow: elevation4Shadows },
  fill: { flex: 1 },
  waiting: { opacity: 0.3, pointerEvents: 'none' },
  cover: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  bar: { height: BAR },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.lg },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING, padding: space.md },
  cell: { alignItems: 'center', justifyContent: 'center' },
  dots: { position: 'absolute', left: space.md, right: space.md, bottom: space.xs },
});
