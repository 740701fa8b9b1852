import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { Game } from '@/models';
import { hasPermissions } from '@/models/permissions';
import { restrictedBrowsing } from '@/services/games/restrictedBrowsing';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { LoadingPage } from '@/ui/states/LoadingPage';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { AgeRatingPanel } from './AgeRatingPanel';
import { ageLevelOf } from './ageRating';

interface MatureContentGateProps {
  game: Ref<Game>;
  children: ReactNode;
}

/** Asks before it shows a game for mature audiences; one for adults only it never shows. */
export function MatureContentGate({ game, children }: MatureContentGateProps) {
  const { isForAdults, isMature, isAtHome } = useReactive(() => ({
    isForAdults: game.value.hasAdultContent,
    isMature: ageLevelOf(game.value) === 'mature',
    isAtHome: game.value.isFollowing || hasPermissions(game.value),
  }));
  const [proceeded, setProceeded] = useState(false);
  const proceed = useCallback(() => setProceeded(true), []);
  // Somebody who was in already may stay after they stop following the game.
  useEffect(() => {
    if (isAtHome) proceed();
  }, [isAtHome, proceed]);
  if (isForAdults) return <AdultsOnlyNotice />;
  if (!isMature || isAtHome || proceeded) return children;
  return <MatureNotice game={game} onProceed={proceed} />;
}

const AdultsOnlyNotice = () => (
  <Notice
    title="Game is tagged for mature audiences."
    above={<IllustrationImage illustration={illustrations.timeOut} />}
  >
    <AppText align="center">This content is not available to view within the app</AppText>
  </Notice>
);

function MatureNotice({ game, onProceed }: { game: Ref<Game>; onProceed: () => void }) {
  const { faint } = usePalette();
  const [isAsked, setAsked] = useState(false);
  useEffect(() => {
    const decide = (isRestricted: boolean) => (isRestricted ? setAsked(true) : onProceed());
    void restrictedBrowsing.get().then(decide, () => decide(true));
  }, [onProceed]);
  const dontAskAgain = () => {
    void restrictedBrowsing.set(false);
    onProceed();
  };
  if (!isAsked) return <LoadingPage />;
  return (
    <Notice title="This game is tagged for mature audiences.">
      <AppText align="center">It could contain content you may not want to view.</AppText>
      <View style={styles.rating}>
        <AgeRatingPanel game={game} />
      </View>
      <AppButton label="Proceed to Game" capitalize={false} variant="outline" onPress={onProceed} />
      <View style={[styles.line, { backgroundColor: faint }]} />
      <AppButton accessibilityLabel="Don't ask me again, geez..." onPress={dontAskAgain}>
        <AppText color="fgMuted">Don't ask me again, geez...</AppText>
      </AppButton>
      <AppText variant="bodySmall" align="center">
        This setting will apply to this browser/device only.
      </AppText>
    </Notice>
  );
}

interface NoticeProps {
  title: string;
  above?: ReactNode;
  children: ReactNode;
}

const Notice = ({ title, above, children }: NoticeProps) => (
  <PageFrame>
    <ScrollView contentContainerStyle={styles.notice}>
      {above}
      <AppText variant="titleLarge" align="center" role="heading">
        {title}
      </AppText>
      {children}
      <BottomRoom />
    </ScrollView>
  </PageFrame>
);

const styles = StyleSheet.create({
  notice: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    padding: space.md,
  },
  rating: { width: '100%', padding: space.md },
  line: { width: '20%', height: 1, marginTop: space.sm },
});
