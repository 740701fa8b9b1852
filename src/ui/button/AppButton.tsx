/*
 * Draws the app's button in two forms, a wide one with text or custom content and a compact one
 * with only an icon. `AppButton` settles what both have in common, namely whether taps count, the
 * colors and what screen readers are told, and hands it to the chosen form as `touch` and
 * `colors`. The forms then differ in size, corners and the way they show that they are busy. The
 * small parts below them, for the icon, the indicator and the shadow, take the colors already
 * resolved and decide nothing about state.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { GlidingBox } from '@/ui/motion/GlidingBox';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { AppText } from '@/ui/text/AppText';
import { useTextScale } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { floatingShadows, pressedFloatingShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable, type TappableProps } from '@/ui/touch/Tappable';
import { type ButtonColors, type ButtonLook, buttonColors, disabledColors } from './buttonColors';
import { type AppButtonPadding, buttonPadding } from './buttonPadding';

type AppButtonLoadingType = 'mascot' | 'circleProgress';

interface ButtonOptions extends ButtonLook {
  icon?: IconName;
  /** Draws something else in the icon's place. */
  iconBuilder?: (size: number, color: string) => ReactNode;
  /**
   * For an icon button this also sets the size of the whole button; 16 if left out.
   */
  iconSize?: number;
  /**
   * Without it the button counts as disabled, even if `onLongPress` is given.
   */
  onPress?: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  /** Makes it one of several to choose from, chosen or not. */
  checked?: boolean;
  /** Choosing it gives up the others. */
  isOnlyChoice?: boolean;
  /** Busy: shows that in place of its content, and ignores taps. */
  loading?: boolean;
  loadingType?: AppButtonLoadingType;
  /** As wide as the space it stands in. */
  block?: boolean;
  /** "OPEN SHOP" reads "Open shop". */
  capitalize?: boolean;
  /**
   * This, `noPadding` and `borderRadius` affect only the wide form, and `noPadding` wins over
   * `padding`.
   */
  padding?: AppButtonPadding;
  noPadding?: boolean;
  borderRadius?: number;
  /** Of a button that is only an icon. */
  shape?: 'circle' | 'rectangle';
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** A button that shows no text says its name to screen readers with `accessibilityLabel`. */
type ButtonContent =
  | { label: string; children?: undefined; accessibilityLabel?: string }
  | { label?: undefined; children: ReactNode; accessibilityLabel?: string }
  | { label?: undefined; children?: undefined; accessibilityLabel: string };

export type AppButtonProps = ButtonOptions & ButtonContent;

/** The one button of the app. Without a label or children it is an icon button. */
export function AppButton(props: AppButtonProps) {
  const { disabled = false, loading = false, onPress, onLongPress, accessibilityLabel } = props;
  const palette = usePalette();
  const colors = buttonColors(palette, props);
  // A busy button and one without `onPress` are treated just like a disabled one, in touch as well
  // as in color.
  const idle = disabled || loading || !onPress;
  // An explicit `accessibilityLabel` wins over the label as shown. The role is replaced as soon as
  // `checked` is given, `false` included, since an unchecked choice must still be announced as a
  // choice.
  const touch: TappableProps = {
    onPress,
    onLongPress,
    disabled: idle,
    pressColor: colors.press,
    pressBehind: !isIconOnly(props),
    pressScale: 0.96,
    testID: props.testID,
    'aria-label': accessibilityLabel ?? (props.label && shownLabel(props)),
    'aria-busy': loading,
    ...(props.checked !== undefined && {
      role: props.isOnlyChoice ? 'radio' : 'checkbox',
      'aria-checked': props.checked,
    }),
  };
  // Both forms are declared at module level, so their identity is stable between renders and React
  // keeps the mounted button as long as the form stays the same.
  const Form = isIconOnly(props) ? IconButton : WideButton;
  return <Form {...props} touch={touch} colors={idle ? disabledColors(colors) : colors} />;
}

/**
 * Compares with `undefined` and not for emptiness: a label of '' or children of `null` still make
 * a wide button.
 */
const isIconOnly = ({ label, children }: AppButtonProps) =>
  label === undefined && children === undefined;

type FormProps = AppButtonProps & { touch: TappableProps; colors: ButtonColors };

/**
 * While busy, the content turns invisible but stays in the layout, with the indicator laid over
 * it, so the button keeps its width. The caller's `style` comes last in the list and so overrides
 * the padding, background and border set before it.
 */
