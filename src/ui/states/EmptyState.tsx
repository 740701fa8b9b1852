import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { type Illustration, illustrations } from '@/ui/assets/illustrations';
import { BundledImage } from '@/ui/image/BundledImage';
import { UpToWidth } from '@/ui/layout/UpToWidth';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

interface EmptyStateProps {
  illustration: Illustration;
  message?: string;
  /** Between the picture and the message. */
  children?: ReactNode;
  /** The most that the picture may take. */
  maxHeight?: number;
  /** False where what lies around it follows the finger instead. */
  scrollable?: boolean;
}

/** For places where there is nothing to show: a picture, and what to make of it. */
export function EmptyState(props: EmptyStateProps) {
  const { illustration, message, children, maxHeight, scrollable = true } = props;
  const content = (
    <>
      <IllustrationImage illustration={illustration} maxHeight={maxHeight} />
      {children}
      {message !== undefined && (
        <AppText size={15} align="center" style={styles.message}>
          {message}
        </AppText>
      )}
    </>
  );
  if (!scrollable) return <View style={styles.column}>{content}</View>;
  return (
    <ScrollView testID="app-illustration" contentContainerStyle={styles.column}>
      {content}
    </ScrollView>
  );
}

/** An illustration at its own size, or smaller where there is less room. */
export function IllustrationImage({
  illustration: { source, width, height, scale },
  maxHeight = Number.POSITIVE_INFINITY,
}: Pick<EmptyStateProps, 'illustration' | 'maxHeight'>) {
  const shownHeight = Math.min(height / scale, maxHeight);
  const aspectRatio = width / height;
  return (
    <UpToWidth width={shownHeight * aspectRatio}>
      <BundledImage source={source} style={{ aspectRatio }} />
    </UpToWidth>
  );
}

export const NoCommentsEmptyState = ({ message }: { message: string }) => (
  <EmptyState illustration={illustrations.noComments} message={message} />
);

const styles = StyleSheet.create({
  column: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    paddingVertical: space.lg,
  },
  message: { maxWidth: 350 },
});
