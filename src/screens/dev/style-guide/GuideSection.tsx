/*
 * Gives the guide's pages one shared layout. GuideScreen supplies the frame and the scrolling,
 * GuideSection puts a heading above its samples, and GuideRow lays small samples out inside a
 * section. None of them holds state; what they show comes from their props and children.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { PageFrame } from '@/ui/layout/PageFrame';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

interface GuideSectionProps {
  title: string;
  note?: string;
  children: ReactNode;
}

/**
 * The title serves twice, as the visible heading and as the label of the region, so the two cannot
 * drift apart. Heading and note sit in an inner View without a gap, so the section's gap separates
 * them from the samples but not from each other.
 */
export function GuideSection({ title, note, children }: GuideSectionProps) {
  return (
    <View role="region" aria-label={title} style={styles.section}>
      <View>
        <AppText variant="titleLarge" role="heading">
          {title}
        </AppText>
        {note && <AppText color="fgMuted">{note}</AppText>}
      </View>
      {children}
    </View>
  );
}

/** A page of the guide that is opened by itself. */
export const GuideScreen = ({ title, children }: { title: string; children: ReactNode }) => (
  <PageFrame title={title}>
    <ScrollView contentContainerStyle={styles.screen}>{children}</ScrollView>
  </PageFrame>
);

/** Things side by side, wrapping as buttons of a form do. */
export const GuideRow = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>{children}</View>
);

const styles = StyleSheet.create({
  screen: { padding: space.md, gap: space.lg },
  section: { gap: space.md },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.sm,
    rowGap: space.xs,
  },
});
