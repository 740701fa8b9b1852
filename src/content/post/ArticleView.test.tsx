import { act, render, screen } from '@testing-library/react-native';
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { EmberlitPost, ModelService } from '@/models';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { ThemeService } from '@/services/ThemeService';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { ArticleView } from './ArticleView';

const postWith = (words: string) => {
  const content = [{ type: 'paragraph', content: [{ type: 'text', text: words, marks: [] }] }];
  const article = { version: '1.0.0', context: 'emberlit-post-article', content, hydration: [] };
  const article_content = words && JSON.stringify({ ...article, createdOn: 5 });
  return { id: 9, user: { id: 1 }, communities: [], has_article: true, article_content };
};

test('an article opens as it is now, and stays while lists leave it out', async () => {
  registerService(new ModelService());
  registerService(new ThemeService());
  registerService(new ConnectivityService());
  answerPaths({ '/mobile/post/9': { post: postWith('Second version') } });
  const post = EmberlitPost.register(postWith('First version'));
  await render(
    <AppThemeBuilder>
      <ArticleView post={post} />
    </AppThemeBuilder>,
  );
  await act(async () => {});
  await act(async () => void EmberlitPost.register(postWith('')));
  expect(screen.getByText(/Second version/)).toBeTruthy();
});
