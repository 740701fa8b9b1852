/*
 * Builds a hundred comments once, when the module loads, and scrolls them in a single PagedRows.
 * Building them up front keeps that work out of rendering the rows. A comment is its number, a
 * sample user and a finished document; the number picks the face, the words and the emojis, so the
 * thread is the same on each run.
 */
import { StyleSheet, View } from 'react-native';
import { ChatAvatar } from '@/content/user/ChatAvatar';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { ContentViewerStyle } from '@/content/viewer/ContentViewerStyle';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedRows } from '@/ui/lists/PagedScrollView';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import {
  documentOf,
  emoji,
  faceOf,
  list,
  mention,
  paragraph,
  strong,
  tag,
  text,
} from './contentSamples';
import { sampleUser } from './samples';

const COUNT = 100;
/**
 * One object shared by the rows, so a row that renders again passes the same style as before.
 */
const style: ContentViewerStyle = { baseTextStyle: { size: 15 } };

/** No two are the same, as in a real thread. */
const comments = Array.from({ length: COUNT }, (_, number) => ({
  number,
  user: sampleUser(`Player ${number}`, { img_avatar: faceOf(number) }),
  content: documentOf(contentOf(number), 'emberlit-post-comment'),
}));

/**
 * The choices repeat after twelve numbers, and the number in the sentence is what keeps the texts
 * apart. For 6: moss-wizard since it is even, crying since 3 divides it, slime 900001 since 6 % 3
 * is 0, and no list since 6 % 4 is 2.
 */
function contentOf(number: number) {
  const words = paragraph(
    mention(number % 2 === 0 ? 'moss-wizard' : 'pixel_pia'),
    ` I am on my ${number}th try and the gull still gets me `,
    emoji(number % 3 === 0 ? 'crying' : 'yush'),
    ' but ',
    text('what a ride', strong),
    ' ',
    emoji('slime', 900001 + (number % 3)),
    ' ',
    tag('gamedev'),
  );
  // Only multiples of four get the bullet list as a second block, which makes the rows differ in
  // height.
  if (number % 4 > 0) return [words];
  return [
    words,
    list('bulletList', [paragraph('fog ', emoji('omg'))], [paragraph('gull ', emoji('guh'))]),
  ];
}

type Comment = (typeof comments)[number];

/** A long thread; what its scrolling costs is measured on it. */
export const CommentsScreen = () => (
  <PageFrame title="Comments">
    <PagedRows
      rows={comments}
      keyOf={({ number }) => number}
      renderRow={(comment) => <CommentRow comment={comment} />}
    />
  </PageFrame>
);

function CommentRow({ comment: { user, content } }: { comment: Comment }) {
  const { faint } = usePalette();
  return (
    <View style={[styles.row, { borderColor: faint }]}>
      <ChatAvatar user={user} />
      <View style={styles.content}>
        <AppText weight={700}>{user.peek().displayName}</AppText>
        <ContentViewer content={content} style={style} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md, padding: space.md, borderBottomWidth: 1 },
  content: { flex: 1, gap: space.xs },
});
