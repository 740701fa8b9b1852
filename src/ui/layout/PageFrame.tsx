import { type ReactNode, useContext, useRef } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PaneContext, RouteContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { BackButton } from '@/ui/button/BackButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { TightTexts } from '@/ui/text/textGrowth';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { ClearOfBars } from './ClearOfBars';
import { usePageHeading } from './pageHeading';
import { PageTopContext } from './pageTop';
import { usePageTitle } from './usePageTitle';

export const PAGE_BAR_HEIGHT = 56;

export interface PageBarProps {
  /** A text, or something drawn in its place. */
  title?: ReactNode;
  /** What tabs and the history call the page, where its title is no text. */
  name?: string;
  /** At the right end, 12 apart from each other. */
  actions?: ReactNode;
  /** In place of the arrow that leads back; null for none. */
  leading?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The bar at the top of a page: the way back, what this is, what can be done. */
export function PageBar({ title, name, actions, leading, style }: PageBarProps) {
  const { top } = useSafeAreaInsets();
  const pane = useContext(PaneContext);
  usePageTitle(name ?? (typeof title === 'string' ? title : undefined));
  const canGoBack = useCanGoBack() || pane !== null;
  return (
    <TightTexts>
      <View style={[styles.bar, { paddingTop: top, height: PAGE_BAR_HEIGHT + top }, style]}>
        {leading}
        {leading === undefined && canGoBack && <BackButton />}
        <View {...usePageHeading()} style={styles.title}>
          {typeof title === 'string' ? (
            <AppText variant="titleLarge" role="heading" numberOfLines={1}>
              {title}
            </AppText>
          ) : (
            title
          )}
        </View>
        <View style={styles.actions}>{actions}</View>
      </View>
    </TightTexts>
  );
}

/** Whether something lies below the page. One that leaves keeps its arrow until it is gone. */
function useCanGoBack(): boolean {
  const route = useContext(RouteContext);
  const known = useRef(false);
  return useReactive(() => {
    const place = route ? rootNavigator.routes.indexOf(route) : 0;
    if (place >= 0) known.current = place > 0;
    return known.current;
  });
}

interface PageFrameProps extends Omit<PageBarProps, 'style'> {
  /** In place of the usual bar; null for a page without one. */
  bar?: ReactNode;
  children: ReactNode;
}

/** The frame of every page: the background of its theme, its bar, and its body below. */
export function PageFrame({ bar, children, ...barProps }: PageFrameProps) {
  const { background } = usePalette();
  const { top } = useSafeAreaInsets();
  const hasBar = bar !== null;
  return (
    <View style={[styles.fill, { backgroundColor: background }]}>
      {bar === undefined ? <PageBar {...barProps} /> : bar}
      <View style={styles.fill}>
        <PageTopContext value={hasBar ? PAGE_BAR_HEIGHT + top : 0}>
          <ClearOfBars top={hasBar}>{children}</ClearOfBars>
        </PageTopContext>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.xs, paddingHorizontal: space.xs },
  title: { flex: 1, paddingHorizontal: space.sm },
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingRight: space.sm },
});
