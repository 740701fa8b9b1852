/*
 * Feeds `socialLinks` a mixed list of accounts and compares the labels and addresses it returns,
 * order included.
 */
import { registerService } from '@/core/services';
import { LinkedAccountModel, ModelService, User, YoutubeChannel } from '@/models';
import { socialLinks } from './socialLinkList';

test('one account of each kind is shown, and a blog only when it was chosen', () => {
  registerService(new ModelService());
  const account = (provider: string, name: string, extra_data: string | null = null) =>
    LinkedAccountModel.fromJson({ id: 1, provider, name, extra_data });
  const blog = JSON.stringify({
    selectedBlog: { name: 'a', title: 'A.', url: 'https://a.example' },
  });
  // The second twitter account wins over the first, google has no entry among the providers and
  // drops out, and twitch comes first in the result though it is last here.
  const accounts = [
    account('twitter', 'old'),
    account('google', 'ada'),
    account('twitter', 'a/b'),
    account('tumblr', 'ada', blog),
    account('twitch', 'ada'),
  ];
  const channel = YoutubeChannel.fromJson({ id: 2, channel_id: 'UC1', title: 'Ada plays' });
  const owner = User.fromJson({ id: 7, web_site: 'ada.example' });
  expect(socialLinks(owner, accounts, [channel]).map(({ label, link }) => [label, link])).toEqual([
    ['ada', 'https://www.twitch.tv/ada'],
    ['@a/b', 'https://twitter.com/a%2Fb'],
    ['A.', 'https://a.example'],
    ['Ada plays', 'https://www.youtube.com/channel/UC1'],
    ['Website', 'ada.example'],
  ]);
  // A tumblr account without a selected blog yields no link, and this user has no website, so
  // nothing remains.
  expect(socialLinks(User.fromJson({ id: 8 }), [account('tumblr', 'x')], [])).toEqual([]);
});
