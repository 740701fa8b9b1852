import { ContentDocument } from '@/content/document/ContentDocument';
import { capabilitiesFromList } from '@/content/document/vocabulary';
import { apiPath, apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { getPayloadList } from '@/core/payload';
import { LocalPref } from '@/core/prefs';
import type { Ref } from '@/core/ref';
import { BackgroundModel, Community, EmberlitPost, PostCommunity } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { fetchPostableChannels } from '@/services/communities/postableChannels';
import { shownCommunity } from '@/services/communities/shownCommunity';
import { readLimits } from '@/services/posts/editorLimits';
import { pollDataOf } from '@/services/posts/postPoll';
import { scheduleOf } from '@/services/posts/postSchedule';
import { PostEditorMediaEntry } from './media/PostEditorMediaEntry';
import type { PostCommunityTarget, PostEditorController } from './PostEditorController';

const NO_BACKGROUND = -1;

/** The background of the author's last post, offered for the next one. */
const postBackgroundPref = new LocalPref<number>('post-background-id', NO_BACKGROUND);

export const rememberBackground = (id: number | null): Promise<void> =>
  postBackgroundPref.set(id ?? NO_BACKGROUND);

/** Fills the editor with what the site has of the post. All of it comes, or the load fails. */
export async function loadPostEditor(
  editor: PostEditorController,
  payload: JsonMap,
  isLatest: () => boolean,
): Promise<void> {
  const { source } = editor;
  EmberlitPost.registerNullable(payload.post);
  const post = editor.post.peek();
  // Another answer may name none while the rest is read.
  const keyGroups = post.keyGroups.peek();
  const limits = readLimits(payload);
  const wasPublished = payload.wasPublished === true;

  const opened = source.isNew ? await findOpenCommunity() : null;
  const article = post.hasArticle ? await fetchArticle(post) : null;
  const schedule = wasPublished ? null : await scheduleOf(post);
  const backgrounds = BackgroundModel.registerList(getPayloadList(payload.backgrounds)).peek();
  const background = source.isNew
    ? await preferredBackground(backgrounds)
    : (post.background.peek()?.id ?? null);
  const lead = source.isNew || post.leadContent === '' ? null : post.leadContent;

  if (!isLatest()) return;
  editor.limits.set(limits);
  editor.wasPublished.set(wasPublished);
  editor.backgrounds.set(backgrounds);
  setCapabilities(editor, payload);
  fillTargets(editor, payload, opened);

  if (lead !== null) editor.leadField.load(ContentDocument.fromJson(lead));
  if (article) editor.articleField.load(article);
  editor.scheduleField.load(schedule);
  editor.backgroundField.load(background);
  editor.gameField.load(presentRef(post.game));
  editor.asGameOwnerField.load(post.asGameOwner);
  editor.allowCommentsField.load(post.allowComments);
  if (source.isNew) return;

  const poll = post.poll.peek();
  editor.postToProfileField.load(post.postToUserProfile);
  editor.pollField.load(poll && pollDataOf(poll));
  editor.keyGroupsField.load(keyGroups);
  editor.mediaEntries.load([
    ...post.media.peek().map((mediaItem) => new PostEditorMediaEntry('image', { mediaItem })),
    ...post.videos.peek().map((postVideo) => new PostEditorMediaEntry('video', { postVideo })),
  ]);
}

interface OpenedFrom {
  community: Ref<Community>;
  /** None where the author may not post. */
  target: PostCommunityTarget | null;
}

/** The community whose page is open: a post started there is mostly meant for it. */
async function findOpenCommunity(): Promise<OpenedFrom | null> {
  const shown = shownCommunity.peek();
  if (!shown) return null;
  const { community, selectedId } = shown;
  const channels = await fetchPostableChannels(community.peek().id);
  const channel = channels.find((it) => it.peek().id === selectedId.peek()) ?? null;
  return { community, target: channels.length > 0 ? { community, channel } : null };
}

async function fetchArticle({ id }: EmberlitPost): Promise<ContentDocument> {
  const { article } = await apiRequest(apiPath`/web/posts/article/${id}`);
  // Without it the next save would erase it.
  return ContentDocument.fromJson(typeof article === 'string' ? article : '');
}

async function preferredBackground(
  backgrounds: readonly Ref<BackgroundModel>[],
): Promise<number | null> {
  const wanted = await postBackgroundPref.get();
  return backgrounds.some((it) => it.peek().id === wanted) ? wanted : null;
}

function setCapabilities({ leadEditor, articleEditor }: PostEditorController, payload: JsonMap) {
  const { leadContentCapabilities, articleContentCapabilities } = payload;
  if (Array.isArray(leadContentCapabilities)) {
    leadEditor.capabilities.set(capabilitiesFromList(leadContentCapabilities));
  }
  if (Array.isArray(articleContentCapabilities)) {
    articleEditor.capabilities.set(capabilitiesFromList(articleContentCapabilities));
  }
}

function fillTargets(
  editor: PostEditorController,
  { attachedCommunities, targetableCommunities }: JsonMap,
  opened: OpenedFrom | null,
): void {
  const attached = PostCommunity.registerList(getPayloadList(attachedCommunities)).peek();
  const targets = attached.map((placement): PostCommunityTarget => {
    const { community, channel } = placement.peek();
    return { community, channel: presentRef(channel) };
  });
  editor.communityTargets.load(opened?.target ? [opened.target] : targets);

  const joined = Community.registerList(getPayloadList(targetableCommunities)).peek();
  const isVisitor = opened !== null && !opened.community.peek().isMember;
  editor.targetableCommunities.set(isVisitor ? [opened.community, ...joined] : joined);

  const realms = editor.post
    .peek()
    .realms.peek()
    .map((placement) => placement.peek().realm);
  const { initialRealm } = editor.source;
  const isNewRealm = initialRealm && !realms.some((it) => it.peek().id === initialRealm.peek().id);
  editor.realmTargets.load(isNewRealm ? [...realms, initialRealm] : realms);
}
