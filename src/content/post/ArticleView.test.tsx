import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { registerService } from '@/core/services';
import { answerPaths, siteAnswer } from '@/core/testing';
import { EmberlitPost, ModelService } from '@/models';
import { transport } from '@/platform/transport';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { ThemeService } from '@/services/ThemeService';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { ArticleView } from './ArticleView';

const postWith = (words: string, follower_count = 0) => {
  const paragraph = { type: 'paragraph', content: [{ type: 'text', text: words, marks: [] }] };
  const content = [paragraph, { type: 'spoiler', content: [paragraph] }];
  const data = { id: 1, username: 'ada', follower_count };
  const hydration = [{ type: 'username', source: 'ada', data }];
  const article = { version: '1.0.0', context: 'emberlit-post-article', content, hydration };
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
  expect(screen.getAllByText(/Second version/)).toBeTruthy();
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
  expect(screen.getAllByText(/First version/)).toBeTruthy();
});

test('a spoiler stays open where only people in the article have changed', async () => {
  let answer = () => {};
  const answered = new Promise<void>((done) => {
    answer = done;
  });
  const post = postWith('Same version', 1);
  jest.mocked(transport).mockReturnValue(answered.then(() => siteAnswer({ post })));
  await open('Same version');
  const label = 'Spoiler: tap to view';
  await fireEvent.press(screen.getByRole('button', { name: label }));
  expect(screen.queryByText(label)).toBeNull();
  await act(async () => answer());
  expect(EmberlitPost.register({ id: 9 }).peek().articleContent).toBe(post.article_content);
  expect(screen.queryByText(label)).toBeNull();
});
