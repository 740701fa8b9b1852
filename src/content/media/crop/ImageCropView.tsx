/*
 * Shows a picture behind a still frame and reports the part under it, in pixels of the picture,
 * when "Crop" is pressed. `ImageCropView` measures its room and mounts a `MeasuredView` for
 * exactly that size, which computes the sizes and the starting place once. Fingers and wheel then
 * drive shared values through `useCropMotion`, and `cropUnderFrame` translates them back. A new
 * size or address mounts the inner view afresh, and the `chosen` ref in the outer one carries the
 * crop across.
 */
import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import type { Ref } from '@/core/ref';
import type { MediaItem } from '@/models';
import type { CropRect } from '@/models/mediaItem';
import { AppButton } from '@/ui/button/AppButton';
import { AppImage } from '@/ui/image/AppImage';
import { clipped } from '@/ui/layout/clipped';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useBoxSize } from '@/ui/pager/useBoxSize';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import { useOwnSwipes } from '@/ui/touch/useOwnSwipes';
import { usePinchWheel } from '@/ui/touch/usePinchWheel';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import {
  type CropBounds,
  cropSizes,
  cropUnderFrame,
  maximumZoom,
  placeOfCrop,
  type Size,
} from './cropGeometry';
import { useCropMotion } from './useCropMotion';

interface ImageCropViewProps {
  image: Ref<MediaItem>;
  bounds: CropBounds;
  /**
   * Gets fractions of pixels too; rounding is left to the receiver.
   */
  onCrop: (crop: CropRect) => void;
}

/** A picture behind a frame, to be moved and enlarged until the frame holds what is to be shown. */
export function ImageCropView(props: ImageCropViewProps) {
  const box = useRef<ViewElement>(null);
  const { width, height, onLayout } = useBoxSize(box);
  const { mediaserverUrl } = useRefValue(props.image);
  // Lives out here because `MeasuredView` is replaced, with all its state, whenever its key
  // changes.
  const chosen = useRef<ChosenCrop | null>(null);
  return (
    <GestureHandlerRootView style={styles.fill}>
      <View ref={box} style={styles.fill} onLayout={onLayout}>
        {height > 0 && (
          <MeasuredView
            // Each room for the picture has measures of its own.
            key={`${mediaserverUrl} ${width} ${height}`}
            view={{ width, height: height - BUTTON_ROOM }}
            chosen={chosen}
            {...props}
          />
        )}
      </View>
    </GestureHandlerRootView>
  );
}

/** What the frame holds by now, which a device that is turned doesn't change. */
interface ChosenCrop {
  /**
   * The picture that the crop belongs to. With another one the crop is ignored.
   */
  url: string;
  read: () => CropRect;
}

interface MeasuredViewProps extends ImageCropViewProps {
  /**
   * The room for the picture alone, with the button's share already taken off.
   */
  view: Size;
  chosen: RefObject<ChosenCrop | null>;
}

