import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { EmberlitPost } from '@/models';
import { fetchPost } from '@/services/posts/fetchPost';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { ContentSkeleton } from '@/ui/states/ContentSkeleton';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { space } from '@/ui/theme/spacing';
import { parseContent } from '../document/ContentDocument';
import { ContentViewer } from '../viewer/ContentViewer';

/** A post's article. Feeds leave it out and authors change it, so it is read whenever it opens. */
export function ArticleView({ post }: { post: Ref<EmberlitPost> }) {
  const [errors] = useState(() => {
    const made: ErrorController = new ErrorController(() => load(post, made));
    return made;
  });
  useEffect(() => void load(post, errors), [post, errors]);
  return (
    <LoadStateBuilder
      controller={errors}
      asPage={false}
      scrollable={false}
      shrink
      builder={() => <LoadedArticle post={post} />}
    />
  );
}

async function load(post: Ref<EmberlitPost>, errors: ErrorController): Promise<void> {
  const wasThere = !!post.peek().articleContent;
  try {
    const { articleContent } = (await fetchPost({ post })).peek();
    if (!articleContent) errors.setFromError(ErrorControllerIssue.notFound);
  } catch (error) {
    // A list may have emptied it in the record meanwhile, but not on the screen.
    if (!wasThere && !post.peek().articleContent) errors.setFromError(error);
  }
}

/**
 * Without what the site sends along about people and pictures. Their counts change all the time,
 * and a text that differs is drawn anew: its spoilers close, its videos start again.
 */
const wordsOf = (article: string) => parseContent(article)?.toJsonText() ?? article;

function LoadedArticle({ post }: { post: Ref<EmberlitPost> }) {
  const latest = useReactive(() => post.value.articleContent);
  const [article, setArticle] = useState(latest);
  // A list that is read meanwhile may empty it in the record.
  const isOther = latest !== '' && latest !== article && wordsOf(latest) !== wordsOf(article);
  if (isOther) setArticle(latest);
  return (
    <View style={styles.article}>
      {article ? <ContentViewer content={article} style={textStyle} /> : <ContentSkeleton />}
    </View>
  );
}

const textStyle = { baseTextStyle: { size: 16 } };

const styles = StyleSheet.create({
  article: { paddingHorizontal: space.lg, paddingBottom: space.xxl },
});
