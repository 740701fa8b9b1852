import { ScrollView, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { ChoiceRow } from '@/ui/forms/inputs/ChoiceRow';
import { FormChoice } from '@/ui/forms/inputs/choices';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { chipGround } from '@/ui/text/onPicture';
import { radius, space } from '@/ui/theme/spacing';
import { rememberBackground } from './loadPostEditor';
import type { PostEditorController } from './PostEditorController';
import { PostTargetsRow } from './targets/PostTargetsRow';

interface LowerSectionProps {
  editor: PostEditorController;
  onBackground: boolean;
}

/** The post's background, and the places that it is posted to. */
export function LowerSection({ editor, onBackground }: LowerSectionProps) {
  const { backgrounds, game } = useReactive(() => ({
    backgrounds: editor.backgrounds.value,
    game: editor.gameField.value.value,
  }));
  return (
    <ScrollView style={styles.section} contentContainerStyle={styles.column}>
      {backgrounds.length > 0 && (
        <FormChoice
          name="Background"
          field={editor.backgroundField}
          none="No background"
          options={backgrounds.map((background) => {
            const { id, mediaItem } = background.peek();
            return { picture: mediaItem, value: id };
          })}
          onChosen={(id) => void rememberBackground(id)}
        />
      )}
      <PostTargetsRow editor={editor} />
      {game && (
        <View style={[styles.options, onBackground && styles.onPicture]}>
          <GameOptions editor={editor} game={game} />
        </View>
      )}
    </ScrollView>
  );
}

/** In whose name the post appears, and for whom. */
function GameOptions({ editor, game }: { editor: PostEditorController; game: Ref<Game> }) {
  const { toProfile, asOwner, owner, keyGroups } = useReactive(() => {
    const owner = game.value.developer.value;
    return {
      toProfile: editor.postToProfileField.value.value === true,
      asOwner: editor.asGameOwnerField.value.value === true,
      owner: isCurrentUser(owner) ? null : owner.username,
      keyGroups: editor.keyGroupsField.value.value ?? [],
    };
  });
  return (
    <>
      <ChoiceRow
        role="checkbox"
        label="Post to Profile"
        description="This will post to your profile as well as the game page."
        checked={toProfile}
        onPress={() => editor.choosePoster('postToProfileField', !toProfile)}
      />
      {owner !== null && (
        <ChoiceRow
          role="checkbox"
          label="Post as Game Owner"
          description={`This will show @${owner} as the user that posted.`}
          checked={asOwner}
          onPress={() => editor.choosePoster('asGameOwnerField', !asOwner)}
        />
      )}
      {keyGroups.length > 0 && (
        <View style={styles.keyGroups}>
          <AppText>The below key groups have access to this post.</AppText>
          {keyGroups.map((group) => (
            <AppText key={group.peek().id} weight={700}>
              {group.peek().name}
            </AppText>
          ))}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  section: { flex: 1 },
  column: { gap: space.xs, paddingBottom: space.md },
  options: { marginHorizontal: space.md, marginTop: space.sm, paddingHorizontal: space.xs },
  onPicture: { backgroundColor: chipGround, borderRadius: radius.md, padding: space.sm },
  keyGroups: { gap: space.sm, padding: space.xs },
});
