/** The currencies of the shop, by the site's codes. */
export enum CurrencyType {
  coins = '$COIN',
  veskbux = '$BUX',
}

export const currencyLabels: Record<CurrencyType, string> = {
  [CurrencyType.coins]: 'Coins',
  [CurrencyType.veskbux]: 'Veskbux',
};
