import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { FormScroller } from '@/ui/forms/FormScroller';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { ClearOfBars } from '@/ui/layout/ClearOfBars';
import { PageFrame } from '@/ui/layout/PageFrame';
import { usePalette } from '@/ui/theme/AppThemeScope';

interface AuthPageFrameProps {
  children: ReactNode;
  /** What tabs and the history call it. */
  name?: string;
  /** Stays at the bottom, whatever the height. */
  footer?: ReactNode;
  /** The landing screen has none, and no inputs either. */
  showAppBar?: boolean;
}

/** The page around everything that signs people in. */
export function AuthPageFrame({ children, name, footer, showAppBar = true }: AuthPageFrameProps) {
  const { top } = useSafeAreaInsets();
  const { faint } = usePalette();
  const foot = usePageFoot();
  // Only forms get the scroller that keeps inputs clear of the keyboard: phones take long to load
  // it.
  const Scroller = showAppBar ? FormScroller : ScrollView;
  return (
    <PageFrame name={name} bar={showAppBar ? undefined : null}>
      <ClearOfBars bottom={footer !== undefined}>
        <Scroller
          contentContainerStyle={[styles.content, !showAppBar && { paddingTop: top + PADDING }]}
        >
          {children}
        </Scroller>
      </ClearOfBars>
      {footer && (
        <View {...foot} style={[styles.footer, { borderTopColor: faint }]}>
          {footer}
        </View>
      )}
    </PageFrame>
  );
}

const PADDING = 32;

const styles = StyleSheet.create({
  content: { flexGrow: 1, padding: PADDING },
  footer: { borderTopWidth: 1 },
});
