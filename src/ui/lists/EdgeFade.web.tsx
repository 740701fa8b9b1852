import { type ComponentRef, useEffect, useRef } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { SURE, scrollsInside } from '@/ui/touch/scrollsInside';
import { useOwnSwipes } from '@/ui/touch/useOwnSwipes';
import { type EdgeFadeProps, hiddenParts } from './edgeFadeProps';

/**
 * Scrolls its content, which fades out wherever there is more of it. The edges are set on the
 * element itself: every page of a feed has some of these, and none is drawn a second time for them.
 */
export function EdgeFade(props: EdgeFadeProps) {
  const { axis = 'vertical', length, style, contentContainerStyle, children } = props;
  const isVertical = axis === 'vertical';
  const box = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    const scroller = box.current as unknown as HTMLElement;
    const follow = () => fadeEdges(scroller, isVertical, length);
    const observer = new ResizeObserver(follow);
    observer.observe(scroller);
    if (scroller.firstElementChild) observer.observe(scroller.firstElementChild);
    scroller.addEventListener('scroll', follow, { passive: true });
    return () => {
      observer.disconnect();
      scroller.removeEventListener('scroll', follow);
    };
  }, [isVertical, length]);
  useOwnSwipes(box, ({ dx, dy }) => {
    if (Math.hypot(dx, dy) < SURE) return false;
    const scroller = box.current as unknown as HTMLElement;
    return !scrollsInside(scroller, scroller.parentElement, { x: -dx, y: -dy });
  });
  return (
    <View ref={box} style={[styles.box, isVertical ? styles.vertical : styles.horizontal, style]}>
      <View style={[!isVertical && styles.row, contentContainerStyle]}>{children}</View>
    </View>
  );
}

function fadeEdges(scroller: HTMLElement, isVertical: boolean, length: number): void {
  const { before, after } = hiddenParts(
    isVertical
      ? {
          offset: scroller.scrollTop,
          view: scroller.clientHeight,
          content: scroller.scrollHeight,
        }
      : { offset: scroller.scrollLeft, view: scroller.clientWidth, content: scroller.scrollWidth },
  );
  const isFaded = before || after;
  const start = before ? `transparent, black ${length}px` : 'black';
  const end = after ? `black calc(100% - ${length}px), transparent` : 'black';
  const towards = isVertical ? 'bottom' : 'right';
  scroller.style.maskImage = isFaded ? `linear-gradient(to ${towards}, ${start}, ${end})` : '';
  // A finger moves the content while there is more of it that way. Every other direction is left to
  // what lies around, which browsers would take too.
  const [along, back, on] = isVertical
    ? ['pan-y', 'pan-up', 'pan-down']
    : ['pan-x', 'pan-left', 'pan-right'];
  scroller.style.touchAction = isFaded ? along : 'none';
  // Only Chromium tells one way from the other. The rest keeps the value above.
  if (isFaded) scroller.style.touchAction = [before && back, after && on].filter(Boolean).join(' ');
}

const styles = StyleSheet.create({
  box: { flexGrow: 0, flexShrink: 1, scrollbarWidth: 'none' } as ViewStyle,
  vertical: { overflowX: 'hidden', overflowY: 'auto' } as ViewStyle,
  horizontal: { overflowX: 'auto', overflowY: 'hidden' } as ViewStyle,
  row: { flexDirection: 'row', alignSelf: 'flex-start' },
});
