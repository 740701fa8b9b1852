import { StyleSheet } from 'react-native';
import { formatCountCompact } from '@/ui/format/counts';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { AppText } from '@/ui/text/AppText';
import { onPicture } from '@/ui/text/onPicture';
import { TightTexts } from '@/ui/text/textGrowth';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { heartPink } from './heart';

interface PostActionButtonProps {
  /** The name of the action, for screen readers. */
  name: string;
  icon: IconName;
  size?: number;
  count?: number;
  /** Of what a tap turns on and off. */
  active?: boolean;
  dimmed?: boolean;
  onPress: () => void;
  onLongPress?: () => void;
}

const SHADOW = 10;

/** One of the buttons beside a post. Its count is hidden while it is zero. */
export function PostActionButton(props: PostActionButtonProps) {
  const { name, icon, size = 30, count, active, dimmed = false } = props;
  return (
    <Tappable
      aria-label={count ? `${name}, ${count}` : name}
      aria-pressed={active}
      onPress={props.onPress}
      onLongPress={props.onLongPress}
      pressColor="rgba(255, 255, 255, 0.15)"
      style={styles.button}
    >
      <AppIcon
        name={icon}
        size={size}
        color={active ? heartPink : '#ffffff'}
        style={[styles.icon, { width: size + 2 * SHADOW }, dimmed && styles.dimmed]}
      />
      {count !== undefined && (
        <TightTexts>
          <AppText size={12.5} weight={800} color="#ffffff" align="center" style={styles.count}>
            {count < 1 ? '' : formatCountCompact(count)}
          </AppText>
        </TightTexts>
      )}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  button: {
    minWidth: 54,
    alignItems: 'center',
    padding: space.md,
    borderRadius: 27,
  },
  icon: {
    textShadowColor: 'rgba(0, 0, 0, 0.45)',
    textShadowOffset: { width: 0, height: 0 },
    textShadowRadius: SHADOW,
    // Phones cut the shadow off at the icon's own box, which has to be as large.
    padding: SHADOW,
    margin: -SHADOW,
    overflow: 'visible',
  },
  dimmed: { opacity: 0.3 },
  count: {
    marginTop: space.xs,
    height: 17,
    ...onPicture.shadow,
    // It may stand above the shade that the page's other texts have.
    textShadowColor: 'rgba(0, 0, 0, 0.8)',
  },
});
