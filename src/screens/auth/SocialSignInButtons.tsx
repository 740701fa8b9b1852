/*
 * Draws one button per provider and runs the whole sign-in from its tap. Each button keeps its own
 * busy flag, so waiting for one leaves the other's look alone. What follows a success or a failure
 * is settled inside `signInWith`, and the button only waits for it to end.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { appleIcons, googleIcon } from '@/ui/assets/brand';
import { AppButton } from '@/ui/button/AppButton';
import { BundledImage } from '@/ui/image/BundledImage';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { apple, google, type SocialProvider, signInWith } from './socialSignInFlow';

const GOOGLE_BLUE = '#4285F4';

/** The ways in that need no new password. Those that this device lacks take no space. */
export function SocialSignInButtons() {
  const palette = usePalette();
  // The Apple button is filled with the theme's foreground and lettered in its background, so its
  // icon goes against the theme too: black in the dark one, white otherwise.
  const appleIcon = palette.brightness === 'dark' ? appleIcons.black : appleIcons.white;
  return (
    <View style={styles.buttons}>
      <SocialButton provider={google} icon={googleIcon} color={GOOGLE_BLUE} textColor="#ffffff" />
      <SocialButton
        provider={apple}
        icon={appleIcon}
        color={palette.foreground}
        textColor={palette.background}
      />
    </View>
  );
}

interface SocialButtonProps {
  provider: SocialProvider;
  icon: typeof googleIcon;
  color: string;
  textColor: string;
}

function SocialButton({ provider, icon, color, textColor }: SocialButtonProps) {
  const [busy, setBusy] = useState(false);
  // This comes after `useState`, since React needs the same hooks in each render.
  if (!provider.service.isAvailable) return null;
  const signIn = async () => {
    setBusy(true);
    // `signInWith` shows a failed sign-in itself instead of rejecting, so the next line ends the
    // spinner then too.
    await signInWith(provider);
    setBusy(false);
  };
  return (
    <AppButton
      label={`Continue with ${provider.name}`}
      capitalize={false}
      variant="solid"
      primary
      block
      color={color}
      textColor={textColor}
      loading={busy}
      iconBuilder={(size) => <BundledImage source={icon} style={{ width: size, height: size }} />}
      style={styles.button}
      onPress={() => void signIn()}
    />
  );
}

const styles = StyleSheet.create({
  buttons: { gap: 6, alignSelf: 'stretch' },
  button: { minHeight: 44 },
});
