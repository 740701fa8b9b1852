import { ContentDocument } from '@/content/document/ContentDocument';
import {
  type ContentCapabilities,
  type ContentContext,
  capabilitiesFromList,
} from '@/content/document/vocabulary';
import { ContentEditorController } from '@/content/editor/ContentEditorController';
import { trackEvent } from '@/core/analytics';
import { apiPath } from '@/core/api';
import { getIfType, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { untilAnswered } from '@/core/untilAnswered';
import { Comment, EmberlitPost, Game, User } from '@/models';
import { holdUser } from '@/models/currentUser';
import type { CommentDraft } from '@/pages/posts';
import { repeatsRequests } from '@/platform/repeatsRequests';
import {
  type CommentResource,
  commentTypeOf,
  countComments,
} from '@/services/comments/CommentStore';
import { fetchSingleComment } from '@/services/comments/fetchComment';
import { findOwnComments } from '@/services/comments/findOwnComments';
import { removeComment } from '@/services/comments/manageComment';
import { AppForm } from '@/ui/forms/AppForm';
import { maxContentLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

const DEFAULT_LIMIT = 5000;
const HELD_FOR_REVIEW = 2;

const defaultCapabilities: ContentCapabilities = [
  'text-bold',
  'text-italics',
  'text-link',
  'text-code',
  'text-strike',
  'custom-link',
  'media',
  'code-block',
  'blockquote',
  'emoji',
  'list',
  'hr',
  'spoiler',
  'tag',
  'mention',
  'gif',
];

function contextFor(resource: CommentResource): ContentContext {
  const held = resource.peek();
  if (held instanceof User) return 'user-comment';
  if (held instanceof EmberlitPost) return 'emberlit-post-comment';
  if (held instanceof Game) return 'game-comment';
  throw new TypeError("contentContext: The comment controller's model is an unknown type!");
}

const savePath = (comment: Ref<Comment>) => apiPath`/comments/save/${comment.peek().id}`;

/** Writes a comment, an answer to one, or another version of one's own. */
export function makeCommentForm(draft: CommentDraft, close: (comment?: Ref<Comment>) => void) {
  const { resource, parent, editing } = draft;
  const { typeName, id } = resource.peek();
  const editor = new Ref<ContentEditorController | null>(null);
  let limit = DEFAULT_LIMIT;
  /** The one to be changed. A new comment without a good answer may turn out to be there. */
  let known = editing;

  const onWritten = (saved: Ref<Comment> | null) => {
    finish(draft, saved);
    close(saved ?? undefined);
    const sent = lastTry.value.peek();
    if (!saved || editing || !sent) return;
    written.add(saved.peek().id);
    if (!repeatsRequests) return;
    untilAnswered(() => removeDoubles(draft, saved, sent.at), holdUser()).catch(() => {});
  };

  const form = new AppForm({
    loadUrl: editing ? savePath(editing) : apiPath`/comments/save?resource=${typeName}`,
    get submitUrl() {
      return known ? savePath(known) : '/comments/save';
    },
    // A try to send it is nothing to lose.
    get confirmDiscard() {
      return field.isDirty || form.isUnderWay;
    },
    onLoad: ({ lengthLimit, contentCapabilities }) => {
      limit = getIfType(lengthLimit, payloadTypes.int) ?? DEFAULT_LIMIT;
      const capabilities = Array.isArray(contentCapabilities)
        ? capabilitiesFromList(contentCapabilities)
        : defaultCapabilities;
      editor.set(new ContentEditorController(capabilities));
    },
    onBeforeSubmit: async (values) => {
      const text = String(values.comment_content);
      const sent = lastTry.value.peek();
      if (!known && sent) {
        [known] = await findWritten(draft, sent.text, sent.at);
        if (known && hasText(known, text)) {
          onWritten(known);
          return false;
        }
      }
      lastTry.edit({ text, at: serverNow().getTime() });
      values.resource = typeName;
      values.resource_id = id;
      if (parent) values.parent_id = parent.peek().id;
      return true;
    },
    findAnswer: async ({ comment_content }) => {
      const text = String(comment_content);
      const [found] = known
        ? [await fetchSingleComment(known.peek().id)]
        : await findWritten(draft, text, lastTry.value.peek()?.at ?? 0);
      return found && hasText(found, text) ? { comment: { id: found.peek().id } } : null;
    },
    onSubmitError: () => showGrowlSnackbar('error'),
    onSubmitSuccess: ({ comment }) => onWritten(Comment.registerNullable(comment)),
  });
  const initialValue = editing
    ? ContentDocument.fromJson(editing.peek().content)
    : new ContentDocument(contextFor(resource));
  const field = form.field<ContentDocument>('comment_content', {
    initialValue,
    encode: (document) => document?.toJsonText() ?? '',
    validators: [(value) => maxContentLengthValidator(limit)(value)],
  });
  // A field, so that it outlives its page with the text.
  const lastTry = form.field<{ text: string; at: number }>('last_try', {
    optional: true,
    encode: () => undefined,
  });
  return { form, field, editor };
}

/** Counts a saved comment and shows it, unless it waits for a review. */
function finish({ store, resource, editing }: CommentDraft, saved: Ref<Comment> | null): void {
  if (!editing) trackEvent('comment_add');
  if (saved?.peek().status === HELD_FOR_REVIEW) {
    const { singular } = commentTypeOf(resource);
    showGrowlSnackbar('success', {
      message: `Your ${singular} has been marked for review.\nPlease allow some time for it to appear.`,
    });
  } else if (saved && !editing) {
    if (store) store.add(saved);
    else countComments(resource, 1);
  }
}

/** Comments that an answer has confirmed. The same words may be written again on purpose. */
const written = new Set<number>();

/** The site may round its times. */
const CLOCK_SLACK_MS = 5000;

/**
 * Finds the user's comments there with the same text that were written since then, the latest
 * first: a comment may have arrived although its answer was lost.
 */
async function findWritten({ resource, parent }: CommentDraft, text: string, since: number) {
  const wanted = nodesOf(text);
  const found = await findOwnComments({
    resource,
    parent,
    matches: ({ id, content, postedOn }) =>
      !written.has(id) &&
      postedOn.getTime() > since - CLOCK_SLACK_MS &&
      nodesOf(content) === wanted,
  });
  return found.sort((a, b) => b.peek().id - a.peek().id);
}

/** Takes back what a browser had sent before by itself, for a connection that closed. */
async function removeDoubles(draft: CommentDraft, saved: Ref<Comment>, since: number) {
  const { id, content } = saved.peek();
  for (const double of await findWritten(draft, content, since)) {
    // A later one was written on purpose.
    if (double.peek().id > id) continue;
    await removeComment(double);
    draft.store?.removeUncounted(double);
  }
}

const hasText = (comment: Ref<Comment>, text: string) =>
  nodesOf(comment.peek().content) === nodesOf(text);

const nodesOf = (text: string): string =>
  JSON.stringify(JSON.parse(ContentDocument.fromJson(text).toJsonText()).content);
