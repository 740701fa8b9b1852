/*
 * Carries a post from an empty shell to publication. A new post starts with the status "temp",
 * pictures and a film are uploaded to it by id, and saving then replaces its content and leaves it
 * a draft or an active post. The later steps fetch the post through ownPost and change that object
 * in place, without writing it back to the map. A film counts as processing until a progress
 * request arrives at least six seconds after the upload; that request itself ends the processing.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { communityJson } from '../world/communities.ts';
import { readDocument } from '../world/documents.ts';
import { drawnPicture, pictureJson } from '../world/pictures.ts';
import type { Poll } from '../world/polls.ts';
import { newPost, type Post, type PostVideo, postPageJson } from '../world/posts.ts';
import { countDeed } from '../world/quests.ts';
import { SECOND } from '../world/times.ts';
import { ownPost } from './posts.ts';
import { badFile, pictureLimits, takePicture } from './uploads.ts';

const limits = {
  ...pictureLimits,
  videoMaxFilesize: 250 * 1024 * 1024,
  videoMinDuration: 1,
  videoMaxDuration: 900,
  videoMinDimensions: 200,
  videoMinAspect: 0.4,
  videoMaxAspect: 2.5,
  leadLengthLimit: 255,
  articleLengthLimit: 50_000,
  maxCommunities: 5,
  maxPollItemLength: 64,
};

const leadCapabilities = ['text-link', 'emoji', 'tag', 'mention'];

/**
 * Takes the placements out of the full page JSON, so the editor gets them in the same shape as the
 * post itself.
 */
function placementsJson(call: ApiCall, post: Post): unknown {
  return postPageJson(call.world, post, call.me).communities;
}

function load(call: ApiCall): JsonMap {
  const { world, me } = call;
  const post = ownPost(call);
  return {
    post: postPageJson(world, post, me),
    ...limits,
    wasPublished: post.published_on !== null && post.status === 'active',
    leadContentCapabilities: leadCapabilities,
    attachedCommunities: placementsJson(call, post),
    targetableCommunities: world.memberships.targetsOf(me.id).flatMap((id) => {
      const community = world.communities.get(id);
      return community ? communityJson(world, community, me) : [];
    }),
    backgrounds: [...world.backgrounds.values()].filter(({ id }) =>
      world.owns(me.id, 'Background', Number(id)),
    ),
  };
}

/**
 * Builds the poll from the numbered fields poll_item1 to poll_item10 at most. Blank items are
 * dropped, and with fewer than two left there is no poll: "Yes", "" and "No" give a poll of two,
 * "Yes" alone gives null.
 */
function pollFrom(call: ApiCall, post: Post): Poll | null {
  const { body, world, now } = call;
  const texts = Array.from({ length: Math.min(10, Number(body.poll_item_count) || 0) }, (_, i) =>
    call.text(`poll_item${i + 1}`).trim(),
  ).filter(Boolean);
  if (texts.length < 2) return null;
  const kept = post.poll?.items.map(({ text }) => text).join('\n') === texts.join('\n');
  // With the same texts in the same order the old object goes back untouched, which keeps its item
  // ids, votes and end time. Any changed text starts a new poll without votes.
  if (post.poll && kept) return post.poll;
  return {
    id: world.newId(),
    post_id: post.id,
    created_on: now,
    duration: Number(body.poll_duration) || 24 * 3600,
    end_time: null,
    is_private: body.poll_is_private === true,
    items: texts.map((text) => ({ id: world.newId(), text, votes: 0 })),
    choices: new Map(),
  };
}

function placeIn(call: ApiCall, post: Post) {
  const { world, body, now } = call;
  const wanted = Array.isArray(body.attached_communities) ? body.attached_communities : [];
  // The old list is still readable inside the callback, since the assignment happens after flatMap
  // has finished. That is how a community that stays attached keeps its placement id, date and
  // featured mark, even if the channel changes.
  post.communities = wanted.flatMap(({ community_id, channel_id }: JsonMap) => {
    const channel = world.channels.get(Number(channel_id));
    // The channel has to exist and belong to the community named beside it; otherwise the row is
    // left out without an error.
    if (!channel || channel.community_id !== community_id) return [];
    const before = post.communities.find((row) => row.community_id === channel.community_id);
    const placement = before ?? { id: world.newId(), added_on: now, featured_on: null };
    return { ...placement, community_id: channel.community_id, channel_id: channel.id };
  });
  const realms = Array.isArray(body.attached_realms) ? body.attached_realms : [];
  post.realm_ids = realms.map(Number).filter((id) => world.realms.has(id));
}

function publish(call: ApiCall, post: Post) {
  const { now, me, world } = call;
  // Saving an active post again stops here, so an edit neither moves it up in the feeds nor counts
  // as another deed. A post that went back to draft passes and gets new dates.
  if (post.status === 'active' && post.published_on) return;
  post.status = 'active';
  post.published_on = now;
  post.added_on = now;
  // The poll's time runs from publication, not from when it was written. This needs the new poll
  // on the post already, so save assigns the fields before it calls publish.
  if (post.poll) post.poll.end_time = now + post.poll.duration * SECOND;
  countDeed(world, me.id, 'post');
}

