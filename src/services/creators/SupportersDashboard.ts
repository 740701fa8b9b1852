import { apiRequest } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { mayHaveWorked } from '@/core/failures';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { PagedList } from '@/core/paging/PagedList';
import { positions } from '@/core/paging/pageStrategies';
import {
  checkPayloadSuccess,
  getIfType,
  getPayloadList,
  getPayloadMap,
  payloadTypes,
} from '@/core/payload';
import { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { SupporterActionModel, SupporterMessageModel } from '@/models';

const logger = new AppLogger('SupportersDashboard');

const PATH = '/mobile/dash/creators/supporters';
const PER_PAGE = 25;
const POLL_MS = 5000;
const WEEK = 7 * 24 * 3600;

const ALREADY_SENDING = 'You already have messages being sent. Please try again later.';
const FAILED = 'Something went wrong';

type Action = Ref<SupporterActionModel>;

/** From where the site tells what follows these. */
const endOf = (actions: readonly Action[]) => actions.at(-1)?.peek().addedOn.getTime() ?? 0;

/**
 * Asks whether thanks were sent although their answer got lost. Gives the answer that the site
 * would have sent; null if they weren't.
 */
export async function findThanks({ id, addedOn }: SupporterActionModel): Promise<JsonMap | null> {
  const actions = { perPage: PER_PAGE, pos: addedOn.getTime() + 1 };
  const payload = await apiRequest(PATH, { data: { _fields: { actions } } });
  const action = getPayloadList(payload.actions, payloadTypes.map).find((it) => it.id === id);
  return isMap(action?.message) && action.message.id
    ? { success: true, message: action.message }
    : null;
}

/** The people who supported the signed-in creator lately, and the thanks that they got. */
export class SupportersDashboard {
  /** The latest first. */
  readonly actions = new PagedList<Action>(
    positions((before: number | null) => this.read(before), endOf, { pageSize: PER_PAGE }),
    { keyOf: (action) => action.peek().id },
  );
  /** The message that thanks everybody. */
  readonly template = new Ref<Ref<SupporterMessageModel> | null>(null);
  /** The site is sending thanks to everybody. */
  readonly isSending = new Ref(false);
  readonly canSendAll = new Ref(false);
  /** For how many seconds one can still say thanks. */
  readonly replyTimeLimit = new Ref(WEEK);
  private timer: ReturnType<typeof setInterval> | undefined;
  private isLeft = false;

  isActionExpired({ addedOn }: SupporterActionModel): boolean {
    return serverNow().getTime() - addedOn.getTime() >= this.replyTimeLimit.value * 1000;
  }

  /** One of them was thanked: the list stays where it is. */
  async showThanks(action: Action, message: Ref<SupporterMessageModel>): Promise<void> {
    action.update((held) => {
      held.message = message;
      return held;
    });
    await this.actions.catchUp();
  }

  /** Thanks all recent supporters with the template. */
  async thankEveryone(): Promise<void> {
    if (this.isSending.peek()) return showErrorGrowl(null, { message: ALREADY_SENDING });
    this.isSending.set(true);
    try {
      const { success, errors } = await apiRequest('/web/dash/creators/supporters/send_all', {
        data: {},
      });
      if (success === true) return this.follow();
      const isBusy = getPayloadMap(errors).sending === true;
      showErrorGrowl(null, { message: isBusy ? ALREADY_SENDING : FAILED });
    } catch (error) {
      showErrorGrowl(error, { message: FAILED });
      // Without an answer the thanks may be on their way.
      if (mayHaveWorked(error)) {
        this.follow();
        return this.look();
      }
    }
    this.isSending.set(false);
  }

  /** Nobody looks any more. */
  leave(): void {
    this.isLeft = true;
    this.stopFollowing();
  }

  private async read(before: number | null) {
    const actions = { perPage: PER_PAGE, ...(before !== null && { pos: before }) };
    const standing = {
      templateMessage: true,
      replyTimeLimit: true,
      isSending: true,
      canSendAll: true,
    };
    const payload = await apiRequest(PATH, {
      data: { _fields: { actions, ...(before === null && standing) } },
    });
    checkPayloadSuccess(payload);
    if (before === null) this.readStanding(payload);
    const maps = getPayloadList(payload.actions, payloadTypes.map);
    return { items: SupporterActionModel.registerList(maps).peek(), received: maps.length };
  }

  private readStanding(payload: JsonMap): void {
    this.template.set(SupporterMessageModel.registerNullable(payload.templateMessage));
    this.replyTimeLimit.set(getIfType(payload.replyTimeLimit, payloadTypes.int) ?? WEEK);
    this.canSendAll.set(payload.canSendAll === true);
    this.isSending.set(payload.isSending === true);
    if (this.isSending.peek()) this.follow();
  }

  /** Looks again and again until everything is sent, and then for what was. */
  private follow(): void {
    this.stopFollowing();
    if (!this.isLeft) this.timer = setInterval(() => void this.look(), POLL_MS);
  }

  private stopFollowing(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  private async look(): Promise<void> {
    try {
      const { isSending } = await apiRequest(PATH, { data: { _fields: { isSending: true } } });
      if (this.isLeft) return;
      this.isSending.set(isSending === true);
      if (isSending === true) return;
      this.stopFollowing();
      await this.actions.catchUp();
      // Those further down got their thanks as well.
      const held = this.actions.items.peek();
      for (let end = PER_PAGE; end < held.length; end += PER_PAGE) {
        await this.read(endOf(held.slice(0, end)));
      }
    } catch (error) {
      logger.warning('Failed to ask whether thanks are still being sent.', { error });
    }
  }
}
