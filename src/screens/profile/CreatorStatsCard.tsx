import { StyleSheet, View } from 'react-native';
import { SupporterEntry } from '@/content/user/SupporterEntry';
import { UserAvatar } from '@/content/user/UserAvatar';
import { currentUserRef } from '@/models/currentUser';
import type { OwnSupport, TopSupporter } from '@/services/profiles/supporters';
import { AppButton } from '@/ui/button/AppButton';
import { formatCount } from '@/ui/format/counts';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { cardShadows } from '@/ui/theme/shadows';
import { radius, space } from '@/ui/theme/spacing';
import { useTooltip } from '@/ui/touch/useTooltip';

interface CreatorStatsCardProps {
  supporters: readonly TopSupporter[];
  ownSupport: OwnSupport;
}

/** The creator's top supporters, and the reader's own support. */
export function CreatorStatsCard({ supporters, ownSupport }: CreatorStatsCardProps) {
  const { surfaceAlt } = usePalette();
  const { anchor, tell } = useTooltip();
  const [first, ...others] = supporters.slice(0, 3);
  return (
    <View style={[styles.card, { backgroundColor: surfaceAlt }]}>
      <View style={styles.title}>
        <AppText variant="labelSmall" role="heading" style={styles.fill}>
          Top supporters (last 30 days)
        </AppText>
        <View ref={anchor} collapsable={false}>
          <AppButton
            icon="info-circle"
            accessibilityLabel="What is this?"
            onPress={() => tell('Top supporters that placed a charged sticker in the last 30 days')}
          />
        </View>
      </View>
      {first && <SupporterEntry {...first} />}
      {others.length > 0 && (
        <View style={styles.others}>
          {others.map((supporter) => (
            <View key={supporter.user.peek().id} style={styles.fill}>
              <SupporterEntry {...supporter} compact />
            </View>
          ))}
          {others.length === 1 && <View style={styles.fill} />}
        </View>
      )}
      {ownSupport.total > 0 && <OwnStats {...ownSupport} />}
    </View>
  );
}

function OwnStats({ lastPeriod, total }: OwnSupport) {
  const { faint } = usePalette();
  const self = useRefValue(currentUserRef);
  if (!self) return null;
  return (
    <>
      <View style={styles.title}>
        <AppText variant="labelSmall" role="heading">
          Your stats
        </AppText>
        <View style={[styles.line, { backgroundColor: faint }]} />
      </View>
      <View style={styles.others}>
        <UserAvatar user={self} size={40} />
        <Stat label="Last 30 days" value={lastPeriod} />
        <Stat label="All time" value={total} />
      </View>
    </>
  );
}

const Stat = ({ label, value }: { label: string; value: number }) => (
  <View accessible aria-label={`${label}: ${formatCount(value)}`} style={styles.fill}>
    <AppText size={11} color="fgMuted">
      {label}
    </AppText>
    <AppText weight={700}>{formatCount(value)}</AppText>
  </View>
);

const styles = StyleSheet.create({
  card: { gap: space.sm, padding: space.md, borderRadius: radius.md, boxShadow: cardShadows },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  fill: { flex: 1 },
  others: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  line: { flex: 1, height: 1 },
});
