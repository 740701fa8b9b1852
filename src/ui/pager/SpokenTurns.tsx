import { StyleSheet, View } from 'react-native';

export interface SpokenTurnsProps {
  /** What the pages are: "Next post", "Previous post". */
  what: string;
  /** The page in view. */
  name: string;
  index: number;
  count: number;
  onTurn: (index: number) => void;
}

/**
 * Stands for a pager where it is heard: screen readers keep the swipes that turn it to themselves,
 * and offer these actions instead. It stays while the pages change, and so do those who read it.
 */
export function SpokenTurns({ what, name, index, count, onTurn }: SpokenTurnsProps) {
  const actions = [
    { name: 'next', label: `Next ${what}`, to: index + 1 },
    { name: 'previous', label: `Previous ${what}`, to: index - 1 },
  ].filter(({ to }) => to >= 0 && to < count);
  return (
    <View
      accessible
      aria-label={name}
      accessibilityActions={actions}
      onAccessibilityAction={({ nativeEvent }) => {
        const action = actions.find((offered) => offered.name === nativeEvent.actionName);
        if (action) onTurn(action.to);
      }}
      style={styles.place}
    />
  );
}

const styles = StyleSheet.create({
  place: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
