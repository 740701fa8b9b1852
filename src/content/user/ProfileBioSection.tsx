/*
 * Shows a heading and below it either the user's bio or a muted line that says there is none.
 */
import { StyleSheet, View } from 'react-native';
import { parseContent } from '@/content/document/ContentDocument';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** The bio of a user. */
export function ProfileBioSection({ user }: { user: Ref<User> }) {
  const bio = useReactive(() => user.value.bioContent);
  // Parsing here just answers whether there is something to show; the viewer receives the bio as
  // it was read. A parse result of null or undefined counts as empty through the optional chain.
  return (
    <View style={styles.section}>
      <AppText variant="titleLarge" role="heading">
        Bio
      </AppText>
      {parseContent(bio)?.hasContent ? (
        <ContentViewer content={bio} />
      ) : (
        <AppText color="fgMuted">This user has no bio...</AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.md, paddingHorizontal: space.md },
});
