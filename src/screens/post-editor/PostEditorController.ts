/*
 * All that is written, chosen or uploaded is a field of one form, so leaving asks about all of
 * it, and a load that is tried again starts afresh. What a post has beside its words is edited on
 * pages of its own, each given the field that it saves into. A save without an answer is looked
 * up on the site before anybody is told that it failed (`findAnswer`).
 */

import { ContentDocument } from '@/content/document/ContentDocument';
import { type ContentCapabilities, capabilityTypes } from '@/content/document/vocabulary';
import {
  ContentEditorController,
  type ContentEditorPageArgs,
} from '@/content/editor/ContentEditorController';
import { Computed } from '@/core/reactions';
import { Ref } from '@/core/ref';
import {
  type BackgroundModel,
  type Community,
  type CommunityChannel,
  EmberlitPost,
  type Game,
  type KeyGroupModel,
  type MediaItem,
  type Realm,
} from '@/models';
import { PostAllowComments } from '@/models/post';
import { type EditorLimits, usualLimits } from '@/services/posts/editorLimits';
import type { PostPollData } from '@/services/posts/postPoll';
import type { PostSchedule } from '@/services/posts/postSchedule';
import { AppForm } from '@/ui/forms/AppForm';
import { tooLong } from '@/ui/forms/validators';
import { createValueScope } from '@/ui/reactive/ValueScope';
import { loadPostEditor } from './loadPostEditor';
import { PostEditorMediaEntry } from './media/PostEditorMediaEntry';
import {
  findSaved,
  isSaved,
  postEditorBeforeSubmit,
  postEditorSubmitError,
  postEditorSubmitSuccess,
  savePath,
  wouldTakeBack,
} from './savePost';

/** A community that the post goes to, and where in it; no channel until one was chosen. */
export interface PostCommunityTarget {
  readonly community: Ref<Community>;
  readonly channel: Ref<CommunityChannel> | null;
}

export interface PostEditorSource {
  post: Ref<EmberlitPost>;
  /** It was only made to be written now. */
  isNew: boolean;
  /** Where the editor was opened from. */
  initialRealm?: Ref<Realm>;
}

const leadCapabilities: ContentCapabilities = ['text-link', 'tag', 'mention'];
const articleCapabilities = capabilityTypes.filter((type) => type !== 'sticker');

/** All that is being written, chosen and uploaded for one post. Every field is part of its form. */
export class PostEditorController {
  readonly form: AppForm;
  readonly post: Ref<EmberlitPost>;
  readonly leadEditor = new ContentEditorController(leadCapabilities);
  /** Changes with the focus only, and not with every letter, as the state of the editor does. */
  readonly leadFocused = new Computed(() => this.leadEditor.isInUse);
  readonly articleEditor = new ContentEditorController(articleCapabilities);

  readonly limits = new Ref<EditorLimits>(usualLimits);
  /** It stays where it was published first, and can't be scheduled any more. */
  readonly wasPublished = new Ref(false);
  readonly backgrounds = new Ref<readonly Ref<BackgroundModel>[]>([]);
  /** Those that the author may post to. */
  readonly developerGames = new Ref<readonly Ref<Game>[]>([]);
  readonly targetableCommunities = new Ref<readonly Ref<Community>[]>([]);
  /** The running save was asked to publish nothing. */
  readonly savingAsDraft = new Ref(false);

  readonly leadField;
  readonly articleField;
  readonly mediaEntries;
  readonly communityTargets;
  readonly realmTargets;
  readonly gameField;
  readonly postToProfileField;
  readonly asGameOwnerField;
  readonly backgroundField;
  readonly allowCommentsField;
  readonly scheduleField;
  readonly pollField;
  readonly keyGroupsField;

  constructor(readonly source: PostEditorSource) {
    this.post = source.post;
    const path = savePath(source.post.peek().id);
    this.form = new AppForm({
      loadUrl: path,
      submitUrl: path,
      popOnSuccess: true,
      onLoad: (payload, isLatest) => loadPostEditor(this, payload, isLatest),
      onBeforeSubmit: async (values) =>
        postEditorBeforeSubmit(this, values) && !(await wouldTakeBack(this, values)),
      findAnswer: (values) => findSaved(this, values),
      isSuccess: isSaved,
      onSubmitSuccess: (payload) => postEditorSubmitSuccess(this, payload),
      onSubmitError: (payload) => postEditorSubmitError(this, payload),
    });
    const { form } = this;
    this.leadField = form.field<ContentDocument>('lead_content', {
      initialValue: new ContentDocument('emberlit-post-lead'),
      validators: [(text) => this.checkLength(text, 'leadLengthLimit')],
      encode: (text) => text?.toJsonText(),
    });
    this.articleField = form.field<ContentDocument>('article_content', {
      initialValue: new ContentDocument('emberlit-post-article'),
      validators: [(text) => this.checkLength(text, 'articleLengthLimit')],
      optional: true,
      encode: (text) => text?.toJsonText(),
    });
    this.mediaEntries = form.field<readonly PostEditorMediaEntry[]>('mediaItemIds', {
      initialValue: [],
      optional: true,
      encode: (entries) => entries?.flatMap(({ mediaItem }) => mediaItem.peek()?.peek().id ?? []),
      keeps: {
        // Keeps only uploaded pictures: videos can't be read again one by one.
        write: (entries) => entries?.map(({ mediaItem }) => mediaItem.peek() ?? undefined),
        read: (items) =>
          (items as Ref<MediaItem>[]).map(
            (mediaItem) => new PostEditorMediaEntry('image', { mediaItem }),
          ),
      },
    });
    this.communityTargets = form.field<readonly PostCommunityTarget[]>('attached_communities', {
      initialValue: [],
      optional: true,
      encode: (targets) => (targets?.length ? targets.map(placementOf) : undefined),
    });
    this.realmTargets = form.field<readonly Ref<Realm>[]>('attached_realms', {
      initialValue: [],
      optional: true,
      encode: (realms) => realms?.map((realm) => realm.peek().id),
    });
    this.gameField = form.field<Ref<Game>>('game_id', {
      optional: true,
      encode: (game) => game?.peek().id ?? 0,
    });
    this.postToProfileField = form.field<boolean>('post_to_user_profile', { initialValue: true });
    this.asGameOwnerField = form.field<boolean>('as_game_owner', { initialValue: false });
    this.backgroundField = form.field<number>('background_id', { optional: true });
    this.allowCommentsField = form.field<PostAllowComments>('allow_comments', {
      initialValue: PostAllowComments.enabled,
      optional: true,
    });
    this.scheduleField = form.field<PostSchedule>('scheduled_for', {
      optional: true,
      encode: (schedule) => schedule?.instantMs,
    });
    // Its parts are sent one by one.
    this.pollField = form.field<PostPollData>('poll', { optional: true, encode: () => undefined });
    // Nobody changes them here, but a save without them would open the post to everybody.
    this.keyGroupsField = form.field<readonly Ref<KeyGroupModel>[]>('keyGroups', {
      optional: true,
      encode: (groups) =>
        groups ? Object.fromEntries(groups.map((group) => [group.peek().id, true])) : undefined,
    });
  }

