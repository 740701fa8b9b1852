/*
 * Shows the app's button in its styles and states, for comparing them by eye in a light and a dark
 * theme. One table of looks feeds nearly every section, and each section adds the one prop it is
 * about, such as an icon, `loading`, `overlay` or `disabled`. Apart from the theme switch and the
 * first section, the buttons do nothing when pressed. The overlay section needs a picture, which a
 * hook fetches when the page mounts.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { apiRequest } from '@/core/api';
import type { Ref } from '@/core/ref';
import { MediaItem } from '@/models';
import { ThemeService } from '@/services/ThemeService';
import { AppButton } from '@/ui/button/AppButton';
import type { AppButtonVariant } from '@/ui/button/buttonColors';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { AppPaddingAll } from '@/ui/layout/AppPadding';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { GuideRow, GuideScreen, GuideSection } from './GuideSection';

/**
 * `variant` and `primary` are left out where a look doesn't set them, so the button's own defaults
 * are what is shown.
 */
interface ButtonStyle {
  label: string;
  caption: string;
  variant?: AppButtonVariant;
  primary?: boolean;
}

/**
 * A new entry appears in each section that maps over this table. Captions must differ from one
 * another, since they serve as React keys.
 */
const buttonStyles: ButtonStyle[] = [
  { label: 'Default', caption: '(default)' },
  { label: 'Solid', caption: '(solid)', variant: 'solid' },
  { label: 'Primary', caption: '(primary)', primary: true },
  { label: 'Primary Solid', caption: '(primary-solid)', variant: 'solid', primary: true },
  { label: 'Outline', caption: '(outline)', variant: 'outline' },
  { label: 'Primary Outline', caption: '(primary-outline)', variant: 'outline', primary: true },
];

/**
 * Stands in for press handlers, and also swallows a failed request for the backdrop.
 */
const nothing = () => {};

/**
 * The screen only puts the guide's frame around the page. `ButtonsPage` is exported without it, so
 * the same content can stand inside another frame.
 */
export const ButtonsScreen = () => (
  <GuideScreen title="Buttons">
    <ButtonsPage />
  </GuideScreen>
);

export function ButtonsPage() {
  // One flag for the whole first section: a tap on any of its buttons disables all six together.
  // The other sections don't read it.
  const [disabled, setDisabled] = useState(false);
  const backdrop = useBackdrop();
  // Taken from the palette in use, so the toggle goes by what is on screen and asks for the
  // opposite mode by name.
  const dark = usePalette().brightness === 'dark';
  // The caption is split off before the rest is spread, since it is a key and a note but no prop
  // of the button. Icon-only buttons split off the label too and pass it as the accessibility
  // label, or they would show text. The busy section maps the table twice; the keys don't clash,
  // because React compares them within each array.
  return (
    <>
      <AppButton
        label="Toggle Brightness"
        icon="light-bulb"
        variant="solid"
        onPress={() => void ThemeService.instance.setThemeMode(dark ? 'light' : 'dark')}
      />
      <GuideSection title="Button Types" note="(Tap enabled buttons to toggle to disabled)">
        <GuideRow>
          {buttonStyles.map(({ caption, ...look }) => (
            <AppButton
              key={caption}
              {...look}
              disabled={disabled}
              onPress={() => setDisabled((now) => !now)}
            />
          ))}
        </GuideRow>
      </GuideSection>
      <GuideSection title="Icons">
        <GuideRow>
          {buttonStyles.map(({ caption, ...look }) => (
            <AppButton key={caption} {...look} icon="gamepad" onPress={nothing} />
          ))}
        </GuideRow>
      </GuideSection>
      <GuideSection title="Icon-only">
        <View style={styles.captioned}>
          {buttonStyles.map(({ caption, label, ...look }) => (
            <View key={caption} style={styles.caption}>
              <AppButton {...look} icon="heart" accessibilityLabel={label} onPress={nothing} />
              <AppText variant="bodySmall" color="fgMuted">
                {caption}
              </AppText>
            </View>
          ))}
        </View>
      </GuideSection>
      <GuideSection title="Busy">
        <GuideRow>
          {buttonStyles.map(({ caption, ...look }) => (
            <AppButton key={caption} {...look} loading onPress={nothing} />
          ))}
          {buttonStyles.map(({ caption, ...look }) => (
            <AppButton
              key={caption}
              {...look}
              loading
              loadingType="circleProgress"
              onPress={nothing}
            />
          ))}
        </GuideRow>
      </GuideSection>
      <GuideSection title="Overlay (over images)">
        <MediaItemBackdrop mediaItem={backdrop} radius="md">
          <View style={StyleSheet.absoluteFill}>
            <AppImage url={backdrop?.value.mediaserverUrl} fallback={null} />
          </View>
          <AppPaddingAll>
            <GuideRow>
              {buttonStyles.map(({ caption, ...look }) => (
                <AppButton key={caption} {...look} overlay icon="gamepad" onPress={nothing} />
              ))}
            </GuideRow>
          </AppPaddingAll>
        </MediaItemBackdrop>
      </GuideSection>
      <GuideSection title="Block Buttons">
        {buttonStyles.map(({ caption, ...look }) => (
          <AppButton key={caption} {...look} block onPress={nothing} />
        ))}
      </GuideSection>
      <GuideSection title="Disabled">
        <GuideRow>
          {buttonStyles.map(({ caption, ...look }) => (
            <AppButton key={caption} {...look} disabled onPress={nothing} />
          ))}
        </GuideRow>
      </GuideSection>
      <GuideSection title="Social">
        <AppButton label="Use email" variant="outline" block icon="email" onPress={nothing} />
        <AppButton
          label="Continue with Google"
          capitalize={false}
          variant="solid"
          primary
          block
          icon="google"
          onPress={nothing}
        />
      </GuideSection>
    </>
  );
}

/** A picture that the site has at hand; without one the buttons stand on the page itself. */
function useBackdrop(): Ref<MediaItem> | null {
  // Null until a picture has arrived, and for good if none does. The overlay section renders in
  // either case, with an undefined address for the image meanwhile.
  const [backdrop, setBackdrop] = useState<Ref<MediaItem> | null>(null);
  // The empty dependency list means one request for each mount, so changing the theme or the
  // disabled flag doesn't fetch again.
  useEffect(() => {
    // A payload without a media item leaves the state as it is, and a failure is dropped without a
    // message, since the picture is only decoration. The item is registered as a model first,
    // because the backdrop takes a ref and not raw data.
    apiRequest('/web/auth/get-customized-page')
      .then((payload) => payload.mediaItem && setBackdrop(MediaItem.register(payload.mediaItem)))
      .catch(nothing);
  }, []);
  return backdrop;
}

/**
 * The icon-only row wraps by itself here instead of using `GuideRow`, with each button and its
 * caption centered as one unit.
 */
const styles = StyleSheet.create({
  captioned: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  caption: { alignItems: 'center', gap: space.xs },
});
