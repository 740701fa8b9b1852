/*
 * Stages the opening of a sticker pack as layers over a dark page: the pack with its buttons, the
 * backpack, and the fanned stickers on top. One `PackOpening` holds the whole state and is shared
 * by all layers. Taps call its methods, and each layer watches just the values it needs to fade,
 * move or draw. The layers stay mounted throughout, so that they can fade both in and out.
 */
import { Image } from 'expo-image';
import { type ReactNode, useDeferredValue, useEffect, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import Animated, { cubicBezier } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Ref } from '@/core/ref';
import type { StickerPackModel, UserStickerPack } from '@/models';
import { vibrate } from '@/platform/haptics';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { FannedCard } from '@/ui/cards/FannedCard';
import { fanCardSize } from '@/ui/cards/fan';
import { Barrier } from '@/ui/dialogs/ModalSurroundings';
import { useScreenSize } from '@/ui/layout/screenSize';
import { RisesWithRoute } from '@/ui/motion/RisesWithRoute';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { useComputed } from '@/ui/reactive/useComputed';
import { AppText } from '@/ui/text/AppText';
import { liveInBrowsers, useSpokenText } from '@/ui/text/useSpokenText';
import { space } from '@/ui/theme/spacing';
import { StickerTile } from '../StickerTile';
import { CutPack } from './CutPack';
import { type OpenedSticker, PackOpening } from './PackOpening';
import { showStickerPackContents } from './StickerPackContentsView';

/**
 * Starts fast and slows down for a long time, so things seem to come to rest. All fades share it.
 */
const settle = cubicBezier(0.19, 1, 0.2, 1);

interface AppStickerPackOpenOverlayProps {
  pack: Ref<UserStickerPack>;
  onClose: () => void;
}

/** A small ceremony: the pack is cut open, its stickers are shown, and go home into the backpack. */
export function AppStickerPackOpenOverlay({ pack, onClose }: AppStickerPackOpenOverlayProps) {
  // One opening for as long as the overlay is mounted. It keeps the callbacks of the first render,
  // so a later `onClose` isn't picked up.
  const [opening] = useState(() => new PackOpening(pack, { onClose, onReveal: vibrate }));
  // Runs on unmount, however the overlay went away, so the opening is told even if nobody pressed
  // "Close".
  useEffect(() => () => opening.leave(), [opening]);
  const kind = useReactive(() => pack.value.stickerPack as Ref<StickerPackModel>);
  return (
    <View style={styles.page}>
      <Surroundings opening={opening} />
      <RisesWithRoute>
        <PackStand opening={opening} pack={kind} />
        <Backpack opening={opening} />
        <ShownStickers opening={opening} />
      </RisesWithRoute>
    </View>
  );
}

interface PartProps {
  opening: PackOpening;
}

function Surroundings({ opening }: PartProps) {
  // Whether a tap beside the pack closes the overlay depends on the state of the opening. When it
  // doesn't, the barrier gets no handler at all.
  const closesOnTap = useComputed(() => opening.closesOnTap);
  return <Barrier onTap={closesOnTap ? () => opening.close() : undefined} />;
}

function PackStand({ opening, pack }: PartProps & { pack: Ref<StickerPackModel> }) {
  const screen = useScreenSize();
  const { top, bottom } = useSafeAreaInsets();
  // Only the buttons depend on this stage. They fade but keep their place in the column, so the
  // pack doesn't jump when they go.
  const asks = useComputed(() => opening.stage.value === 'confirm');
  const isHere = useComputed(() => opening.container.value === 'pack');
  const room = screen.height - top - bottom - 220;
  // The smallest of three limits wins, the last being the width of a 2:3 pack that fits the height
  // left. A screen of 400 by 900 with insets of 50 and 30 has room for 600, so the limits are 280,
  // 332 and 400, and the width is 280. At 1000 by 700 without insets they are 700, 332 and 320,
  // which gives 320.
  const width = Math.min(screen.width * 0.7, 332, (room * 2) / 3);
  return (
    <Fade isShown={isHere} duration={500} drop={screen.height / 8} style={styles.stand}>
      <View style={[styles.column, { width }]}>
        <Fade isShown={asks} duration={300} style={styles.close}>
          <AppButton
            icon="remove"
            variant="solid"
            accessibilityLabel="Close"
            onPress={() => opening.close()}
          />
        </Fade>
        <CutPack opening={opening} pack={pack} />
        <Fade isShown={asks} duration={300} style={styles.buttons}>
          <AppButton
            label="Open pack"
            variant="solid"
            primary
            block
            onPress={() => void opening.open()}
          />
          <AppButton
            label="View contents"
            variant="outline"
            block
            onPress={() => void showStickerPackContents(pack)}
          />
        </Fade>
      </View>
    </Fade>
  );
}

