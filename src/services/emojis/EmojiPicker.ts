import { apiPath, apiRequest } from '@/core/api';
import { Debouncer } from '@/core/async';
import { ErrorController, showErrorGrowl } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { checkPayloadSuccess, getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { type Emoji, EmojiGroup } from '@/models';
import { rememberForUser } from '@/services/account/rememberForUser';
import { type ContentModelData, modelDataParams } from './ContentModelData';

/** A group of the picker, and how far its emojis have come. */
export interface EmojiGroupEntry {
  readonly group: Ref<EmojiGroup>;
  readonly state: Ref<'waiting' | 'loading' | 'loaded' | 'failed'>;
  /** It was fetched once more already, because the site had said that it changed. */
  isRenewed: boolean;
}

/** The emojis loaded so far, for the next time that the picker opens. */
const remembered = rememberForUser(() => ({
  cursor: null as string | null,
  entries: [] as readonly EmojiGroupEntry[],
}));

const RECENT_GROUP = -2;

export const isRecentGroup = ({ id }: EmojiGroup): boolean => id === RECENT_GROUP;

/** How many emojis a group has for this user, with those that aren't unlocked. */
export const emojiCount = ({ numEmojis, emojis }: EmojiGroup): number =>
  Math.max(numEmojis, emojis.value.length);

/** One opening of the emoji picker: the groups first, and their emojis as they come into view. */
export class EmojiPicker {
  /** Null until the site has said which groups there are. */
  readonly entries = new Ref<readonly EmojiGroupEntry[] | null>(null);
  readonly errors = new ErrorController(() => {
    this.entries.set(null);
    return this.start();
  });
  private readonly inView = new Map<EmojiGroupEntry, number>();
  private readonly soon = new Debouncer(150, 400);

  constructor(private readonly usedFor: ContentModelData) {}

  /** Never fails: what goes wrong stands in `errors`. */
  async start(): Promise<void> {
    try {
      const payload = await this.ask('bootstrap-for-picker-placeholders');
      const memory = remembered();
      const before = countEmojis(memory.entries);
      const groups = [
        ...recentGroup(getPayloadList(payload.recentEmojis)),
        ...EmojiGroup.registerList(getPayloadList(payload.groups)).peek(),
      ];
      const changed = new Set(getPayloadList(payload.bustCache));
      memory.entries = groups.map((group) => {
        const { id, numEmojis } = group.peek();
        const known = memory.entries.find((entry) => entry.group.peek().id === id);
        const isKept = !changed.has(id) && before.get(id) === numEmojis;
        const isLoaded =
          isRecentGroup(group.peek()) || (isKept && known?.state.peek() === 'loaded');
        return { group, state: new Ref(isLoaded ? 'loaded' : 'waiting'), isRenewed: false };
      });
      this.entries.set(memory.entries);
    } catch (error) {
      this.errors.setFromError(error);
    }
  }

  /** A row of the group has come into view; the returned function tells that it has gone. */
  show(entry: EmojiGroupEntry): () => void {
    this.inView.set(entry, (this.inView.get(entry) ?? 0) + 1);
    if (entry.state.peek() === 'waiting') this.soon.run(() => void this.fetchInView());
    return () => {
      const rows = (this.inView.get(entry) ?? 1) - 1;
      if (rows > 0) this.inView.set(entry, rows);
      else this.inView.delete(entry);
    };
  }

  close(): void {
    this.soon.cancel();
  }

  private async fetchInView(): Promise<void> {
    const wanted = [...this.inView.keys()].filter(({ state }) => state.peek() === 'waiting');
    if (wanted.length === 0) return;
    for (const { state } of wanted) state.set('loading');
    try {
      const group_ids = wanted.map(({ group }) => group.peek().id);
      const payload = await this.ask('fetch-picker-emojis-in-view', { group_ids });
      checkPayloadSuccess(payload);
      const { entries } = remembered();
      const before = countEmojis(entries);
      EmojiGroup.registerList(getPayloadList(payload.groups));
      for (const { state } of wanted) state.set('loaded');
      renewChanged(entries, before, new Set(getPayloadList(payload.bustCache)));
    } catch (error) {
      for (const { state } of wanted) state.set('failed');
      showErrorGrowl(error);
      return;
    }
    await this.fetchInView();
  }

  private async ask(what: string, more: JsonMap = {}): Promise<JsonMap> {
    const memory = remembered();
    const payload = await apiRequest(apiPath`/web/emojis/${what}`, {
      data: {
        ...(memory.cursor !== null && { cursor: memory.cursor }),
        ...modelDataParams(this.usedFor),
        ...more,
      },
    });
    memory.cursor = getIfType(payload.cursor, payloadTypes.text);
    return payload;
  }
}

const countEmojis = (entries: readonly EmojiGroupEntry[]) =>
  new Map(entries.map(({ group }) => [group.peek().id, group.peek().numEmojis]));

/** Fetches groups again that the site says have changed, but only once: it may say so for ever. */
function renewChanged(
  entries: readonly EmojiGroupEntry[],
  before: ReadonlyMap<unknown, number>,
  changed: ReadonlySet<unknown>,
): void {
  for (const entry of entries) {
    const { id, numEmojis } = entry.group.peek();
    const hasChanged = changed.has(id) || before.get(id) !== numEmojis;
    if (!hasChanged || entry.isRenewed || entry.state.peek() !== 'loaded') continue;
    entry.isRenewed = true;
    entry.state.set('waiting');
  }
}

/** The emojis used last make a group of their own, which the site doesn't know. */
function recentGroup(emojis: unknown[]): Ref<EmojiGroup>[] {
  if (emojis.length === 0) return [];
  const group = EmojiGroup.register({
    id: RECENT_GROUP,
    type: 'local-recently-used',
    name: 'Recently used',
    media_item: null,
    num_emojis: emojis.length,
    added_on: Math.trunc(Date.now() / 1000),
    emojis,
  });
  return [group];
}

/** The site remembers what is picked; a pick doesn't wait for it. */
export const reportPickedEmoji = ({ id }: Emoji): void =>
  void apiRequest(apiPath`/web/emojis/pick-emoji/${id}`, { data: {} }).catch(() => {});