/**
 * Replaces the editable fields as a whole: what the request leaves out falls back to a default or
 * is cleared. Both refusals come before the first assignment, so a refused save leaves the post as
 * it was.
 */
function save(call: ApiCall): JsonMap {
  const { world, me, body, now } = call;
  const post = ownPost(call);
  const lead = readDocument(body.lead_content);
  if (!lead) return { success: false, errors: { lead_content: true } };
  const communities = Array.isArray(body.attached_communities) ? body.attached_communities : [];
  if (communities.some((row: JsonMap) => world.isBlockedIn(Number(row.community_id), me.id, now))) {
    return { success: false, errors: { attached_communities: true } };
  }
  const article = readDocument(body.article_content);
  const pictures = Array.isArray(body.mediaItemIds) ? body.mediaItemIds.map(Number) : [];
  const known = new Map(post.media.map((picture) => [picture.id, picture]));
  // The object literal is complete before anything is assigned, so pollFrom and the video filter
  // still see the old poll and videos.
  Object.assign(post, {
    lead,
    article: article && article.content.length > 0 ? article : null,
    media: pictures.flatMap((id) => known.get(id) ?? world.mediaItems.get(id) ?? []),
    videos: post.videos.filter(({ id }) => id === Number(body.video_id)),
    game_id: world.games.has(Number(body.game_id)) ? Number(body.game_id) : null,
    as_game_owner: body.as_game_owner === true,
    post_to_user_profile: body.post_to_user_profile !== false,
    background_id: Number(body.background_id) || null,
    allow_comments: Number(body.allow_comments ?? 1),
    poll: pollFrom(call, post),
    scheduled_for: Number(body.scheduled_for) || null,
    scheduled_for_timezone: call.text('scheduled_for_timezone') || null,
    updated_on: now,
  } satisfies Partial<Post>);
  placeIn(call, post);
  if (body.status === 'active') publish(call, post);
  else post.status = 'draft';
  // Keeps an existing start time, so saving while a film is processing does not begin the wait
  // again.
  if (post.videos.some((video) => video.is_processing)) post.preparing ??= { started_on: now };
  return { success: true, emberlitPost: postPageJson(world, post, me) };
}

/**
 * The demo site stores a film, but it does not transcode: once "prepared", a film that somebody sent
 * plays as one of the site's own.
 */
function addVideo(call: ApiCall): JsonMap {
  const post = ownPost(call);
  if (!call.files[0]?.type.startsWith('video/')) return badFile;
  const poster = drawnPicture('films/firefly-grove', 'video-poster', call.now);
  const film = 'films/firefly-grove';
  // The film takes over the id of its poster, and this is the id that save expects as video_id.
  const video: PostVideo = { id: poster.id, film, poster, view_count: 0, is_processing: true };
  // A post holds one film here; a new upload replaces the one before.
  post.videos = [video];
  post.preparing = { started_on: call.now };
  return { success: true, video: videoJson(call, post) };
}

const videoJson = (call: ApiCall, post: Post) => {
  const { videos } = postPageJson(call.world, post, call.me) as { videos: JsonMap[] };
  return videos[0];
};

export const editorRoutes: Routes = {
  'POST /web/posts/manage/new-post': (call) => {
    const { world, me, now } = call;
    const post = newPost(world.newId(), me.id, now);
    // As "temp" the post is neither active nor a draft, so it stays out of the owner's draft list
    // until the first save.
    Object.assign(post, { status: 'temp', published_on: null } satisfies Partial<Post>);
    world.posts.set(post.id, post);
    return { post: postPageJson(world, post, me) };
  },
  'GET /web/posts/manage/save/:id': load,
  'POST /web/posts/manage/save/:id': save,
  'POST /web/posts/manage/add-media/:id': (call) => {
    const post = ownPost(call);
    const picture = takePicture(call, 'post-image', post.id);
    return picture ? { success: true, mediaItems: [pictureJson(picture)] } : badFile;
  },
  'POST /web/posts/manage/add-video/:id': addVideo,
  'GET /web/posts/manage/add-video-progress/:id': (call) => {
    const post = ownPost(call);
    const [video] = post.videos;
    if (!video) throw new SiteError(404, { status: 'error' });
    // Without a start time the count begins at 0, which gives a huge number and so finishes at
    // once.
    const seconds = (call.now - (post.preparing?.started_on ?? 0)) / SECOND;
    if (video.is_processing && seconds < 6) {
      // After 1.5 seconds this gives 25. Rounding down keeps it below 100 until the status turns
      // to complete.
      return { status: 'progress', progress: Math.floor((seconds * 100) / 6) };
    }
    video.is_processing = false;
    if (post.status !== 'active') post.preparing = null;
    return { status: 'complete', video: videoJson(call, post) };
  },
};