/** Two pictures over each other, since one that had to load first would blink. */
function Backpack({ opening }: PartProps) {
  const { width } = useScreenSize();
  const { isHere, isOpen } = useReactive(() => ({
    isHere: opening.container.value === 'backpack',
    isOpen: opening.isBackpackOpen.value,
  }));
  // As wide as the screen, but at least 256. The picture is moved down by a quarter of its size,
  // so at 400 it sits 100 below the centre.
  const size = Math.max(width, 256);
  const picture = { width: size, height: size };
  return (
    <Fade isShown={isHere} duration={500} style={styles.backpack}>
      <View style={[picture, { transform: [{ translateY: size / 4 }] }]}>
        <Image
          source={illustrations.backpackClosed.source}
          accessibilityLabel=""
          accessibilityIgnoresInvertColors
          style={picture}
        />
        <Fade isShown={isOpen} duration={isOpen ? 250 : 500} style={StyleSheet.absoluteFill}>
          <Image
            source={illustrations.backpackOpen.source}
            accessibilityLabel=""
            accessibilityIgnoresInvertColors
            style={picture}
          />
        </Fade>
      </View>
    </Fade>
  );
}

function ShownStickers({ opening }: PartProps) {
  // They are drawn bit by bit while the pack is cut, which must not falter.
  const stickers = useDeferredValue(useRefValue(opening.openedStickers));
  const size = fanCardSize(useScreenSize());
  // Stickers without a name are dropped. If no name is left, `news` stays undefined and the box
  // isn't offered to screen readers.
  const names = stickers.map(({ sticker }) => sticker.peek().name).filter(Boolean);
  const news = names.length > 0 ? `You got ${names.join(', ')}` : undefined;
  useSpokenText(news);
  return (
    <View
      accessible={news !== undefined}
      {...liveInBrowsers}
      aria-label={news}
      style={styles.stickers}
    >
      {/* In a live region browsers say words, but no names. */}
      {Platform.OS === 'web' && news && <AppText style={styles.said}>{news}</AppText>}
      {stickers.map((opened) => (
        <ShownSticker key={opened.rank} opened={opened} count={stickers.length} size={size} />
      ))}
    </View>
  );
}

interface ShownStickerProps {
  opened: OpenedSticker;
  count: number;
  size: number;
}

/**
 * Each card watches the place of its own sticker, so one sticker can move without the others being
 * drawn again. The rank is its position in the fan and also its key, so it must be unique within a
 * pack.
 */
function ShownSticker({ opened, count, size }: ShownStickerProps) {
  const place = useRefValue(opened.place);
  return (
    <FannedCard index={opened.rank} count={count} isExpanded={place === 'shown'}>
      <StickerTile sticker={opened.sticker} size={size} />
    </FannedCard>
  );
}

interface FadeProps {
  isShown: boolean;
  duration: number;
  /** How far it sinks while it goes. */
  drop?: number;
  style?: object;
  children: ReactNode;
}

/**
 * Hidden content stays mounted, as it couldn't fade out otherwise. Opacity alone would leave it
 * within reach, so it is also hidden from screen readers and closed to touches. With a `drop` it
 * sinks by that much while it goes; the pack uses an eighth of the screen height, and the rest
 * stays in place.
 */
function Fade({ isShown, duration, drop = 0, style, children }: FadeProps) {
  const box = useOutOfReach(!isShown);
  return (
    <Animated.View
      {...box}
      aria-hidden={!isShown}
      pointerEvents={isShown ? 'box-none' : 'none'}
      style={[
        style,
        {
          opacity: isShown ? 1 : 0,
          transform: [{ translateY: isShown ? 0 : drop }],
          transitionProperty: ['opacity', 'transform'],
          transitionDuration: duration,
          transitionTimingFunction: settle,
        },
      ]}
    >
      {children}
    </Animated.View>
  );
}

/**
 * Pack, backpack and stickers all fill the same area. The column lets touches through beside its
 * children and the stickers take none, since they lie on top and would otherwise cover the
 * buttons.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'rgba(0, 0, 0, 0.8667)' },
  stand: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  column: { gap: space.md, pointerEvents: 'box-none' },
  close: { alignItems: 'flex-end' },
  buttons: { gap: space.md },
  backpack: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  said: { position: 'absolute', opacity: 0 },
  stickers: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
