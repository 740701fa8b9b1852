import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Realm } from '@/models';
import { AppImage } from '@/ui/image/AppImage';
import { MediaItemBackdrop } from '@/ui/image/MediaItemBackdrop';
import { useIsWideLayout } from '@/ui/layout/wideLayout';
import { GridLayout } from '@/ui/lists/GridLayout';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder, usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';
import { RealmFollowButton } from './RealmFollowButton';

export type RealmButtonType = 'none' | 'follow';

interface RealmCardProps {
  realm: Ref<Realm>;
  buttonType?: RealmButtonType;
  /** Without it only the card's button can be tapped. */
  onPress?: (realm: Ref<Realm>) => void;
}

/** A realm's cover with its name; dark under every theme, since it is a picture. */
export const RealmCard = (props: RealmCardProps) => (
  <AppThemeBuilder brightness="dark">
    <Card {...props} />
  </AppThemeBuilder>
);

function Card({ realm, buttonType = 'none', onPress }: RealmCardProps) {
  const { surface } = usePalette();
  const { name, cover, coverUrl } = useReactive(() => {
    const { name, cover } = realm.value;
    return { name, cover, coverUrl: cover.value?.mediaserverUrl };
  });
  const hasButton = buttonType !== 'none';
  return (
    <MediaItemBackdrop
      mediaItem={cover}
      radius="md"
      fallbackColor={surface}
      style={[styles.card, { backgroundColor: surface }]}
    >
      <AppImage url={coverUrl} style={StyleSheet.absoluteFill} />
      {onPress && (
        <Tappable
          aria-label={name}
          onPress={() => onPress(realm)}
          style={StyleSheet.absoluteFill}
        />
      )}
      <View style={[styles.over, !hasButton && styles.nameBelow]}>
        <View style={styles.name}>
          <AppText size={15} weight={700} color="#ffffff" numberOfLines={2}>
            {name}
          </AppText>
        </View>
        {hasButton && (
          <View style={styles.button}>
            <RealmFollowButton realm={realm} source="realmFullCard" cardStyle />
          </View>
        )}
      </View>
    </MediaItemBackdrop>
  );
}

interface RealmGridProps extends Omit<RealmCardProps, 'realm'> {
  realms: readonly Ref<Realm>[];
}

export function RealmGrid({ realms, ...card }: RealmGridProps) {
  return (
    <GridLayout
      items={realms}
      keyOf={(realm) => realm.peek().id}
      columns={useIsWideLayout() ? 3 : 2}
      rowSpacing={space.md}
      columnSpacing={space.md}
      renderItem={(realm) => <RealmCard realm={realm} {...card} />}
    />
  );
}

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