function MeasuredView({ image, bounds, onCrop, view, chosen }: MeasuredViewProps) {
  const { imgUrl, mediaserverUrl, avgImgColor, cropRect, width, height } = useRefValue(image);
  // Runs once per mount, so `sizes` keeps its identity and the listener that depends on it isn't
  // rebuilt. Later changes of the record or the bounds don't move the picture under the user's
  // fingers.
  const [{ sizes, mostZoom, start }] = useState(() => {
    const sizes = cropSizes({ width, height }, view, bounds.aspectRatio);
    const mostZoom = maximumZoom({ width, height }, bounds);
    // While a new view is first rendered, `chosen` still holds the reader of the view it replaces.
    // That one answers in pixels of the picture, which mean the same at any size on screen.
    // Without a reader for this address the record's own crop is the start.
    const before = chosen.current?.url === mediaserverUrl ? chosen.current.read() : cropRect;
    return { sizes, mostZoom, start: placeOfCrop(sizes, before, mostZoom) };
  });
  const { gesture, listener, style, isMoving, place } = useCropMotion(sizes, start, mostZoom);
  // Reads the shared values when called, so it tells the place of that moment and not of the last
  // render.
  const readCrop = () => cropUnderFrame(sizes, place());
  // Has no dependencies on purpose: after each render the ref gets the newest reader.
  useEffect(() => {
    chosen.current = { url: mediaserverUrl, read: readCrop };
  });
  // "Crop" stays disabled until the picture has loaded, has come to rest and is large enough for
  // the bounds.
  const [isLoaded, setLoaded] = useState(false);
  const box = useRef<ViewElement>(null);
  useOwnSwipes(box, () => true);
  // The wheel goes to the same listener as the fingers, so both obey the same limits and end in
  // the same glide.
  usePinchWheel(box, listener, { takesPlainWheel: true });
  const { base } = sizes;
  const frame = useMemo(() => framePlace(sizes.frame, view), [sizes, view]);
  return (
    <>
      <GestureDetector gesture={gesture}>
        <View
          ref={box}
          collapsable={false}
          style={[styles.view, { height: view.height, backgroundColor: avgImgColor ?? '#000000' }]}
        >
          <Animated.View
            style={[styles.picture, { left: frame.left, top: frame.top, ...base }, style]}
          >
            <AppImage url={imgUrl} alt="Picture to crop" onLoad={() => setLoaded(true)} />
          </Animated.View>
          <View style={[styles.shade, shadeAround(frame)]} />
          <View style={[styles.frame, frame]} />
          {!isLoaded && (
            <View style={styles.waiting}>
              <CircleProgress size={32} color="#ffffff" />
            </View>
          )}
        </View>
      </GestureDetector>
      <AppButton
        label="Crop"
        variant="solid"
        primary
        block
        disabled={mostZoom < 1 || isMoving || !isLoaded}
        onPress={() => onCrop(readCrop())}
        style={styles.button}
      />
    </>
  );
}

/**
 * Centres the frame in the view: one of 390 by 390 in a view of 390 by 700 stands at left 0, top
 * 155.
 */
const framePlace = ({ width, height }: Size, view: Size) => ({
  left: (view.width - width) / 2,
  top: (view.height - height) / 2,
  width,
  height,
});

/**
 * Borders that fill the gaps around the frame, and hardly more: an iPhone paints them into a bitmap
 * of their size. The inner edge lies right on the frame's.
 */
function shadeAround({ left, top, width, height }: ReturnType<typeof framePlace>) {
  // A gap of 155 gets a border of 160, so the shade starts at 155 - 160 = -5 and the view clips
  // what sticks out. A gap of 0 gets no border.
  const [x, y] = [borderOver(left), borderOver(top)];
  return {
    left: left - x,
    top: top - y,
    width: width + 2 * x,
    height: height + 2 * y,
    borderLeftWidth: x,
    borderRightWidth: x,
    borderTopWidth: y,
    borderBottomWidth: y,
  };
}

/** Browsers cut borders down to whole pixels of the screen, which multiples of 8 already are. */
const borderOver = (gap: number) => Math.ceil(gap / 8) * 8;

/**
 * The button's height and its vertical margins. It has to change along with `styles.button`, or
 * the picture and the button no longer fit the measured height.
 */
const BUTTON_ROOM = 36 + 2 * space.sm;

/**
 * The picture's origin must stay its top left corner: `x` and `y` measure from that corner to the
 * frame's, and scaling about the centre would shift the picture away from what `cropUnderFrame`
 * computes. The layers above the picture let touches through, so that dragging works across the
 * whole view.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  view: { overflow: clipped },
  picture: { position: 'absolute', transformOrigin: 'top left' },
  shade: {
    position: 'absolute',
    borderColor: 'rgba(0, 0, 0, 0.749)',
    pointerEvents: 'none',
  },
  frame: {
    position: 'absolute',
    borderWidth: 1.5,
    borderColor: 'rgba(255, 255, 255, 0.749)',
    pointerEvents: 'none',
  },
  waiting: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#212121',
    pointerEvents: 'none',
  },
  button: { marginVertical: space.sm, marginHorizontal: space.md },
});
