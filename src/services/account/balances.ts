import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { checkPayloadSuccess, getIfType, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { SteadyReads } from '@/core/steadyReads';
import { CurrencyType } from '@/models/currency';
import { holdUser } from '@/models/currentUser';
import { AccountService, type Currency } from './AccountService';

const purses: Record<CurrencyType, Currency> = {
  [CurrencyType.coins]: 'coins',
  [CurrencyType.veskbux]: 'veskbux',
};

const reads = new SteadyReads();
const int = (value: unknown) => getIfType(value, payloadTypes.int);

export function balanceOf(currency: CurrencyType): Ref<number> {
  const { coinBalance, veskbuxBalance } = AccountService.instance;
  return currency === CurrencyType.coins ? coinBalance : veskbuxBalance;
}

export const canAffordWithBalance = (currency: CurrencyType, price: number): boolean =>
  balanceOf(currency).value >= price;

/** Reads what the user can spend. What was asked before a change never brings back older balances. */
export async function loadBalances(): Promise<void> {
  const isSameUser = holdUser();
  const { coinBalance, buxBalance } = await reads.read(() =>
    apiRequest('/mobile/me', { data: { _fields: { coinBalance: true, buxBalance: true } } }),
  );
  if (!isSameUser()) return;
  AccountService.instance.setCounter('coins', int(coinBalance));
  AccountService.instance.setCounter('veskbux', int(buxBalance));
}

/** Sends what the user earns with. Reads of the balances wait for its answer. */
export const changeBalances = <Result>(send: () => Promise<Result>): Promise<Result> =>
  reads.change(send);

/** Takes in a balance that the live connection tells of. */
export function hearBalance(purse: Currency, balance: number): void {
  reads.askAgain();
  AccountService.instance.setCounter(purse, balance);
}

/** Sends what the user pays with, and takes in what is left. */
export async function spend(
  currency: CurrencyType,
  send: () => Promise<JsonMap>,
): Promise<JsonMap> {
  const isSameUser = holdUser();
  const balance = balanceOf(currency);
  const before = balance.peek();
  const payload = await reads.change(send);
  checkPayloadSuccess(payload);
  const left = int(payload.new_balance);
  if (left === null || !isSameUser()) return payload;
  // Another balance that arrived during the purchase may be newer than this answer.
  const hasOtherNews = balance.peek() !== before && balance.peek() !== left;
  AccountService.instance.setCounter(purses[currency], left);
  if (hasOtherNews) loadBalances().catch(() => {});
  return payload;
}
