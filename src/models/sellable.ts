import {
  flag,
  int,
  intOrNull,
  many,
  one,
  realOrNull,
  required,
  text,
  textOrNull,
  texts,
} from './store/fields';
import { record } from './store/record';

/** A package of a game that is sold for money. */
export class SellableModel extends record(
  { kind: 'SellableModel', typeName: 'Sellable' },
  {
    type: text,
    /** The game's main package. */
    primary: flag,
    key: text,
    title: text,
    description: text,
    pricings: required(many('SellablePricingModel')),
    isOwned: flag,
    linkedKeyProviders: texts,
    linkedKeys: many('LinkedKeyModel'),
    gamePackageId: intOrNull,
  },
) {}

export class SellablePricingModel extends record(
  { kind: 'SellablePricingModel', typeName: 'SellablePricing' },
  {
    /** In the smallest unit of the currency. */
    amount: int,
    currencyCode: text,
    countryCode: text,
    promotional: flag,
    start: realOrNull,
    end: realOrNull,
    timezone: textOrNull,
  },
) {}

/** One package in someone's order. */
export class OrderItemModel extends record(
  { kind: 'OrderItemModel', typeName: 'OrderItem' },
  { amount: int, taxAmount: int, isRefunded: flag, sellable: one('SellableModel') },
) {}
