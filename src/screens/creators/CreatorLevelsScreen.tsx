import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { showInviteFriendSheet } from '@/content/user/showInviteFriendSheet';
import type { Ref } from '@/core/ref';
import type { CreatorExperienceModel } from '@/models/creatorExperience';
import { openCreatorSupportersPage } from '@/pages/stickers';
import { siteBaseUrl } from '@/platform/addresses';
import { CreatorExperienceLoader } from '@/services/creators/CreatorExperienceLoader';
import { formatCount } from '@/ui/format/counts';
import { AppIcon, type IconName } from '@/ui/icons/AppIcon';
import { PaddedColumn } from '@/ui/layout/AppPadding';
import { PageFrame } from '@/ui/layout/PageFrame';
import { openInAppBrowser } from '@/ui/links/openInAppBrowser';
import { PagedScrollView } from '@/ui/lists/PagedScrollView';
import { ProgressRing } from '@/ui/motion/ProgressRing';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { cardShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/** Where a creator stands, and what they can do for their supporters. */
export function CreatorLevelsScreen() {
  const [loader] = useState(() => new CreatorExperienceLoader());
  useEffect(() => void loader.load(), [loader]);
  const isLoaded = useRefValue(loader.isLoaded);
  return (
    <PageFrame title="Creator HUD">
      <PagedScrollView isLoading={!isLoaded} onRefresh={() => loader.load()}>
        <PaddedColumn>
          <LoadStateBuilder
            asPage={false}
            scrollable={false}
            shrink
            controller={loader.errors}
            builder={() => <Level loader={loader} />}
          />
          <Entry
            title="Supporters"
            icon="heart-filled"
            onPress={() => void openCreatorSupportersPage()}
          />
          <Entry
            title="Get creator invite link"
            icon="link"
            onPress={() => void showInviteFriendSheet()}
          />
        </PaddedColumn>
      </PagedScrollView>
    </PageFrame>
  );
}

function Level({ loader }: { loader: CreatorExperienceLoader }) {
  const experience = useRefValue(loader.experience);
  return experience && <LevelCard experience={experience} />;
}

function LevelCard({ experience }: { experience: Ref<CreatorExperienceModel> }) {
  const { surface } = usePalette();
  const held = useRefValue(experience);
  const { currentLevel, currentLevelXp, currentLevelXpRequired, abilityOnLevelUpDisplay } = held;
  return (
    <View style={[styles.card, styles.level, { backgroundColor: surface }]}>
      <ProgressRing value={held.levelProgress} size={120} label={`Level ${currentLevel}`}>
        <AppText size={32} weight={800}>{`${currentLevel}`}</AppText>
        <AppText size={11} color="fgMuted">
          level
        </AppText>
      </ProgressRing>
      <AppText color="fgMuted">
        {`${formatCount(currentLevelXp)}/${formatCount(currentLevelXpRequired)} EXP`}
      </AppText>
      {!!abilityOnLevelUpDisplay && (
        <AppText align="center">{`Next unlock: ${abilityOnLevelUpDisplay}`}</AppText>
      )}
      <Tappable
        role="link"
        aria-label="Learn how creator leveling works"
        pressColor="none"
        hitSlop={space.sm}
        onPress={() => void openInAppBrowser(`${siteBaseUrl}/help/creator-levels`)}
      >
        <AppText color="fgMuted" style={styles.link}>
          Learn how creator leveling works
        </AppText>
      </Tappable>
    </View>
  );
}

interface EntryProps {
  title: string;
  icon: IconName;
  onPress: () => void;
}

function Entry({ title, icon, onPress }: EntryProps) {
  const { surface } = usePalette();
  return (
    <Tappable
      aria-label={title}
      onPress={onPress}
      style={[styles.card, styles.entry, { backgroundColor: surface }]}
    >
      <AppText variant="titleLarge" size={19} style={styles.title}>
        {title}
      </AppText>
      <AppIcon name={icon} size={38} color="accent" style={styles.icon} />
    </Tappable>
  );
}

const styles = StyleSheet.create({
  card: { padding: space.md, borderRadius: radius.md, boxShadow: cardShadows },
  level: { alignItems: 'center', gap: space.md },
  link: { textDecorationLine: 'underline' },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 40, minHeight: 88 },
  title: { flex: 1 },
  icon: { textShadowColor: 'rgba(0, 0, 0, 0.3)', textShadowRadius: 6 },
});
