import { CurrencyType } from '@/models/currency';
import { balanceOf } from '@/services/account/balances';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { KeyValueFlex } from './KeyValueFlex';

/** What the signed-in user can spend, for the bar of a page. */
export function Balances() {
  const amounts = useReactive(
    () => new Map(Object.values(CurrencyType).map((type) => [type, balanceOf(type).value])),
  );
  return <KeyValueFlex amounts={amounts} isVertical fontSize={12} />;
}
