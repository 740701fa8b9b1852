import { act, render, screen } from '@testing-library/react-native';
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { EmberlitPost, ModelService } from '@/models';
import { transport } from '@/platform/transport';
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

async function open(words: string) {
  const post = EmberlitPost.register(postWith(words));
  await render(
    <AppThemeBuilder>
      <ArticleView post={post} />
    </AppThemeBuilder>,
  );
}

beforeEach(() => {
  registerService(new ModelService());
  registerService(new ThemeService());
  registerService(new ConnectivityService());
});

test('an article opens as it is now, and stays while lists leave it out', async () => {
  answerPaths({ '/mobile/post/9': { post: postWith('Second version') } });
  await open('First version');
  await act(async () => {});
  await act(async () => void EmberlitPost.register(postWith('')));
  expect(screen.getByText(/Second version/)).toBeTruthy();
});

test('an article stays that is left out by a list before its request fails', async () => {
  let fail = () => {};
  const lost = new Promise<never>((_, reject) => {
    fail = () => reject(new Error('offline'));
  });
  jest.mocked(transport).mockReturnValue(lost);
  await open('First version');
  await act(async () => void EmberlitPost.register(postWith('')));
  await act(async () => fail());
  expect(screen.getByText(/First version/)).toBeTruthy();
});
