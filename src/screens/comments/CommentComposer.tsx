/*
 * Shows the page for writing a comment, a reply or a changed version of a comment. makeCommentForm
 * supplies the form, its text field and an editor that is null until the form has loaded, because
 * the load answer decides what the editor allows. Until then the page has its frame and submit
 * button but no text field. Once a comment is saved, the form calls back and the route closes with
 * that comment as its result. The draft sets the wording: `parent` makes it a reply, `editing` a
 * change.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ContentDocument } from '@/content/document/ContentDocument';
import { FormContentField } from '@/content/editor/FormContentField';
import { FormPageLayout } from '@/content/editor/FormPageLayout';
import { UserAvatar } from '@/content/user/UserAvatar';
import type { Ref } from '@/core/ref';
import type { Comment } from '@/models';
import type { CommentDraft } from '@/pages/posts';
import { useRoute } from '@/routes/back';
import { closeRoute } from '@/routes/pushRoute';
import { AccountService } from '@/services/account/AccountService';
import { commentTypeOf } from '@/services/comments/CommentStore';
import { capitalize } from '@/ui/format/texts';
import type { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import type { FormField } from '@/ui/forms/FormField';
import { GuidelinesNotice } from '@/ui/forms/GuidelinesNotice';
import { useForm } from '@/ui/forms/useForm';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { AppText } from '@/ui/text/AppText';
import { useSpokenText } from '@/ui/text/useSpokenText';
import { space } from '@/ui/theme/spacing';
import { makeCommentForm } from './commentForm';

/** Where a comment is written, answered or changed. */
export function CommentComposer(draft: CommentDraft) {
  const { resource, parent, editing } = draft;
  const route = useRoute();
  // The callback may come without a comment, when the answer held none; the route closes all the
  // same.
  const { form, field, editor } = useForm(() =>
    makeCommentForm(draft, (comment) => closeRoute(route, comment)),
  );
  const controller = useRefValue(editor);
  // Worked out once and kept in state, so the layout gets the same object on every render.
  const [modelData] = useState(() => modelDataOf(draft));
  const { singular } = commentTypeOf(resource);
  // For a reply the title is an element and not a text, so a plain `name` goes along with it. In
  // the other cases `parent` is undefined, and so is the name. A draft with both `parent` and
  // `editing` shows the parent as title but 'Save' on the button.
  return (
    <PageFrame
      name={parent && 'Write Reply'}
      title={parent ? <AnsweredComment comment={parent} /> : titleOf(singular, editing)}
      actions={<AppFormSubmitButton form={form} label={editing ? 'Save' : 'Post'} />}
    >
      <AppFormScaffold form={form}>
        {controller && (
          <FormPageLayout controller={controller} modelData={modelData}>
            <Notice form={form} field={field} />
            <View style={styles.text}>
              <View style={styles.avatar}>
                <UserAvatar user={AccountService.instance.userRef} size={40} />
              </View>
              <FormContentField
                field={field}
                fill
                hidesError
                placeholder={parent ? 'Leave a reply...' : `Leave a ${singular}...`}
              />
            </View>
          </FormPageLayout>
        )}
      </AppFormScaffold>
    </PageFrame>
  );
}

interface NoticeProps {
  form: AppForm;
  field: FormField<ContentDocument>;
}

/** How to write here, and as soon as something is written also what is wrong with it. */
function Notice({ form, field }: NoticeProps) {
  // An empty field may already count as an error, but nobody should be told so before typing:
  // without content this gives null and the guidelines show. The field hides its own error with
  // `hidesError`, so this card is where the problem appears.
  const problem = useReactive(() => (field.value.value?.hasContent ? form.firstError.value : null));
  useSpokenText(problem ?? undefined);
  return (
    <NoticeCard color={problem ? 'notice' : 'surface'} style={styles.notice}>
      {problem ? <AppText role="alert">{problem}</AppText> : <GuidelinesNotice />}
    </NoticeCard>
  );
}

const titleOf = (word: string, editing?: Ref<Comment>) =>
  `${editing ? 'Edit' : 'Write'} ${capitalize(word)}`;

/**
 * A change names the comment itself, with its id both outside and inside `data`. A new comment has
 * no id yet, so `id` is null and `data` names what is commented on. That holds for replies too:
 * the parent isn't mentioned here.
 */
function modelDataOf({ resource, editing }: CommentDraft) {
  const { typeName, id } = (editing ?? resource).peek();
  return editing
    ? { id, data: { kind: 'resource' as const, type: typeName, id } }
    : { id: null, data: { kind: 'commentingOnResource' as const, type: typeName, id } };
}

function AnsweredComment({ comment }: { comment: Ref<Comment> }) {
  // Reads the comment and its user through `value` and not `peek`, so the line follows a new name
  // as well as a change to the comment.
  const { user, username } = useReactive(() => {
    const { user } = comment.value;
    return { user, username: user.value.username };
  });
  return (
    <View>
      <AppText size={16} role="heading">
        Replying to
      </AppText>
      <View style={styles.answered}>
        <UserAvatar user={user} size={16} showMarks={false} showFrame={false} />
        <AppText size={12} weight={700} numberOfLines={1}>
          {`@${username}`}
        </AppText>
      </View>
    </View>
  );
}

/**
 * The width of `avatar` matches the size of 40 given to UserAvatar, so change both together.
 */
const styles = StyleSheet.create({
  answered: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  notice: { borderRadius: 0 },
  text: { flex: 1, flexDirection: 'row', gap: space.md, paddingHorizontal: space.md },
  avatar: { width: 40, paddingTop: space.md },
});
