/*
 * Tells a mask which edges to fade, by way of one piece of state: the scroller reports through
 * `onHiddenChange` which ends have content out of view, and the mask around it is drawn again from
 * that.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { EdgeFadeProps, HiddenParts } from './edgeFadeProps';
import { FadeMask } from './FadeMask';
import { ScrollerInPager } from './ScrollerInPager';

/** Scrolls its content, which fades out wherever there is more of it. */
export function EdgeFade({ axis = 'vertical', length, style, ...rest }: EdgeFadeProps) {
  const isVertical = axis === 'vertical';
  // No edge fades until the scroller has reported for the first time.
  const [hidden, setHidden] = useState<HiddenParts>({ before: false, after: false });
  return (
    <FadeMask {...hidden} isVertical={isVertical} length={length} style={[styles.box, style]}>
      <ScrollerInPager
        horizontal={!isVertical}
        onHiddenChange={setHidden}
        showsVerticalScrollIndicator={false}
        showsHorizontalScrollIndicator={false}
        style={styles.box}
        {...rest}
      />
    </FadeMask>
  );
}

const styles = StyleSheet.create({ box: { flexGrow: 0, flexShrink: 1 } });