  get isUploading(): boolean {
    return this.media.some(({ upload }) => upload.value !== null);
  }

  /** Why the post can't be saved as it stands, in words that help. */
  get obstacle(): string | null {
    if (this.isUploading) return 'You must wait for uploads to finish.';
    // Where a published post stands can't be chosen any more, so it may also lack a channel.
    if (!this.wasPublished.value && this.communities.some(({ channel }) => !channel)) {
      return 'You must choose a channel to post into for each of your selected communities.';
    }
    const [lead, article] = [this.leadField.error.value, this.articleField.error.value];
    return lead ? `Post: ${lead}` : article ? `Article: ${article}` : this.form.firstError.value;
  }

  get media(): readonly PostEditorMediaEntry[] {
    return this.mediaEntries.value.value ?? [];
  }

  get communities(): readonly PostCommunityTarget[] {
    return this.communityTargets.value.value ?? [];
  }

  get realms(): readonly Ref<Realm>[] {
    return this.realmTargets.value.value ?? [];
  }

  /** A post that was there before can also be saved as it is: a draft is published that way. */
  get hasSomethingToSave(): boolean {
    return this.form.dirty.value || !this.source.isNew;
  }

  get background(): Ref<BackgroundModel> | null {
    const id = this.backgroundField.value.value;
    return this.backgrounds.value.find((it) => it.peek().id === id) ?? null;
  }

  /** The post that the texts belong to, as the editors have to name it. */
  get textArgs(): ContentEditorPageArgs {
    const { id } = this.post.peek();
    return { id, data: { kind: 'resource', type: EmberlitPost.typeName, id } };
  }

  async saveDraft(): Promise<void> {
    // The running save reads what it was asked for only once all is ready.
    if (this.form.submitting.peek()) return;
    this.savingAsDraft.set(true);
    await this.form.submit();
    this.savingAsDraft.set(false);
  }

  /** Either in the name of the game's owner or in one's own. */
  choosePoster(field: 'postToProfileField' | 'asGameOwnerField', isOn: boolean): void {
    const other = field === 'postToProfileField' ? 'asGameOwnerField' : 'postToProfileField';
    this[field].edit(isOn);
    if (isOn) this[other].edit(false);
  }

  chooseGame(game: Ref<Game> | null): void {
    // Whether it goes to the profile can only be said beside a game, and the last one's owner has no
    // part in another.
    if (!game || this.asGameOwnerField.value.peek()) this.choosePoster('postToProfileField', true);
    this.gameField.edit(game);
  }

  addMedia(entries: readonly PostEditorMediaEntry[]): void {
    this.mediaEntries.edit([...(this.mediaEntries.value.peek() ?? []), ...entries]);
    for (const entry of entries) {
      void entry.send(this.post.peek().id).then((arrived) => arrived || this.removeMedia(entry));
    }
  }

  removeMedia(entry: PostEditorMediaEntry): void {
    entry.cancelUpload();
    const entries = this.mediaEntries.value.peek() ?? [];
    this.mediaEntries.edit(entries.filter((other) => other !== entry));
  }

  /** The editor is closed: nobody is left to wait for what is on its way. */
  dispose(): void {
    for (const entry of this.mediaEntries.value.peek() ?? []) entry.cancelUpload();
  }

  private checkLength(
    text: ContentDocument | null,
    limit: 'leadLengthLimit' | 'articleLengthLimit',
  ): string | null {
    const most = this.limits.peek()[limit];
    return text && text.contentLength - 1 > most ? tooLong(most) : null;
  }
}

const placementOf = ({ community, channel }: PostCommunityTarget) => ({
  community_id: community.peek().id,
  channel_id: channel?.peek().id,
});

export const PostEditorScope = createValueScope<PostEditorController>('PostEditor');
