import { plainText, writeDocument } from '../../../demo-site/world/documents';
import {
  closeSheet,
  enterPassword,
  find,
  findBeside,
  findText,
  goBack,
  isGone,
  openLink,
  openPage,
  site,
  tap,
  tapBeside,
  tapFromRow,
  until,
  write,
} from '../phone';
import { removeComments } from '../putBack';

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

const LONG_THREAD = 60;

/** A post with so many comments that a list has to use the views of the first ones again. */
function longThread() {
  const { world } = site.site;
  const post = [...world.posts.values()].find(
    ({ status, media }) => status === 'active' && media.length > 0,
  );
  if (!post) throw new Error('Nobody posted a picture.');
  for (const comment of world.commentsOn('Emberlit_Post', post.id)) world.removeComment(comment);
  const comments = Array.from({ length: LONG_THREAD }, (_, i) =>
    world.addComment({
      resource: 'Emberlit_Post',
      resource_id: post.id,
      user_id: 2,
      content: writeDocument('emberlit-post-comment', `Frog ${i + 1}`, Date.now()),
      posted_on: Date.now() - i * 60_000,
    }),
  );
  return { post, comments };
}

export const paths = {
  async 'far down a long list a sticker lands on the comment that it was chosen for'() {
    const { post, comments } = longThread();
    const fortieth = comments[39];
    await openLink(`/p/${post.hash}`);
    await tap(/^Comments/);
    const withStickers = () => comments.filter(({ stickers }) => stickers.size > 0);
    await tapFromRow(
      'Frog 40',
      ['Place a sticker', /, [1-9]\d* left$/, 'Place sticker'],
      () => withStickers().length > 0,
    );
    await isGone('Place sticker');
    expect(withStickers()).toEqual([fortieth]);
    await goBack();
    await isGone('Dislike');
    await goBack();
    await find(/^Open menu/);
  },

  async 'a member votes on a comment, and takes it back'() {
    const { post } = longThread();
    await openLink(`/p/${post.hash}`);
    await tap(/^Comments/);
    const before = votes();
    await tapBeside('Frog 1', 'Dislike');
    await until('the vote', () => votes() === before + 1);
    const { props } = await findBeside('Frog 1', 'Dislike');
    expect(props.accessibilityState).toMatchObject({ selected: true });
    await tapBeside('Frog 1', 'Dislike');
    await until('the vote to go', () => votes() === before);
    // They stand below the picture of the post.
    await goBack();
    await isGone('Dislike');
    await goBack();
    await find(/^Open menu/);
  },

  async 'a member writes a comment, answers it and changes the answer'() {
    removeComments('First of all');
    removeComments('And third');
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
    removeComments('Half a thought');
    await tap(/^Comments/);
    await tap('Leave a comment');
    await write('Half a thought');
    endSession();
    await tap('Post');
    await findText("You've been logged out.");
    await enterPassword();
    await findText(/"Half a thought"/);
    await tap('Keep writing');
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
