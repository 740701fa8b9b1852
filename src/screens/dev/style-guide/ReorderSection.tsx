/*
 * Offers a vertical list of rows and a horizontal one of pictures whose items can be put in
 * another order. ReorderableList reports a move as two positions, and movedItem turns the current
 * array into the next one, which is then drawn.
 */
import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { ListRow } from '@/ui/lists/ListRow';
import { ReorderableList } from '@/ui/lists/ReorderableList';
import { movedItem } from '@/ui/lists/reorder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { GuideSection } from './GuideSection';
import { samplePicture } from './samples';

const nothing = () => {};

/** Rows and pictures to put in another order. */
export function ReorderSection() {
  // The names are their own keys, so no two may be equal. The setter takes a function, so a move
  // applies to the latest order and not to the one of an earlier render.
  const [channels, setChannels] = useState(['General', 'Fan art', 'Devlogs', 'Screenshots']);
  // Each hue is key, spoken name and picture at once.
  const [hues, setHues] = useState([20, 140, 260]);
  return (
    <GuideSection title="In another order">
      <ReorderableList
        items={channels}
        keyOf={(channel) => channel}
        nameOf={(channel) => channel}
        gap={8}
        onReorder={(from, to) => setChannels((now) => movedItem(now, from, to))}
        renderItem={(channel) => (
          <NoticeCard style={styles.channel}>
            <ListRow icon="number-sign" label={channel} onPress={nothing} />
          </NoticeCard>
        )}
      />
      <ReorderableList
        items={hues}
        keyOf={(hue) => hue}
        nameOf={(hue) => `picture ${hue}`}
        horizontal
        gap={8}
        onReorder={(from, to) => setHues((now) => movedItem(now, from, to))}
        renderItem={(hue) => (
          <Image source={{ uri: samplePicture(hue, 200, 200) }} style={styles.picture} />
        )}
      />
    </GuideSection>
  );
}

/**
 * An image loaded from a uri has no size of its own in React Native, so width and height are
 * needed for it to show.
 */
const styles = StyleSheet.create({
  channel: { padding: 0 },
  picture: { width: 100, height: 100, borderRadius: 12 },
});
