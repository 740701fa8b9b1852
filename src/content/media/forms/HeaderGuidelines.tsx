/*
 * Shows a fixed paragraph of advice and below it a link that opens the site's help page in the
 * in-app browser. The address is built from `siteBaseUrl`, so it follows whichever site the app is
 * set to.
 */
import { StyleSheet, View } from 'react-native';
import { siteBaseUrl } from '@/platform/addresses';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/** Advice for a good header, with a link to more. */
export const HeaderGuidelines = () => (
  <View style={styles.column}>
    <AppText color="fgMuted">
      Headers are the big, banner-like images that adorn the tops of pages. For your header to look
      its best on all devices, make sure anything important is located near the center of the image.
    </AppText>
    <Tappable
      role="link"
      aria-label="What are the header requirements and guidelines?"
      onPress={() => void openInAppBrowser(`${siteBaseUrl}/help/dev-page-headers`)}
      style={styles.link}
    >
      <AppText color="link" style={styles.underlined}>
        What are the header requirements and guidelines?
      </AppText>
    </Tappable>
  </View>
);

/**
 * `flex-start` keeps the link as wide as its text. Stretched over the column, it would also react
 * to presses on the empty space beside it.
 */
const styles = StyleSheet.create({
  column: { gap: space.md },
  link: { alignSelf: 'flex-start' },
  underlined: { textDecorationLine: 'underline' },
});
