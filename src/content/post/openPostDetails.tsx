/*
 * Opens the further parts of a post, its poll or its article, each in a sheet of its own. Both
 * openers go through one function that names the sheet and puts a title bar with the post's
 * actions above a scrolling body.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { useMayScroll } from '@/ui/dialogs/sheetScroll';
import { showAppSheet } from '@/ui/dialogs/showScrollableSheet';
import { space } from '@/ui/theme/spacing';
import { ArticleView } from './ArticleView';
import { PollSheetContent } from './poll/PollSheetContent';
import { showPostActionsSheet } from './showPostActionsSheet';

/** The further parts that a post can have, with the names of the sheets that show them. */
const detailSheets = { article: 'PostArticle-', poll: 'PostPoll-' } as const;

interface PostDetails {
  type: keyof typeof detailSheets;
  post: Ref<EmberlitPost>;
  title: string;
  body: ReactNode;
}

/**
 * The name joins the prefix of the type and the post's id, so post 'abc' gives 'PostPoll-abc'. The
 * id is peeked, as this is a plain call outside of rendering.
 */
const openPostDetails = ({ type, post, title, body }: PostDetails) =>
  showAppSheet(`${detailSheets[type]}${post.peek().id}`, () => (
    <>
      <SheetTitleBar
        title={title}
        actions={<MoreOptionsButton onPress={() => void showPostActionsSheet(post)} />}
      />
      <DetailsBody>{body}</DetailsBody>
    </>
  ));

/**
 * The body gets the ref and not its value, so it can follow the post while the sheet is open.
 */
export const openPoll = (post: Ref<EmberlitPost>, title: string) =>
  openPostDetails({ type: 'poll', post, title, body: <PollSheetContent post={post} /> });

export const openArticle = (post: Ref<EmberlitPost>, title: string) =>
  openPostDetails({ type: 'article', post, title, body: <ArticleView post={post} /> });

function DetailsBody({ children }: { children: ReactNode }) {
  // A hook needs a component inside the sheet, which the opening function isn't. While it gives
  // false, the body doesn't scroll by itself.
  const mayScroll = useMayScroll();
  return (
    <ScrollView scrollEnabled={mayScroll} contentContainerStyle={styles.body}>
      {children}
      <View style={styles.end} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  body: { flexGrow: 1, paddingTop: space.sm },
  end: { height: space.xl },
});
