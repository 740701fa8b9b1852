/*
 * Draws one amount for each currency type in a small column that stays invisible until the
 * balances are known.
 */
import { CurrencyType } from '@/models/currency';
import { AccountService } from '@/services/account/AccountService';
import { balanceOf } from '@/services/account/balances';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { KeyValueFlex } from './KeyValueFlex';

/** The signed-in user's coins and veskbux, for the bar of a page. */
export function Balances() {
  const amounts = useReactive(
    () => new Map(Object.values(CurrencyType).map((type) => [type, balanceOf(type).value])),
  );
  // Opacity hides the amounts but keeps their place, so the bar doesn't shift when they appear.
  const isKnown = useRefValue(AccountService.instance.knowsBalances);
  return (
    <KeyValueFlex amounts={amounts} isVertical fontSize={12} style={{ opacity: isKnown ? 1 : 0 }} />
  );
}
