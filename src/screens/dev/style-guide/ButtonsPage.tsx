import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ThemeService } from '@/services/ThemeService';
import { AppButton } from '@/ui/button/AppButton';
import type { AppButtonVariant } from '@/ui/button/buttonColors';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { GuideRow, GuideSection } from './GuideSection';

interface ButtonStyle {
  label: string;
  caption: string;
  variant?: AppButtonVariant;
  primary?: boolean;
}

const buttonStyles: ButtonStyle[] = [
  { label: 'Default', caption: '(default)' },
  { label: 'Solid', caption: '(solid)', variant: 'solid' },
  { label: 'Primary', caption: '(primary)', primary: true },
  { label: 'Primary Solid', caption: '(primary-solid)', variant: 'solid', primary: true },
  { label: 'Outline', caption: '(outline)', variant: 'outline' },
  { label: 'Primary Outline', caption: '(primary-outline)', variant: 'outline', primary: true },
];

const nothing = () => {};

export function ButtonsPage() {
  const [disabled, setDisabled] = useState(false);
  const dark = usePalette().brightness === 'dark';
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
        <View style={styles.backdrop}>
          <GuideRow>
            {buttonStyles.map(({ caption, ...look }) => (
              <AppButton key={caption} {...look} overlay icon="gamepad" onPress={nothing} />
            ))}
          </GuideRow>
        </View>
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

const styles = StyleSheet.create({
  captioned: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  caption: { alignItems: 'center', gap: space.xs },
  backdrop: { borderRadius: radius.md, overflow: 'hidden', padding: space.md },
});
