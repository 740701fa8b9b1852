import { apiPath, apiRequest } from '@/core/api';
import { Debouncer } from '@/core/async';
import { showErrorGrowl } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import { checkPayloadSuccess, getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { User } from '@/models';

const logger = new AppLogger('GiftUserSelector');

interface Found {
  /** The text that the user names must contain. */
  filter: string;
  giftableUsers: readonly Ref<User>[];
  /** There may be more friends than the site lists. */
  isCutOff: boolean;
}

/** The friends who can be given a product on sale, found by their names. */
export class GiftRecipients {
  /** Null until the site has answered for the first time. */
  readonly found = new Ref<Found | null>(null);
  /** The filter that is being asked for: first that for everybody. */
  readonly loadingFilter = new Ref<string | null>('');
  /** The last search didn't come, and can be tried again. */
  readonly hasFailed = new Ref(false);
  private recipientLimit: number | null = null;
  private readonly debouncer = new Debouncer(500);

  constructor(private readonly saleId: number) {}

  /** Follows what is typed. */
  type(text: string): void {
    const filter = text.trim();
    this.debouncer.cancel();
    const current = this.loadingFilter.peek() ?? this.found.peek()?.filter;
    if (filter === current && !this.hasFailed.peek()) return;
    // An emptied field is searched at once: nothing more will be typed.
    if (filter === '') void this.loadRecipients(filter);
    else this.debouncer.run(() => void this.loadRecipients(filter));
  }

  async loadRecipients(text: string): Promise<void> {
    const filter = text.trim();
    this.debouncer.cancel();
    this.loadingFilter.set(filter);
    this.hasFailed.set(false);
    try {
      const found = await this.ask(filter);
      if (this.loadingFilter.peek() === filter) this.found.set(found);
    } catch (error) {
      if (this.loadingFilter.peek() !== filter) return;
      logger.severe('Error fetching possible gift recipients.', error);
      this.hasFailed.set(true);
      showErrorGrowl(error, { alreadyReported: true });
    } finally {
      if (this.loadingFilter.peek() === filter) this.loadingFilter.set(null);
    }
  }

  close(): void {
    this.debouncer.cancel();
  }

  private async ask(filter: string): Promise<Found> {
    const payload = await apiRequest(apiPath`/mobile/shop-sale/${this.saleId}`, {
      data: {
        _fields: {
          possibleGiftRecipients: filter === '' ? {} : { usernameFilter: filter },
          ...(this.recipientLimit === null && { possibleGiftRecipientsLimit: true }),
        },
      },
    });
    this.recipientLimit =
      getIfType(payload.possibleGiftRecipientsLimit, payloadTypes.int) ?? this.recipientLimit;
    checkPayloadSuccess(payload);
    const candidates = getPayloadList(payload.possibleGiftRecipients, payloadTypes.map);
    return {
      filter,
      giftableUsers: candidates.flatMap(({ user, canGift }) => {
        const friend = User.registerNullable(user);
        return friend && canGift === true ? [friend] : [];
      }),
      isCutOff:
        filter === '' && this.recipientLimit !== null && candidates.length >= this.recipientLimit,
    };
  }
}
