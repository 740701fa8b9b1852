import { plainText } from '../../../demo-site/world/documents';
import {
  closeSheet,
  enterPassword,
  find,
  findText,
  goBack,
  isGone,
  openPage,
  site,
  tap,
  until,
  write,
} from '../phone';

/** An answer to somebody's comment on a post. */
function anyReply() {
  const { comments, posts } = site.site.world;
  const reply = [...comments.values()].find(
    ({ resource, parent_id }) => resource === 'Emberlit_Post' && parent_id !== 0,
  );
  const post = posts.get(reply?.resource_id ?? 0);
  if (!reply || !post) throw new Error('Nobody answered anybody.');
  return { id: reply.id, text: plainText(reply.content), post };
}

/** How many comments the demo account has voted on. */
const votes = () =>
  [...site.site.world.comments.values()].filter((comment) => comment.votes.has(1)).length;

/** The site forgets who is signed in here. */
function endSession(): void {
  const cookies = site.site.requests.map(({ headers }) => headers.cookie ?? '');
  const tokens = cookies.flatMap((cookie) => /frontend=([^;]+)/.exec(cookie)?.[1] ?? []);
  site.site.endSession(decodeURIComponent(tokens.at(-1) ?? ''));
}

export const paths = {
  async 'a member votes on a comment, and takes it back'() {
    await tap(/^Comments/);
    const before = votes();
    await tap('Dislike');
    await until('the vote', () => votes() === before + 1);
    expect((await find('Dislike')).props.accessibilityState).toMatchObject({ selected: true });
    await tap('Dislike');
    await until('the vote to go', () => votes() === before);
    // They stand below the picture of the post.
    await goBack();
    await isGone('Dislike');
  },

  async 'a member writes a comment, answers it and changes the answer'() {
    const written = () => [...site.site.world.comments.values()].slice(before);
    const before = site.site.world.comments.size;
    await tap(/^Comments/);
    await tap('Leave a comment');
    await write('First of all');
    await tap('Post');
    await findText('First of all');

    await tap('Reply');
    await write('And second');
    await tap('Post');
    await findText('And second');
    await tap('More options');
    await tap('Edit Comment');
    await write('And third');
    await tap('Save');
    await findText('And third');
    expect(written().map(({ content }) => plainText(content))).toEqual([
      'First of all',
      'And third',
    ]);
    await goBack();
    await goBack();
    await isGone('Dislike');
  },

  async 'a comment outlives the session that it was begun in'() {
    await tap(/^Comments/);
    await tap('Leave a comment');
    await write('Half a thought');
    endSession();
    await tap('Post');
    await findText('You have been signed out.');
    await enterPassword();
    await findText(/"Half a thought"/);
    await tap('Go on');
    await findText('Write Comment');
    // The main page has such a button, too.
    await isGone(/^Open menu/);
    await tap('Post');
    await until('the comment', () =>
      [...site.site.world.comments.values()].some(
        ({ content }) => plainText(content) === 'Half a thought',
      ),
    );
    await find(/^Open menu/);
  },

  async 'a link and a notification open the very comment'() {
    const { id, text, post } = anyReply();
    await openPage(() =>
      require('@/shell/links/linkHooks').openLinkedCommentSheet(id, { post: post.hash }),
    );
    await findText(text);
    await closeSheet();
    await isGone('Leave a reply');

    await openPage(() => {
      const { Comment, EmberlitPost, findRef } = require('@/models');
      require('@/models/notification/target').openNotificationTarget({
        opens: 'comments',
        resource: findRef(EmberlitPost, post.id),
        comment: findRef(Comment, id),
      });
    });
    await findText(text);
    await closeSheet();
    await isGone('Leave a reply');
  },
};
