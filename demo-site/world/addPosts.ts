/*
 * Fills a new world with posts, their comments, reactions and stickers, and a few unpublished
 * posts. Drafts are first collected from the prepared texts without an id or a time. Publishing
 * then orders them, gives them both, stores them and adds what others did with them. Posts that
 * aren't published yet are written last, by a way of their own that stores them at once.
 */
import { Dice } from './dice.ts';
import { plainText, writeDocument } from './documents.ts';
import type { World } from './index.ts';
import { findUserByName } from './people.ts';
import { drawnPicture } from './pictures.ts';
import { newPost, type Post } from './posts.ts';
import {
  articles,
  captions,
  filmTexts,
  headlines,
  links,
  loopTexts,
  type PollText,
  polls,
  remarks,
  replies,
  thoughts,
} from './postTexts.ts';
import { addToCounts, stickersOnPart } from './stickers.ts';
import { DAY, HOUR, MINUTE } from './times.ts';

/** Everything that people have posted so far, a few hundred posts with what others said below. */
export function addPosts(world: World, now: number) {
  new Chronicle(world, now).write();
}

class Chronicle {
  readonly #world: World;
  readonly #now: number;
  readonly #dice = new Dice('posts');
  readonly #authors: number[];

  constructor(world: World, now: number) {
    this.#world = world;
    this.#now = now;
    // User 2 is never drawn at random, but can still write where a text or a game names them.
    this.#authors = [...world.users.keys()].filter((id) => id !== 2);
  }

