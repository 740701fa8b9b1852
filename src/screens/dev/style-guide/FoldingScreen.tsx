import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AvatarHeaderBanner } from '@/content/user/AvatarHeaderBanner';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { FoldingPage } from '@/ui/folding/FoldingPage';
import { listTab } from '@/ui/folding/FoldingTab';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { sampleItem, sampleUser } from './samples';

const user = sampleUser('Pixel Pia');
user.value.headerMediaItem = sampleItem(200);

const numbers = (count: number) =>
  new PagedList(
    pageNumbers(async (page) => ({
      items: Array.from({ length: 50 }, (_, i) => (page - 1) * 50 + i),
      hasMore: page * 50 < count,
    })),
  );

/** A page whose header folds away, with lists of every length under it. */
export function FoldingScreen() {
  const [lists] = useState(() => ({
    posts: numbers(300),
    liked: numbers(50),
    drafts: new PagedList<number>(() => async () => ({ items: [], hasMore: false })),
  }));
  const [selected, select] = useState('posts');
  return (
    <FoldingPage
      title="Pixel Pia"
      actions={<MoreOptionsButton onPress={() => {}} />}
      header={<Header />}
      selected={selected}
      onSelect={select}
      tabs={[
        listTab({ key: 'posts', label: 'Posts', list: lists.posts, ...rowsOf('Post') }),
        listTab({ key: 'liked', label: 'Liked Posts', list: lists.liked, ...rowsOf('Liked') }),
        listTab({
          key: 'drafts',
          label: 'Draft Posts',
          list: lists.drafts,
          ...rowsOf('Draft'),
          empty: <NoCommentsEmptyState message="You have no draft posts." />,
        }),
      ]}
    />
  );
}

const rowsOf = (name: string) => ({
  keyOf: (number: number) => number,
  renderRow: (number: number) => (
    <View style={styles.row}>
      <AppText>{`${name} ${number}`}</AppText>
    </View>
  ),
});

const Header = () => (
  <View style={styles.header}>
    <AvatarHeaderBanner user={user} avatarSize={96} />
    <AppText variant="titleLarge">Pixel Pia</AppText>
    <AppText color="fgMuted">@pixelpia</AppText>
  </View>
);

const styles = StyleSheet.create({
  header: { alignItems: 'stretch', gap: space.xs, paddingBottom: space.lg },
  row: { padding: space.lg },
});
