import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TrophySourceLine } from '@/content/trophy/TrophySourceLine';
import { ArtCredit } from '@/content/user/ArtCredit';
import { KnownFollowersRow } from '@/content/user/KnownFollowersRow';
import type { Ref } from '@/core/ref';
import type { SiteTrophy, User, UserGameTrophy, UserSiteTrophy } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { type EarnedTrophy, TrophyType } from '@/models/trophy';
import type { TrophyTarget } from '@/pages/games';
import { EarnedTrophyDetails } from '@/services/trophies/EarnedTrophyDetails';
import { PageFrame } from '@/ui/layout/PageFrame';
import { usePageTitle } from '@/ui/layout/usePageTitle';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { LoadingPage } from '@/ui/states/LoadingPage';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { TrophyOnRays } from './TrophyOnRays';

/** A trophy that somebody earned, and who else has it. */
export function TrophyScreen(target: TrophyTarget) {
  const [details] = useState(() => new EarnedTrophyDetails(target));
  useEffect(() => void details.load(), [details]);
  const earned = useRefValue(details.trophy);
  const issue = useRefValue(details.errors.issue);
  const failure = issue && <ApiErrorView controller={details.errors} issue={issue} />;
  if (!earned) return failure ? <PageFrame>{failure}</PageFrame> : <LoadingPage />;
  return (
    <Page>
      <Trophy earned={earned} company={details.company} />
      {failure ?? <FriendsWithTrophy details={details} />}
    </Page>
  );
}

function Page({ children }: { children: React.ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <PageFrame>
      <ScrollView contentContainerStyle={[styles.column, { paddingBottom: bottom + space.xl }]}>
        {children}
      </ScrollView>
    </PageFrame>
  );
}

interface TrophyProps {
  earned: EarnedTrophy;
  company: EarnedTrophyDetails['company'];
}

function Trophy({ earned, company }: TrophyProps) {
  const { surface } = usePalette();
  const share = Math.round(useRefValue(company)?.achievedPercentage ?? 0);
  const { held, trophy } = useReactive(() => {
    const held: UserGameTrophy | UserSiteTrophy = earned.value;
    return { held, trophy: held.type === TrophyType.game ? held.gameTrophy : held.siteTrophy };
  });
  const { title, description } = useReactive(() => ({
    title: trophy.value?.title || 'A Trophy',
    description: trophy.value?.description,
  }));
  usePageTitle(title);
  return (
    <>
      <View style={styles.names}>
        <AppText variant="award" align="center" role="heading">
          {title}
        </AppText>
        <RelativeTimeText
          date={held.loggedOn}
          builder={(text) => (
            <AppText size={13} color="fgMuted" align="center">{`Achieved ${text}`}</AppText>
          )}
        />
      </View>
      <TrophyOnRays trophy={trophy} />
      <View style={styles.source}>
        <TrophySourceLine trophy={held} size={13} />
        {held.type === TrophyType.site && <Artist trophy={held.siteTrophy} />}
      </View>
      {(description || share > 0) && (
        <View style={[styles.card, { backgroundColor: surface }]}>
          <AppText size={15} align="center">
            {description}
          </AppText>
          {share > 0 && (
            <AppText size={13} color="fgMuted" align="center">
              {`~${share}% of players achieved this trophy`}
            </AppText>
          )}
        </View>
      )}
    </>
  );
}

function Artist({ trophy }: { trophy: Ref<SiteTrophy | null> }) {
  const { faint } = usePalette();
  const artist = useReactive(() => trophy.value && presentRef<User>(trophy.value.artist));
  if (!artist) return null;
  return (
    <>
      <View style={[styles.bar, { backgroundColor: faint }]} />
      <ArtCredit artist={artist} />
    </>
  );
}

/** Other people who have the trophy. */
function FriendsWithTrophy({ details }: { details: EarnedTrophyDetails }) {
  const company = useRefValue(details.company);
  if (!company) return <LoadingMascot />;
  const { knownUsers } = company;
  if (knownUsers.length === 0) return null;
  return (
    <View style={styles.friends}>
      <AppText size={13} color="fgMuted" align="center">
        Friends who've achieved this trophy:
      </AppText>
      <KnownFollowersRow users={knownUsers} avatarSize={16} hideText spread centered />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexGrow: 1, alignItems: 'center', gap: space.md, padding: space.md },
  // Nothing of the light falls on the texts.
  names: { zIndex: 1, gap: space.xs },
  source: {
    maxWidth: '100%',
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    columnGap: space.md,
    rowGap: space.xs,
  },
  bar: { width: 1.5, height: 16 },
  card: { width: '100%', gap: space.xs, padding: space.lg, borderRadius: radius.md },
  friends: { gap: space.sm, marginTop: space.xs },
});