  write() {
    const written: Post[] = [];
    const write = (line: string, add: (post: Post) => void = () => {}, by?: number) => {
      const [, name, text = line] = /^@([\w-]+): (.*)$/s.exec(line) ?? [];
      const author = name ? findUserByName(this.#world, name)?.id : by;
      // Id and time are 0 until the post is published, because both depend on its place among all
      // the others.
      const post = newPost(0, author ?? this.#dice.pick(this.#authors), 0);
      add(post);
      post.lead = writeDocument('emberlit-post-lead', text, this.#now);
      written.push(post);
    };

    for (const [picture, texts] of Object.entries(captions)) {
      const game = this.#gameOf(picture);
      texts.forEach((text, i) => {
        // The first post about a picture comes from the game's own people.
        const owner = i === 0 ? game?.developer_id : undefined;
        const add = (post: Post) => {
          post.media = [drawnPicture(picture, 'post-image', this.#now)];
          // Only the post by the game's own people is tied to the game; the other posts about the
          // same picture aren't.
          post.game_id = owner ? (game?.id ?? null) : null;
        };
        write(text, add, owner);
      });
    }
    for (const [film, texts] of Object.entries(filmTexts)) {
      for (const text of texts)
        write(text, (post) => this.#addFilm(post, film), this.#filmOwner(film));
    }
    for (const [loop, texts] of Object.entries(loopTexts)) {
      for (const text of texts) write(text, (post) => this.#addLoop(post, loop));
    }
    for (const text of thoughts) write(text, (post) => this.#addBackground(post));
    for (const poll of polls) {
      const by = poll.by ? findUserByName(this.#world, poll.by)?.id : undefined;
      write(poll.ask, (post) => this.#addPoll(post, poll), by);
    }
    for (const { by, lead, pictures, article, game } of articles) {
      const add = (post: Post) => {
        const drawn = pictures.map((name) => drawnPicture(name, 'post-article', this.#now));
        // The post itself shows just the first picture, while the article below can use them all.
        post.media = drawn.slice(0, 1);
        post.article = writeDocument(
          'emberlit-post-article',
          article,
          this.#now,
          Object.fromEntries(drawn.entries()),
        );
        post.game_id =
          [...this.#world.games.values()].find(({ slug }) => slug === game)?.id ?? null;
        // Makes every picture of the article known to the world by its id, including those that
        // are not in the post's media.
        for (const picture of drawn) this.#world.mediaItems.set(picture.id, picture);
      };
      write(lead, add, findUserByName(this.#world, by)?.id);
    }
    for (const link of links) {
      const { text, url, site: site_name, title, description } = link;
      const add = (post: Post) => {
        const picture = drawnPicture(link.picture, 'embed-image', this.#now);
        const id = this.#world.newId();
        post.embeds = [{ id, type: 'link', url, site_name, title, description, picture }];
      };
      write(`${text}\n\n[${url.replace('https://', '')}](${url})`, add);
    }
    for (const game of this.#world.games.values()) {
      // Videos turn into empty lists, which flatMap drops, so only pictures are counted and shown.
      const pictures = game.media.flatMap((item) => (item.kind === 'image' ? item.picture : []));
      if (pictures.length < 2) continue;
      const add = (post: Post) => {
        post.media = pictures;
        post.game_id = game.id;
        post.as_game_owner = true;
      };
      write(`New pictures from **${game.title}**! Swipe for the good one.`, add, game.developer_id);
    }
    // Comes after all the writing, since the ids and the order are worked out from the complete
    // list.
    this.#publish(written);
    this.#addUnpublished();
  }

  #gameOf(picture: string) {
    return [...this.#world.games.values()].find(({ media }) =>
      media.some((item) => item.kind === 'image' && item.picture.file === `${picture}.webp`),
    );
  }

  /**
   * Finds the developer of the game whose video address contains the film's name. Undefined when
   * no game has it, and then the author is drawn at random.
   */
  #filmOwner(film: string) {
    return [...this.#world.games.values()].find(({ media }) =>
      media.some((item) => item.kind === 'video' && item.url.includes(film)),
    )?.developer_id;
  }

  #addFilm(post: Post, film: string) {
    const poster = drawnPicture(film, 'video-poster', this.#now);
    const view_count = this.#dice.crowd(900, 2_000_000);
    // The video shares the id of its poster.
    post.videos = [{ id: poster.id, film, poster, view_count, is_processing: false }];
  }

  #addLoop(post: Post, loop: string) {
    const picture = drawnPicture(loop, 'post-image', this.#now);
    // Keeps the id and the other data of the drawn picture, but points to the moving file and its
    // film version.
    post.media = [{ ...picture, file: `${loop}.gif`, animated: { mp4: `${loop}.mp4` } }];
  }

  /** Most words stand before a pattern, some before none. */
  #addBackground(post: Post) {
    if (this.#dice.chance(0.75)) {
      post.background_id = this.#dice.pick([...this.#world.backgrounds.keys()]);
    }
  }

  #addPoll(post: Post, { items, days, secret }: PollText) {
    this.#addBackground(post);
    const id = this.#world.newId();
    // The post's id isn't known yet, so 0 stands here until publishing fills it in.
    post.poll = {
      id,
      post_id: 0,
      created_on: this.#now - 2 * DAY,
      duration: 7 * 24 * 3600,
      end_time: this.#now + days * DAY + 3 * HOUR,
      is_private: secret ?? false,
      items: items.map((text) => {
        return { id: this.#world.newId(), text, votes: this.#dice.crowd(40, 4000) };
      }),
      choices: new Map(),
    };
  }

  /** Spreads the posts over the last weeks, closer together towards today. */
  #publish(written: Post[]) {
    // Posts whose plain text starts with a headline come first, in the order of the headlines. All
    // others share the last rank, and as sorting is stable they keep the order drawn before.
    const rank = (post: Post) => {
      const found = headlines.findIndex((start) => plainText(post.lead).startsWith(start));
      return found < 0 ? headlines.length : found;
    };
    const order = this.#dice.some(written, written.length).sort((a, b) => rank(a) - rank(b));
    // The newest post is seven minutes old, and each following one is older.
    let time = this.#now - 7 * MINUTE;
    order.forEach((draft, index) => {
      // Newer posts get higher ids: with 300 posts the first gets 9300 and the last 9001.
      const id = 9000 + order.length - index;
      // A copy with the final values; the hash is taken from a new post because it has to belong
      // to the final id and not to 0.
      const post: Post = {
        ...draft,
        id,
        hash: newPost(id, 0, 0).hash,
        added_on: time,
        published_on: time,
        view_count: this.#dice.crowd(index < headlines.length ? 60_000 : 800, 3_000_000),
      };
      // Likes follow from the views: 10,000 views and a throw of 0.5 give 10,000 × 0.07 = 700.
      post.like_count = Math.floor(post.view_count * (0.02 + this.#dice.next() * 0.1));
      if (post.poll) post.poll.post_id = id;
      this.#place(post);
      this.#world.posts.set(id, post);
      // Ids divisible by 61, such as 9028, get a long discussion of 140 comments, so that there
      // are threads with many pages.
      this.#discuss(post, post.id % 61 === 0 ? 140 : this.#dice.between(0, 9));
      this.#decorate(post);
      // The upper bound of the gap grows with age: 30 minutes after the first post, 830 after the
      // one at index 100.
      time -= this.#dice.between(4, 30 + index * 8) * MINUTE;
    });
  }

  #place(post: Post) {
    const { communities, channels, realms } = this.#world;
    const game = post.game_id ? this.#world.games.get(post.game_id) : undefined;
    const ids = this.#dice.some([...communities.keys()], this.#dice.between(0, 2));
    // The game's own community goes first, and the Set below drops it if the dice chose it as
    // well.
    if (game?.community_id) ids.unshift(game.community_id);
    post.communities = [...new Set(ids)].map((community_id) => {
      // Posts are put only into channels that are published and not archived.
      const open = [...channels.values()].filter(
        (c) => c.community_id === community_id && c.visibility === 'published' && !c.is_archived,
      );
      return {
        id: this.#world.newId(),
        community_id,
        channel_id: this.#dice.pick(open).id,
        added_on: post.added_on,
        featured_on: this.#dice.chance(0.25) ? post.added_on + HOUR : null,
      };
    });
    post.realm_ids = this.#dice.some([...realms.keys()], this.#dice.between(0, 2));
  }

  #discuss(post: Post, count: number) {
    const author = this.#world.users.get(post.user_id)?.username ?? 'demo';
    // When more comments are wanted than there are remarks, all remarks are used and repeated in
    // turn; otherwise some are drawn.
    const lines = count > remarks.length ? remarks : this.#dice.some(remarks, count);
    let time = post.added_on;
    for (let i = 0; i < count; i++) {
      // Shares the time that is left among the comments still to come, with two shares to spare.
      // Six hours and four comments give 6 / (4 + 2), so the first comes within an hour. The
      // minimum of a minute keeps the step from shrinking to nothing.
      const left = Math.max(MINUTE, (this.#now - time) / (count - i + 2));
      time += left * this.#dice.next();
      // A percent sign in a remark stands for the name of the post's author.
      const text = (lines[i % lines.length] ?? '').replace('%', author);
      const comment = this.#world.addComment({
        resource: 'Emberlit_Post',
        resource_id: post.id,
        user_id: this.#dice.pick(this.#authors),
        content: writeDocument('emberlit-post-comment', text, time),
        posted_on: time,
        base_votes: this.#dice.crowd(3, 900),
        is_pinned: i === 0 && count > 30,
      });
      if (this.#dice.chance(0.3)) {
        const emoji = this.#dice.pick([...this.#world.emojis.keys()]);
        const people = this.#dice.some(this.#authors, this.#dice.between(1, 7));
        comment.reactions.set(emoji, new Set(people));
      }
      const answers = this.#dice.chance(0.35) ? this.#dice.between(1, 3) : 0;
      // The post's author answers first and third, the writer of the comment second, so it reads
      // like a talk between the two.
      for (let k = 0; k < answers; k++) {
        // Answers fall into the first 40 percent of the time since the comment: for one written
        // ten hours ago, at most four hours after it.
        const posted_on = time + (this.#now - time) * this.#dice.next() * 0.4;
        this.#world.addComment({
          resource: 'Emberlit_Post',
          resource_id: post.id,
          parent_id: comment.id,
          user_id: k % 2 ? comment.user_id : post.user_id,
          content: writeDocument('emberlit-post-comment', this.#dice.pick(replies), posted_on),
          posted_on,
          base_votes: this.#dice.crowd(1, 80),
        });
      }
    }
  }

  #decorate(post: Post) {
    if (this.#dice.chance(0.45)) {
      const kinds = this.#dice.some([...this.#world.stickers.keys()], this.#dice.between(1, 5));
      for (const id of kinds) {
        // Spreads the kinds over the pictures by their id: kind 7 on a post with three pictures
        // goes to index 1. Without pictures the remainder is NaN, nothing is found, and the
        // sticker goes on the post itself.
        const picture = post.media[id % post.media.length];
        const target = picture
          ? stickersOnPart(this.#world, 'MediaItem', picture.id)
          : post.stickers;
        for (let i = this.#dice.between(1, 12); i > 0; i--) {
          addToCounts(target, id, this.#dice.chance(0.15));
        }
      }
    }
    // Only posts by creators can have supporters.
    if (this.#world.users.get(post.user_id)?.is_creator && this.#dice.chance(0.3)) {
      post.supporter_ids = this.#dice.some(this.#authors, this.#dice.between(1, 4));
    }
  }

  /**
   * Posts that only their author sees yet: drafts, a scheduled post, one whose film is being
   * prepared.
   */
  #addUnpublished() {
    // Returns the same object that the world holds, so that changes made afterwards, such as
    // adding the film, show in the stored post.
    const write = (user_id: number, text: string, parts: Partial<Post>) => {
      const added_on = this.#now - 2 * HOUR;
      const post = { ...newPost(this.#world.newId(), user_id, added_on), ...parts };
      post.lead = writeDocument('emberlit-post-lead', text, added_on);
      this.#world.posts.set(post.id, post);
      return post;
    };
    const draft = { status: 'draft', published_on: null } as const;
    // Each of the three accounts gets its own set, so there is something unpublished to see
    // whichever of them signs in.
    for (const user_id of [1, 2, 3]) {
      write(user_id, 'Thoughts on benches in games. Part one of, realistically, one.', draft);
      write(user_id, 'Is it too late to add a goose? Asking for a release on Friday.', {
        ...draft,
        media: [drawnPicture('desk/boss-plan', 'post-image', this.#now)],
      });
      // Still a draft, but with a time 26 hours ahead at which it is due.
      write(user_id, 'Good morning! This was written last night, by somebody much more awake.', {
        ...draft,
        scheduled_for: this.#now + 26 * HOUR,
        scheduled_for_timezone: 'Europe/Lisbon',
        media: [drawnPicture('shots/lighthouseDawn', 'post-image', this.#now)],
      });
      // Not a draft: what sets it apart is the preparation, which has no start time yet.
      const film = write(user_id, 'Thirty seconds of uninterrupted hay. You’re welcome.', {
        preparing: { started_on: null },
      });
      this.#addFilm(film, 'films/hay-drift');
    }
  }
}
