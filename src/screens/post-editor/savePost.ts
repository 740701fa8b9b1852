import { trackEvent } from '@/core/analytics';
import { apiPath, apiRequest } from '@/core/api';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { EmberlitPost } from '@/models';
import { hasSameNodes } from '@/models/sameNodes';
import { PostEventsService } from '@/services/posts/PostEventsService';
import { pollPayload } from '@/services/posts/postPoll';
import { showPublished } from '@/services/posts/showPublished';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { awaitPost } from './awaitPost';
import type { PostEditorController } from './PostEditorController';

/** Where the site tells of a post that is being written, and takes it. */
export const savePath = (id: number): string => apiPath`/web/posts/manage/save/${id}`;

/** A scheduled post waits as a draft until its time has come. */
const saveStatus = ({ savingAsDraft, scheduleField }: PostEditorController) =>
  savingAsDraft.peek() || scheduleField.value.peek() ? 'draft' : 'active';

/** Adds what the site wants to know beside the fields themselves. */
export function postEditorBeforeSubmit(editor: PostEditorController, values: JsonMap): true {
  const schedule = editor.scheduleField.value.peek();
  const poll = editor.pollField.value.peek();
  const videos = (editor.mediaEntries.value.peek() ?? []).flatMap(
    ({ postVideo }) => postVideo.peek()?.peek().id ?? [],
  );
  Object.assign(values, {
    status: saveStatus(editor),
    video_id: videos[0] ?? 0,
    ...(schedule && { scheduled_for_timezone: schedule.zone.name }),
    ...(poll && pollPayload(poll)),
    ...(!editor.gameField.value.peek() && { as_game_owner: false }),
  });
  return true;
}

/**
 * Whether a draft would take a published post back: it may have come out since the editor was opened,
 * by another device, its schedule or a save whose answer was lost. The editor goes on with what is out.
 */
export async function wouldTakeBack(
  { post, wasPublished, scheduleField }: PostEditorController,
  { status }: JsonMap,
): Promise<boolean> {
  if (status !== 'draft') return false;
  const answer = await apiRequest(savePath(post.peek().id));
  // One whose video is still being prepared is active, and not out yet.
  if (answer.wasPublished !== true) return false;
  EmberlitPost.registerNullable(answer.post);
  wasPublished.set(true);
  scheduleField.load(null);
  const message =
    'Your post has already been published. You can save your changes, but not as a draft.';
  showGrowlSnackbar('error', { message });
  return true;
}

/** An answer without the post doesn't tell whether it was saved. */
export const isSaved = ({ success, emberlitPost }: JsonMap): boolean =>
  success !== false && isMap(emberlitPost);

/** The author has waited for the save already, in front of a page that is locked. */
const LOOK_UP_MS = 10_000;

/** Finds the post on the site, if that shows that it took a save whose answer was lost. */
export async function findSaved(
  { post }: PostEditorController,
  { status, lead_content }: JsonMap,
): Promise<JsonMap | null> {
  const before = post.peek();
  const isAsSent = (held: { status: unknown; lead: unknown }) =>
    held.status === status && hasSameNodes(String(held.lead), String(lead_content));
  // If the post looked like this before the save, nothing would show that it worked. Saving again
  // does no harm.
  if (isAsSent({ status: before.status, lead: before.leadContent })) return null;
  const { post: held } = await apiRequest(apiPath`/mobile/post/${before.id}`, {
    data: { _fields: { post: true } },
    timeoutMs: LOOK_UP_MS,
  });
  const isSaved = isMap(held) && isAsSent({ status: held.status, lead: held.lead_content });
  return isSaved ? { emberlitPost: held } : null;
}

export function postEditorSubmitSuccess(
  { post, source }: PostEditorController,
  payload: JsonMap,
): void {
  const previousStatus = post.peek().status;
  EmberlitPost.registerNullable(payload.emberlitPost);
  trackPostModify(post.peek(), previousStatus);
  const { status, scheduledFor, isProcessing } = post.peek();
  const events = PostEventsService.instance;
  const tell = (message: string) => showGrowlSnackbar('success', { message });
  if (scheduledFor && status === 'draft') {
    events.postScheduled.emit(post);
    tell('Scheduled your post. It will be published at a later time.');
  } else if (!source.isNew && status === previousStatus) {
    events.postEdited.emit(post);
    tell('Your post was edited.');
  } else if (status === 'draft') {
    events.postDraftSaved.emit(post);
    tell('Saved your post as a draft.');
  } else {
    events.postPublished.emit(post);
    if (isProcessing) awaitPost(post);
    else showPublished(post);
    tell(
      isProcessing
        ? 'Your post is processing. It will appear when it is done.'
        : 'Your post was published.',
    );
  }
}

const trackPostModify = (post: EmberlitPost, previousStatus: string): void =>
  trackEvent('post_modify', {
    post_id: post.id,
    prev_post_status: previousStatus,
    post_status: post.status,
    has_media: post.hasMedia,
    has_video: post.hasVideo,
    is_processing: post.isProcessing,
  });

/** The site has refused. The page stays as it is, to be sent again. */
export function postEditorSubmitError(editor: PostEditorController, payload: JsonMap): void {
  if (payload.success !== false) throw new Error('Payload returned no post');
  const wish = editor.scheduleField.value.peek()
    ? 'schedule your post'
    : editor.savingAsDraft.peek()
      ? 'save your post as draft'
      : 'publish your post';
  showGrowlSnackbar('error', { message: `Couldn't ${wish} for some reason.` });
}
