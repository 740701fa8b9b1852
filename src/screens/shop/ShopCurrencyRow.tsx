/*
 * Shows the user's two balances side by side, coins and Veskbux, each on a card of its own. Both
 * cards come from ShopCurrencyCard, which follows the balance of its currency reactively. Whether
 * a card can be pressed depends on the handler it is given: coins get one that leads to the quests
 * hint, and Veskbux gets none.
 */
import { StyleSheet, View } from 'react-native';
import { showQuestsHint } from '@/content/currency/showQuestsHint';
import { CurrencyType, currencyLabels } from '@/models/currency';
import { balanceOf } from '@/services/account/balances';
import { illustrations } from '@/ui/assets/illustrations';
import { ButtonFace } from '@/ui/button/ButtonFace';
import { formatCount } from '@/ui/format/counts';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

/** The user's purse, and how to fill it. */
export const ShopCurrencyRow = () => (
  <View style={styles.row}>
    <ShopCurrencyCard currency={CurrencyType.coins} onGet={() => void showQuestsHint()} />
    <ShopCurrencyCard currency={CurrencyType.veskbux} />
  </View>
);

interface ShopCurrencyCardProps {
  currency: CurrencyType;
  /**
   * Leaving this out changes more than the press: the card also loses its button face and gets a
   * label that merely states the balance.
   */
  onGet?: () => void;
}

function ShopCurrencyCard({ currency, onGet }: ShopCurrencyCardProps) {
  const { surface } = usePalette();
  // Formatted once here, so the number on the card and the one in its spoken label agree.
  const balance = formatCount(useRefValue(balanceOf(currency)));
  const label = currencyLabels[currency];
  // The coins are drawn up to 50 high and the Veskbux up to 40. Both fit the fixed box of 50 by
  // 50, so the pictures take the same room on the two cards.
  const isCoins = currency === CurrencyType.coins;
  // Built ahead of the choice below, so both kinds of card share the same inside.
  const content = (
    <>
      <View style={styles.balance}>
        <View style={styles.texts}>
          <AppText variant="titleLarge" size={21} numberOfLines={1}>
            {label}
          </AppText>
          <AppText size={15} weight={700} numberOfLines={1}>
            {balance}
          </AppText>
        </View>
        <View style={styles.picture}>
          <IllustrationImage
            illustration={isCoins ? illustrations.coins : illustrations.veskbux}
            maxHeight={isCoins ? 50 : 40}
          />
        </View>
      </View>
      {onGet && (
        <View style={styles.get}>
          <ButtonFace label={`Get ${label}`} variant="outline" />
        </View>
      )}
    </>
  );
  const style = [styles.card, { backgroundColor: surface }];
  // The accessible flag joins the texts into one element for screen readers, which then read the
  // label, such as "120 Coins" for a balance of 120 if that is the currency's label, instead of
  // stopping at each text.
  if (!onGet) {
    return (
      <View accessible aria-label={`${balance} ${label}`} style={style}>
        {content}
      </View>
    );
  }
  return (
    <Tappable aria-label={`Get ${label}, you have ${balance}`} onPress={onGet} style={style}>
      {content}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  card: {
    flex: 1,
    justifyContent: 'center',
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
  },
  get: { alignItems: 'flex-start' },
  // In large letters the picture goes below the name.
  balance: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.xs },
  texts: { flexGrow: 1, maxWidth: '100%' },
  picture: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
});
