/*
 * Holds makers of sample posts, keyed by a label for each. Since the entries are functions, a post
 * is built only when its maker is called, and calling twice gives two posts with different ids.
 * Authors and the like are made once and shared between the posts. Plain JSON pieces such as
 * pictures, films and polls are put together first and then parsed into a model by one common
 * function.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { EmberlitPost } from '@/models';
import { siteBaseUrl } from '@/platform/addresses';
import { documentOf, emoji, faceOf, paragraph } from './contentSamples';

/** Far from what the site gives out, since records are shared by their ids. */
let lastId = 900_000_000;
/**
 * Users, media, polls and posts draw from the same counter, so an id is not used twice here, even
 * across kinds.
 */
const nextId = () => ++lastId;

const pia = {
  id: nextId(),
  display_name: 'Pixel Pia',
  username: 'pixel_pia',
  img_avatar: faceOf(7),
};
const longName = 'The Honourable Society of Pixel Art, Chiptunes and Very Long Names';
const society = { id: nextId(), display_name: longName, username: 'honourable_pixel_society_2026' };
const blocked = { id: nextId(), display_name: 'Grump', username: 'grump', is_blocked: true };

/**
 * Both addresses point to the same picture. Extra fields are spread last, which is how a film adds
 * its type and file name.
 */
const picture = (name: string, fields: JsonMap = {}): JsonMap => {
  const url = `${siteBaseUrl}/media/shots/${name}.webp`;
  return { id: nextId(), mediaserver_url: url, img_url: url, avg_img_color: '446688', ...fields };
};

/**
 * A film is one record with two media entries, told apart by their type: the still picture to show
 * first and the manifest to play. Each has an id of its own.
 */
const film = (name: string): JsonMap => ({
  id: nextId(),
  media: [
    picture(name, { type: 'video-poster' }),
    picture(name, { type: 'video-manifest', filename: 'film.m3u8' }),
  ],
});

const background = (name: string): JsonMap => ({
  id: nextId(),
  scaling: 'cover',
  media_item: picture(name),
});

/**
 * Only the first choice can be voted for, so a voted poll has exactly one chosen item.
 */
const poll = (isVoted: boolean): JsonMap => ({
  id: nextId(),
  items: [
    { id: nextId(), text: 'Frogs', is_voted: isVoted },
    { id: nextId(), text: 'More frogs', is_voted: false },
  ],
});

/**
 * Fills in an active post by one author with 12 likes; the given fields come last and replace any
 * of that. The words go in twice, as a plain string and as a document that also ends in an emoji.
 * An empty text gets no document at all, rather than one with just the emoji.
 */
const post = (text: string, fields: JsonMap = {}): Ref<EmberlitPost> =>
  new Ref(
    EmberlitPost.fromJson({
      id: nextId(),
      status: 'active',
      user: pia,
      communities: [],
      like_count: 12,
      leadStr: text,
      lead_content: text
        ? documentOf([paragraph(`${text} `, emoji('yush'))], 'emberlit-post-lead')
        : '',
      ...fields,
    }),
  );

const LONG =
  'We rebuilt the whole water shader over the weekend, and now the frogs reflect the moon, the lanterns and each other. Nobody asked for this. Everybody wanted it.';
/**
 * Counted from the moment of the call, not of loading. The extra tenth of a day is 2.4 hours, so
 * the time left stays above two full days for a while after the post is made.
 */
const inTwoDays = () => Math.floor(serverNow().getTime()) + 2.1 * 24 * 60 * 60 * 1000;
/**
 * Marks a post as liked by the user; only its id is given.
 */
const like = { id: nextId() };

/** A post of every kind that looks different as a tile. */
export const samplePosts: Record<string, () => Ref<EmberlitPost>> = {
  picture: () => post('The pond at night', { media: [picture('blossomLake')] }),
  'picture, long text': () =>
    post(LONG, { media: [picture('campfire')], user: society, like_count: 1_234_567 }),
  video: () => post('First minute of the demo', { videos: [film('castle')] }),
  text: () => post('Frogs. That is the post.'),
  'long text': () => post(LONG),
  background: () => post('On a background', { background: background('bedroom') }),
  'long text on a background': () => post(LONG, { background: background('crypt') }),
  poll: () => post('Which one?', { poll: poll(false) }),
  'poll, voted': () => post('Which one?', { poll: poll(true), media: [picture('dunes')] }),
  draft: () => post('Not yet', { status: 'draft' }),
  // A scheduled post is a draft that also has a time, so the status alone does not tell it from
  // the plain draft above.
  scheduled: () =>
    post('Soon', { status: 'draft', scheduled_for: inTwoDays(), media: [picture('hayRace')] }),
  processing: () => post('Still being prepared', { is_processing: true }),
  pinned: () => post('Read this first', { media: [picture('island')] }),
  liked: () => post('Yes', { media: [picture('cabin')], user_like: like, like_count: 1 }),
  blocked: () => post('Nobody sees this', { media: [picture('ferry')], user: blocked }),
};