function WideButton(props: FormProps) {
  const { touch, colors, variant, overlay, loading, block, children, style } = props;
  const textScale = useTextScale();
  const borderRadius = props.borderRadius ?? radius.sm;
  const padding = props.noPadding ? null : buttonPadding(props.padding, variant, textScale);
  return (
    <Tappable
      {...touch}
      hitSlop={space.xs}
      style={[
        styles.wide,
        { borderRadius },
        padding,
        colors.background !== null && { backgroundColor: colors.background },
        variant === 'outline' && { borderWidth: 1.5, borderColor: colors.border },
        block && styles.block,
        style,
      ]}
    >
      {({ pressed }) => (
        <>
          {overlay && <Elevation pressed={pressed} borderRadius={borderRadius} />}
          <View style={[styles.content, block && styles.blockContent, loading && styles.hidden]}>
            {children ?? <LabelledIcon {...props} />}
          </View>
          {loading && (
            <View style={styles.indicator}>
              <Indicator {...props} />
            </View>
          )}
        </>
      )}
    </Tappable>
  );
}

function LabelledIcon(props: FormProps) {
  return (
    <>
      <ButtonIcon {...props} />
      <AppText
        variant="labelMedium"
        color={props.colors.foreground}
        numberOfLines={1}
        selectable={false}
        style={styles.label}
      >
        {shownLabel(props)}
      </AppText>
    </>
  );
}

/**
 * The box is always square, its side being the icon size plus `space.lg`, and half of that side as
 * radius makes the circle. As the size doesn't depend on the content, the indicator can simply
 * take the icon's place here.
 */
function IconButton(props: FormProps) {
  const { touch, colors, shape = 'circle', iconSize = 16, loading, overlay, style } = props;
  const size = iconSize + space.lg;
  // Only the rectangle gets a border width; the circle is passed a border color too, but no width
  // to draw it with.
  const corners =
    shape === 'circle' ? { borderRadius: size / 2 } : { borderRadius: radius.sm, borderWidth: 1.5 };
  return (
    <Tappable
      {...touch}
      hitSlop={space.sm}
      style={[{ width: size, height: size, borderRadius: corners.borderRadius }, style]}
    >
      {({ pressed }) => (
        <>
          {overlay && <Elevation pressed={pressed} borderRadius={corners.borderRadius} />}
          <GlidingBox
            backgroundColor={colors.background ?? '#00000000'}
            borderColor={colors.border}
            style={[styles.icon, corners]}
          >
            {loading ? <Indicator {...props} /> : <ButtonIcon {...props} />}
          </GlidingBox>
        </>
      )}
    </Tappable>
  );
}

/**
 * `iconBuilder` goes first, and when it returns nothing `icon` is used as a fallback. With
 * neither, nothing is drawn, as in a button that has just a label.
 */
function ButtonIcon({ icon, iconBuilder, iconSize = 16, colors }: FormProps) {
  const built = iconBuilder?.(iconSize, colors.foreground);
  if (built) return built;
  return icon ? <AppIcon name={icon} size={iconSize} color={colors.foreground} /> : null;
}

function Indicator({ loadingType = 'mascot' }: FormProps) {
  if (loadingType === 'circleProgress') return <CircleProgress color="foreground" />;
  return <LoadingMascot />;
}

/**
 * Lies behind the content and lets touches through. It has to be given the same radius as the
 * button, or the shadow would not follow its corners.
 */
function Elevation({ pressed, borderRadius }: { pressed: boolean; borderRadius: number }) {
  const boxShadow = pressed ? pressedFloatingShadows : floatingShadows;
  return <View style={[StyleSheet.absoluteFill, styles.below, { borderRadius, boxShadow }]} />;
}

/**
 * Only the first character stays upper case, so "OPEN SHOP" becomes "O" + "pen shop". Names inside
 * a label lose their capitals as well, "Visit Rome" turning into "Visit rome"; pass
 * `capitalize={false}` where the spelling matters.
 */
function shownLabel({ label = '', capitalize = true }: AppButtonProps): string {
  return capitalize ? label.charAt(0).toUpperCase() + label.slice(1).toLowerCase() : label;
}

const styles = StyleSheet.create({
  wide: { minHeight: 36, alignItems: 'center', justifyContent: 'center' },
  block: { alignSelf: 'stretch' },
  content: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.md },
  blockContent: { alignSelf: 'stretch' },
  label: { flexShrink: 1 },
  hidden: { opacity: 0 },
  indicator: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  icon: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  below: { zIndex: -1, pointerEvents: 'none' },
});
