/*
 * Supplies the heading, the announced message and the legal line that sign-in pages share. A
 * message puts its title through the same heading component, and both legal links go through one
 * helper that opens the in-app browser.
 */
import { StyleSheet, View } from 'react-native';
import { siteBaseUrl } from '@/platform/addresses';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { useSpokenText } from '@/ui/text/useSpokenText';

export const AuthTitle = ({ children, size = 30 }: { children: string; size?: number }) => (
  <AppText variant="headlineLarge" size={size} align="center" role="heading">
    {children}
  </AppText>
);

/** Stands where a form was, and is said as it comes. */
export function AuthNews({ title, text }: { title: string; text: string }) {
  // Title and text go in as one string, so they are spoken as one message.
  useSpokenText(`${title} ${text}`);
  return (
    <View role="alert" style={styles.news}>
      <AuthTitle size={26}>{title}</AuthTitle>
      <AppText>{text}</AppText>
    </View>
  );
}

/**
 * The path is joined on as it stands, so it must bring its own leading slash, as "/terms" does.
 */
const SiteLink = ({ path, children }: { path: string; children: string }) => (
  <TextSpan
    role="link"
    color="foreground"
    weight={700}
    onPress={() => void openInAppBrowser(siteBaseUrl + path)}
  >
    {children}
  </TextSpan>
);

export const AuthTermsLine = () => (
  <AppText size={13} color="fgMuted" align="center">
    By signing in, you agree to our <SiteLink path="/terms">Terms of Use</SiteLink> and{' '}
    <SiteLink path="/privacy">Privacy Policy.</SiteLink>
  </AppText>
);

const styles = StyleSheet.create({ news: { gap: 40 } });
