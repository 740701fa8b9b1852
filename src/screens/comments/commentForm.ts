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
import { Comment, EmberlitPost, Game, User } from '@/models';
import type { CommentDraft } from '@/pages/posts';
import {
  type CommentResource,
  commentTypeOf,
  countComments,
} from '@/services/comments/CommentStore';
import { findOwnComment } from '@/services/comments/findOwnComment';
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

export function contextFor(resource: CommentResource): ContentContext {
  const held = resource.peek();
  if (held instanceof User) return 'user-comment';
  if (held instanceof EmberlitPost) return 'emberlit-post-comment';
  if (held instanceof Game) return 'game-comment';
  throw new TypeError("contentContext: The comment controller's model is an unknown type!");
}

/** Writes a comment, an answer to one, or another version of one's own. */
export function makeCommentForm(draft: CommentDraft, close: (comment?: Ref<Comment>) => void) {
  const { resource, parent, editing } = draft;
  const { typeName, id } = resource.peek();
  const editor = new Ref<ContentEditorController | null>(null);
  const path = editing ? apiPath`/comments/save/${editing.peek().id}` : '/comments/save';
  let limit = DEFAULT_LIMIT;
  /** When it was sent without an answer: it may be on the site all the same. */
  let sentAt: number | null = null;

  const form = new AppForm({
    loadUrl: editing ? path : apiPath`/comments/save?resource=${typeName}`,
    submitUrl: path,
    onLoad: ({ lengthLimit, contentCapabilities }) => {
      limit = getIfType(lengthLimit, payloadTypes.int) ?? DEFAULT_LIMIT;
      const capabilities = Array.isArray(contentCapabilities)
        ? capabilitiesFromList(contentCapabilities)
        : defaultCapabilities;
      editor.set(new ContentEditorController(capabilities));
    },
    onBeforeSubmit: async (values) => {
      if (!editing && sentAt !== null) {
        const written = await findWritten(draft, String(values.comment_content), sentAt);
        if (written) {
          finish(draft, written);
          close(written);
          return false;
        }
      }
      sentAt = Date.now();
      values.resource = typeName;
      values.resource_id = id;
      if (parent) values.parent_id = parent.peek().id;
      return true;
    },
    onSubmitError: () => {
      sentAt = null;
      showGrowlSnackbar('error');
    },
    onSubmitSuccess: ({ comment }) => {
      const saved = Comment.registerNullable(comment);
      finish(draft, saved);
      close(saved ?? undefined);
    },
  });
  const initialValue = editing
    ? ContentDocument.fromJson(editing.peek().content)
    : new ContentDocument(contextFor(resource));
  const field = form.field<ContentDocument>('comment_content', {
    initialValue,
    encode: (document) => document?.toJsonText() ?? '',
    validators: [(value) => maxContentLengthValidator(limit)(value)],
  });
  return { form, field, editor };
}

/** Counts and shows what was saved, as far as it can be seen already. */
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

/** Device and site may tell slightly different times. */
const CLOCK_SLACK_MS = 60_000;

function findWritten({ resource, parent }: CommentDraft, text: string, sentAt: number) {
  const wanted = nodesOf(text);
  return findOwnComment({
    resource,
    parent,
    matches: ({ content, postedOn }) =>
      postedOn.getTime() > sentAt - CLOCK_SLACK_MS && nodesOf(content) === wanted,
  });
}

const nodesOf = (text: string): string =>
  JSON.stringify(JSON.parse(ContentDocument.fromJson(text).toJsonText()).content);
