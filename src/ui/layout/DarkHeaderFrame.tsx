import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { AppThemeBuilder } from '../theme/AppThemeScope';
import { useBarsOver } from '../theme/useBarsOver';
import { PageBar, type PageBarProps } from './PageFrame';

interface DarkHeaderFrameProps extends Omit<PageBarProps, 'style'> {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A page that begins with a picture: its bar lies on that, and is light under every theme. */
export function DarkHeaderFrame({ style, children, ...bar }: DarkHeaderFrameProps) {
  useBarsOver('dark');
  return (
    <View style={[styles.page, style]}>
      {children}
      <AppThemeBuilder brightness="dark">
        <PageBar {...bar} style={styles.bar} />
      </AppThemeBuilder>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
});
