import { StyleSheet, View } from 'react-native';
import { siteBaseUrl } from '@/platform/addresses';
import { StickerService } from '@/services/stickers/StickerService';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { openExternalLink } from '@/ui/links/openExternalLink';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Tells what charge is, and how one comes by it. */
export const showChargeOrbsSheet = (): Promise<unknown> =>
  showScrollableSheet('charge-orbs', () => <AboutCharge />);

function AboutCharge() {
  const cost = useRefValue(StickerService.instance.chargeCost);
  const learnMore = () => void openExternalLink(`${siteBaseUrl}/creators`, { confirm: false });
  return (
    <View style={styles.column}>
      <AppText size={25} weight={800} role="heading">
        Charge
      </AppText>
      <AppText>
        Complete daily quests to fill your charge orbs. Each day you miss a daily quest, your charge
        goes down.
      </AppText>
      <AppText>
        {`Once all your charge orbs are full, you can support your favorite Quorvel Creators by giving them a charged sticker! Every charged sticker uses ${cost} charge ${cost === 1 ? 'orb' : 'orbs'} and puts 💰💰💰 in their IRL pockets. `}
        <TextSpan role="link" color="link" onPress={learnMore}>
          Learn more
        </TextSpan>
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.lg, padding: space.lg },
});
