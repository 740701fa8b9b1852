/*
 * Runs `purchaseShopProduct` against a simulated shop and checks what the user is told when
 * requests or answers go missing. `Site` keeps the coins and the goods, the mocked `transport`
 * answers from it, and `trouble` picks what goes wrong. `press` places the order and runs the fake
 * timers until all is settled. Growls, opened packs, shown items and `onPaid` write to the one
 * list `told`, so their order is tested as well.
 */
import { drawErrorGrowl } from '@/core/errors';
import { HttpError } from '@/core/failures';
import { registerService } from '@/core/services';
import { showSuccessGrowl } from '@/core/successGrowl';
import { InventoryShopProductSaleModel, ModelService, User } from '@/models';
import { CurrencyType } from '@/models/currency';
import { transport } from '@/platform/transport';
import { GridService } from '@/realtime/grid/service';
import { AccountService } from '../account/AccountService';
import { openStickerPack } from '../stickers/packHooks';
import { StickerService } from '../stickers/StickerService';
import { openOrder, purchaseShopProduct } from './purchase';
import { showNewItem } from './shopHooks';

const frame = { id: 8, name: 'Bees' };
const pack = { id: 6, name: 'Pond' };
const userPack = (id: number) => ({ id, sticker_pack: pack });

/** The site, as far as money goes. It can lose a purchase, or only its answer. */
class Site {
  /**
   * Must equal the counter set in `beforeEach`, because the purchase compares the balance before
   * and after.
   */
  coins = 100;
  ownsFrame = false;
  /**
   * The user already has copy 1 of the same pack, so the check has to tell the new copies 2 and 3
   * from it.
   */
  packs = [userPack(1)];
  purchases = 0;
  trouble:
    | 'none'
    | 'lostRequest'
    | 'lostAndSilent'
    | 'lostAnswer'
    | 'lateAndLost'
    | 'refusal'
    | 'emptyProduct'
    | 'sentTwice'
    | 'sentTwiceAndLost'
    | 'paidElsewhere' = 'none';

  /**
   * Purchases are told apart by pricing id: 61 is the pack, and 81 the frame. Any other address
   * gets the product details of the frame, built anew each time, so `is_product_owned` turns true
   * once it has been delivered.
   */
  answer(url: string, isGift: boolean): object {
    if (url.includes('/purchase/')) return this.sell(url.endsWith('/61'), isGift);
    if (url.includes('/mobile/me')) return { coinBalance: this.coins, buxBalance: 0 };
    if (url.includes('/mobile/sticker')) return { ownedPacks: this.packs };
    return { acquisitionMethods: [{ id: 'a', method: 'shop-purchase', sale: this.sale(false) }] };
  }

  sale(isPack: boolean) {
    const id = isPack ? 60 : 80;
    return {
      id,
      product_type: isPack ? 'Sticker_Pack' : 'Avatar_Frame',
      product: isPack ? pack : frame,
      pricings: [{ id: id + 1, currency_identifier: '$COIN', price: 40 }],
      is_product_owned: !isPack && this.ownsFrame,
    };
  }

  private sell(isPack: boolean, isGift: boolean): object {
    // Counted before any trouble sets in, so a request that gets lost counts too.
    this.purchases++;
    if (this.trouble === 'lostRequest' || this.trouble === 'lostAndSilent')
      throw new HttpError('No answer');
    if (this.trouble === 'refusal') return { success: false };
    // The goods come three seconds after the failure. A check made at once still finds 100 coins
    // and nothing new, so the purchase code has to look again later.
    if (this.trouble === 'lateAndLost') {
      // A gateway gives up before the site is done.
      setTimeout(() => this.deliver(isPack, isGift, 1), 3000);
      throw new HttpError('No answer');
    }
    const times = this.trouble.startsWith('sentTwice') ? 2 : 1;
    // Ten more coins go, as if spent on another device: 100 falls to 50. That is more than the
    // price of 40 and looks like a double payment, but only one new pack is found, so it is shown
    // as usual.
    if (this.trouble === 'paidElsewhere') this.coins -= 10;
    const bought = this.deliver(isPack, isGift, times);
    // Comes after `deliver`, so the coins are gone and the goods are there, and only the answer is
    // missing. The pattern ignores case to match both `lostAnswer` and `sentTwiceAndLost`.
    if (/lost/i.test(this.trouble)) throw new HttpError('No answer');
    const product = isPack ? bought.at(-1) : { id: 9, avatar_frame: frame };
    return {
      success: true,
      new_balance: this.coins,
      product: this.trouble === 'emptyProduct' ? {} : product,
    };
  }

  /**
   * Each time costs 40, so paying twice leaves 20 of 100 coins and gives copies 2 and 3. A gift
   * costs the same but adds nothing to the user's own goods.
   */
  private deliver(isPack: boolean, isGift: boolean, times: number) {
    this.coins -= 40 * times;
    const bought = [2, 3].slice(0, times).map(userPack);
    if (!isGift && isPack) this.packs = [...this.packs, ...bought];
    else if (!isGift) this.ownsFrame = true;
    return bought;
  }
}

let site: Site;
let told: string[];

