/*
 * Draws a count above its label, and can be pressed only when it has a handler. The eye gets the
 * compact number while screen readers get the one from `formatCount`; an unknown count is drawn as
 * a dash and left out of the spoken name.
 */
import { StyleSheet } from 'react-native';
import { formatCount, formatCountCompact } from '@/ui/format/counts';
import { AppText } from '@/ui/text/AppText';
import { TightTexts } from '@/ui/text/textGrowth';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

interface CountStatProps {
  label: string;
  /** None while it isn't known. */
  count: number | null;
  onPress?: () => void;
}

/** A number with what it counts, one of a row. */
export const CountStat = ({ label, count, onPress }: CountStatProps) => (
  <Tappable
    role={onPress ? 'button' : 'none'}
    disabled={!onPress}
    onPress={onPress}
    aria-label={count === null ? label : `${formatCount(count)} ${label}`}
    style={styles.stat}
  >
    <TightTexts>
      <AppText variant="titleMedium">
        {count === null ? '–' : formatCountCompact(count, 10_000)}
      </AppText>
      <AppText variant="bodySmall" color="fgMuted">
        {label}
      </AppText>
    </TightTexts>
  </Tappable>
);

/**
 * A stat is 100 wide where the row has room and narrower where it hasn't.
 */
const styles = StyleSheet.create({
  stat: {
    width: 100,
    flexShrink: 1,
    alignItems: 'center',
    paddingVertical: space.sm,
    borderRadius: radius.sm,
  },
});
