import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { FeedController } from '@/services/feeds/FeedController';
import { DarkHeaderFrame } from '@/ui/layout/DarkHeaderFrame';
import { FeedView } from './FeedView';

interface FeedPageProps {
  feed: FeedController;
  title?: ReactNode;
  /** What tabs and the history call it, where its title is no text. */
  name?: string;
}

/** A feed that another page handed over, at the post that was tapped there. */
export const DarkHeaderFeedPage = ({ feed, ...bar }: FeedPageProps) => (
  <DarkHeaderFrame {...bar} style={styles.page}>
    <FeedView feed={feed} />
  </DarkHeaderFrame>
);

const styles = StyleSheet.create({ page: { backgroundColor: '#000000' } });