beforeEach(() => {
  jest.useFakeTimers();
  registerService(new ModelService());
  registerService(new AccountService());
  const grid = Object.create(GridService.prototype) as GridService;
  grid.init = () => {};
  grid.onBootstrap = () => () => {};
  grid.onNotificationEvent = () => () => {};
  registerService(grid);
  registerService(new StickerService());
  AccountService.instance.setCounter('coins', 100);
  site = new Site();
  told = [];
  drawErrorGrowl.fill((text) => told.push(`failed: ${text}`));
  showSuccessGrowl.fill((text) => told.push(text));
  showNewItem.fill(async (item) => void told.push(`new ${item.peek().name}`));
  openStickerPack.fill(async (opened) => void told.push(`opens ${opened.peek().id}`));
  jest.mocked(transport).mockReset();
  // With `lostAndSilent` every request after the purchase gets a 403, so the checks can't learn
  // whether it was paid. Those made before it still work. A body with `target_resource_id` marks a
  // gift.
  jest.mocked(transport).mockImplementation(async ({ url, body }) => ({
    status: site.trouble === 'lostAndSilent' && site.purchases > 0 ? 403 : 200,
    headers: { 'content-type': ['application/json'] },
    text: JSON.stringify({
      payload: site.answer(url, String(body).includes('target_resource_id')),
    }),
  }));
  jest.spyOn(console, 'error').mockImplementation(() => {});
});

afterEach(() => jest.useRealTimers());

type Kind = 'pack' | 'frame' | 'gift';

/**
 * A gift is an order for the frame with a recipient; only "pack" uses the pack's sale.
 */
async function press(kind: Kind, taps = 1) {
  const order = {
    sale: InventoryShopProductSaleModel.register(site.sale(kind === 'pack')),
    currency: CurrencyType.coins,
    recipient: kind === 'gift' ? User.register({ id: 7, username: 'ada' }) : null,
  };
  const steps = { confirmGift: async () => true, onPaid: () => void told.push('paid') };
  // All taps start before anything is awaited. The first sets `openOrder` at once, and the others
  // return on seeing it.
  const purchases = Array.from({ length: taps }, () => purchaseShopProduct(order, steps));
  // The timers must run before the purchases are awaited, since a purchase that is being checked
  // may itself wait for a timer.
  await jest.runAllTimersAsync();
  await Promise.all(purchases);
}

const NOT_PAID =
  "failed: It looks like you weren't charged. Check your balance before you try again.";
const UNCLEAR =
  "failed: We couldn't tell whether you were charged. Check your balance before you try again.";
const FAILED =
  'failed: Something went wrong while purchasing this item. Please try again in a few minutes.';
const LATE = 'Your purchase went through. It just took a little longer.';
const TWO = 'failed: You bought 2 of these because the connection dropped.';
const MAYBE_TWO =
  'failed: Your gift to @ada may have been sent twice because the connection dropped.';
const YOURS = "It's yours! You'll find it with your other items.";

// For a gift only the balance can tell. `sentTwiceAndLost` leaves 20 coins, and (100 - 20) / 40 =
// 2, hence the warning about two gifts; `lostRequest` gives 0, hence "not charged". For packs, the
// copies found decide how many are opened.
test.each<[Kind, Site['trouble'], string[]]>([
  ['pack', 'none', ['paid', 'opens 2']],
  ['pack', 'lostAnswer', ['paid', LATE, 'opens 2']],
  ['pack', 'lostRequest', [NOT_PAID]],
  ['pack', 'lostAndSilent', [UNCLEAR]],
  ['pack', 'lateAndLost', ['paid', LATE, 'opens 2']],
  ['pack', 'refusal', [FAILED]],
  ['pack', 'emptyProduct', ['paid', YOURS]],
  ['pack', 'sentTwice', ['paid', TWO, 'opens 2', 'opens 3']],
  ['pack', 'sentTwiceAndLost', ['paid', TWO, 'opens 2', 'opens 3']],
  ['pack', 'paidElsewhere', ['paid', 'opens 2']],
  ['frame', 'none', ['paid', 'new Bees']],
  ['frame', 'lostAnswer', ['paid', LATE, 'new Bees']],
  ['frame', 'lostRequest', [NOT_PAID]],
  ['gift', 'none', ['paid', 'Your gift was sent to @ada']],
  ['gift', 'lostAnswer', ['paid', 'Your gift was sent to @ada']],
  ['gift', 'lostRequest', [NOT_PAID]],
  ['gift', 'lateAndLost', ['paid', 'Your gift was sent to @ada']],
  ['gift', 'sentTwice', ['paid', MAYBE_TWO]],
  ['gift', 'sentTwiceAndLost', ['paid', MAYBE_TWO]],
])('a %s with trouble %s', async (kind, trouble, said) => {
  site.trouble = trouble;
  await press(kind, 3);
  expect(told).toEqual(said);
  // Three taps make one purchase, and a missing answer never leads to sending the order again.
  expect(site.purchases).toBe(1);
  expect(AccountService.instance.coinBalance.peek()).toBe(site.coins);
  expect(openOrder.peek()).toBeNull();
});

// The balance held in the app decides: 39 is less than 40, so the order ends before a purchase is
// sent, although the simulated site still has 100 coins.
test('nothing is ordered that costs more than the user has', async () => {
  AccountService.instance.setCounter('coins', 39);
  await press('frame');
  expect(site.purchases).toBe(0);
  expect(told).toEqual(["failed: You don't have enough Coins to purchase this item."]);
});
