import { type ReactNode, useContext, useEffect, useMemo, useRef } from 'react';
import {
  Animated,
  type KeyDownEvent,
  type LayoutRectangle,
  Platform,
  StyleSheet,
  View,
} from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import { AppIcon } from '@/ui/icons/AppIcon';
import { floatingShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { EdgeScroll, ScrollerContext } from './EdgeScroll';

interface ReorderActions {
  move: (from: number, distance: number) => void;
  /** How far from its old place it will come to rest. */
  restAt: (from: number, distance: number) => number;
  drop: (from: number, distance: number) => void;
  step: (from: number, by: number) => void;
}

interface ReorderableItemProps {
  index: number;
  name: string;
  horizontal: boolean;
  disabled: boolean;
  /** There is no other place to move to. */
  isAlone: boolean;
  /** Some item of the list is dragged. */
  isMoving: boolean;
  isDragged: boolean;
  /** How far it makes way for that one. */
  shift: number;
  actions: ReorderActions;
  onLayout: (place: LayoutRectangle) => void;
  children: ReactNode;
}

/** A finger that scrolls passes over the items of a phone; a mouse takes them by their handle. */
const hasHandle = Platform.OS === 'web';
const HOLD_MS = 300;
const REST_MS = 150;

export function ReorderableItem(props: ReorderableItemProps) {
  const { index, name, horizontal, disabled, isAlone, isDragged, actions, onLayout, children } =
    props;
  const scroller = useContext(ScrollerContext);
  const offset = useOffset(props);
  const place = useRef({ index, horizontal, offset });
  place.current = { index, horizontal, offset };

  const gesture = usePanGesture(
    useMemo(() => {
      const at = (event: { absoluteX: number; absoluteY: number }) =>
        place.current.horizontal ? event.absoluteX : event.absoluteY;
      // From where the finger came down: a gesture itself leaves out the way until it was sure.
      let start = 0;
      let finger = 0;
      let edges: EdgeScroll | null = null;
      const gone = () => finger - start + (edges?.distance ?? 0);
      const follow = () => {
        place.current.offset.setValue(gone());
        actions.move(place.current.index, gone());
      };
      return {
        runOnJS: true,
        enabled: !disabled && !isAlone,
        ...(!hasHandle && { activateAfterLongPress: HOLD_MS }),
        onBegin: (event) => {
          start = at(event);
        },
        onActivate: (event) => {
          finger = at(event);
          edges = new EdgeScroll(scroller.current, place.current.horizontal, follow);
          actions.move(place.current.index, 0);
        },
        onUpdate: (event) => {
          finger = at(event);
          edges?.follow(finger);
          follow();
        },
        onDeactivate: (event) => {
          finger = at(event);
          edges?.stop();
          const { index: from, offset: held } = place.current;
          const distance = gone();
          Animated.timing(held, {
            toValue: actions.restAt(from, distance),
            duration: REST_MS,
            useNativeDriver: false,
          }).start(() => actions.drop(from, distance));
        },
      } satisfies Parameters<typeof usePanGesture>[0];
    }, [actions, disabled, isAlone, scroller]),
  );

  const transform = [
    horizontal ? { translateX: offset } : { translateY: offset },
    { scale: isDragged ? 1.03 : 1 },
  ];
  const content = (
    <View
      onLayout={({ nativeEvent }) => onLayout(nativeEvent.layout)}
      collapsable={false}
      style={isDragged && styles.above}
    >
      {!hasHandle && !isAlone && (
        // Below the item, whose own controls would be out of VoiceOver's reach inside of it.
        <View
          accessible
          aria-label={`Move ${name}`}
          aria-disabled={disabled}
          {...spokenMoves(name, (by) => actions.step(index, by))}
          style={StyleSheet.absoluteFill}
        />
      )}
      <Animated.View
        // Left out at rest: a phone keeps what the animation set last if React sees the same zero.
        style={[props.isMoving && { transform }, isDragged && styles.lifted]}
      >
        {children}
        {hasHandle && !isAlone && (
          <View style={[styles.handlePlace, horizontal ? styles.atFoot : styles.atEnd]}>
            <GestureDetector gesture={gesture}>
              <View
                role="button"
                aria-label={`Move ${name}`}
                aria-disabled={disabled}
                tabIndex={0}
                onKeyDown={(event) => stepWithArrows(event, (by) => actions.step(index, by))}
                style={[styles.handle, horizontal && styles.onPicture]}
              >
                <AppIcon
                  name={horizontal ? 'arrows-h' : 'arrows-v'}
                  size={16}
                  color={horizontal ? '#ffffff' : 'fgMuted'}
                />
              </View>
            </GestureDetector>
          </View>
        )}
      </Animated.View>
    </View>
  );
  return hasHandle ? content : <GestureDetector gesture={gesture}>{content}</GestureDetector>;
}

/** Its own while it is dragged, and that of the others while they make way. */
function useOffset({ isMoving, isDragged, shift }: ReorderableItemProps): Animated.Value {
  const held = useRef({ isMoving, value: new Animated.Value(0) });
  // In the new order everything stands where it belongs, at once.
  if (held.current.isMoving && !isMoving) held.current.value = new Animated.Value(0);
  held.current.isMoving = isMoving;
  const { value } = held.current;
  useEffect(() => {
    if (!isMoving || isDragged) return;
    const glide = Animated.timing(value, {
      toValue: shift,
      duration: REST_MS,
      useNativeDriver: false,
    });
    glide.start();
    return () => glide.stop();
  }, [value, isMoving, isDragged, shift]);
  return value;
}

function stepWithArrows(event: KeyDownEvent, step: (by: number) => void): void {
  const by = { ArrowUp: -1, ArrowLeft: -1, ArrowDown: 1, ArrowRight: 1 }[event.nativeEvent.key];
  if (by === undefined) return;
  event.preventDefault();
  step(by);
}

const spokenMoves = (name: string, step: (by: number) => void) => ({
  accessibilityActions: [
    { name: 'back', label: `Move ${name} back` },
    { name: 'on', label: `Move ${name} on` },
  ],
  onAccessibilityAction: ({ nativeEvent }: { nativeEvent: { actionName: string } }) =>
    step(nativeEvent.actionName === 'back' ? -1 : 1),
});

const styles = StyleSheet.create({
  above: { zIndex: 1 },
  lifted: { borderRadius: radius.md, boxShadow: floatingShadows },
  handlePlace: { position: 'absolute', pointerEvents: 'box-none' },
  atEnd: { top: 0, bottom: 0, right: space.sm, justifyContent: 'center' },
  atFoot: { left: 0, right: 0, bottom: space.sm, alignItems: 'center' },
  handle: { padding: space.sm, borderRadius: radius.sm },
  /** Items side by side are pictures, so the handle needs a ground. */
  onPicture: { backgroundColor: 'rgba(0, 0, 0, 0.54)' },
});
