import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Realm, Theme } from '@/models';
import { openRealmPage } from '@/pages/realms';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { RealmFollowButton } from './RealmFollowButton';

type RealmButtonType = 'none' | 'follow';

export interface RealmCardProps {
  realm: Ref<Realm>;
  buttonType?: RealmButtonType;
  /** In place of opening the realm's page; null leaves only the card's button to tap. */
  onPress?: ((realm: Ref<Realm>) => void) | null;
  /** Where a tap chooses the realm, or takes it back. */
  isChosen?: boolean;
  /** The theme whose colors the card takes, in place of those around it. */
  themeRef?: Ref<Theme | null>;
}

/** A realm's cover with its name; dark under every theme, since it is a picture. */
export const RealmCard = ({ themeRef, ...card }: RealmCardProps) => (
  <AppThemeBuilder themeRef={themeRef} brightness="dark">
    <Card {...card} />
  </AppThemeBuilder>
);

const openRealm = (realm: Ref<Realm>) => void openRealmPage({ realm });

function Card({ realm, buttonType = 'none', onPress = openRealm, isChosen }: RealmCardProps) {
  const { surface } = usePalette();
  const { name, cover, coverUrl } = useReactive(() => {
    const { name, cover } = realm.value;
    return { name, cover, coverUrl: cover.value?.mediaserverUrl };
  });
  const hasButton = buttonType !== 'none';
  return (
    <MediaItemBackdrop mediaItem={cover} radius="md" fallbackColor={surface} style={styles.card}>
      <AppImage url={coverUrl} style={StyleSheet.absoluteFill} />
      {onPress && (
        <Tappable
          aria-label={name}
          aria-pressed={isChosen}
          onPress={() => onPress(realm)}
          style={StyleSheet.absoluteFill}
        />
      )}
      <View style={[styles.over, !hasButton && styles.nameBelow]}>
        <RealmTitleChip name={name} />
        {hasButton && (
          <View style={styles.button}>
            <RealmFollowButton realm={realm} source="realmFullCard" cardStyle />
          </View>
        )}
      </View>
    </MediaItemBackdrop>
  );
}

/** A realm's name, as it stands on its cover. */
const RealmTitleChip = ({ name }: { name: string }) => (
  <View style={styles.name}>
    <AppText size={15} weight={700} color="#ffffff" numberOfLines={2}>
      {name}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  card: { aspectRatio: 0.75, overflow: 'hidden' },
  over: {
    ...StyleSheet.absoluteFill,
    padding: space.xs,
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  nameBelow: { justifyContent: 'flex-end' },
  name: {
    alignSelf: 'flex-start',
    maxWidth: '100%',
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
    borderRadius: 16,
    backgroundColor: 'rgba(0, 0, 0, 0.65)',
    pointerEvents: 'none',
  },
  button: { alignSelf: 'flex-end' },
});
