/** What things in the shop are paid with, by the code that the site has for it. */
export enum CurrencyType {
  coins = '$COIN',
  veskbux = '$BUX',
}

export const currencyLabels: Record<CurrencyType, string> = {
  [CurrencyType.coins]: 'Coins',
  [CurrencyType.veskbux]: 'Veskbux',
};
