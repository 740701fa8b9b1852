import { getPayloadMap, isMap, type JsonMap } from '@/core/payload';
import type { PhoenixChannel } from './channel';
import type { PhoenixMessage } from './message';

/** One connection of somebody who is present. */
interface PresenceMeta extends JsonMap {
  readonly phx_ref: string;
}

export interface PresenceEntry {
  readonly key: string;
  readonly metas: readonly PresenceMeta[];
}

type PresenceState = Map<string, PresenceEntry>;

interface PresenceDiff {
  joins: PresenceState;
  leaves: PresenceState;
}

/** Follows who is present on a channel, and by how many connections. */
export class PhoenixPresence {
  /** Hears who came, with the entry known before, if any, and the merged one. */
  onJoin: (key: string, current: PresenceEntry | null, joined: PresenceEntry) => void = () => {};
  /** Hears who went, with what remains of the entry; without metas it is gone altogether. */
  onLeave: (key: string, current: PresenceEntry, left: PresenceEntry) => void = () => {};

  readonly state: PresenceState = new Map();
  /** Changes that came before the list they change. */
  private pendingDiffs: PresenceDiff[] = [];
  private joinRef: string | null = null;

  constructor(private readonly channel: PhoenixChannel) {
    channel.messages.subscribe((message) => this.onMessage(message));
  }

  private onMessage({ event, payload }: PhoenixMessage): void {
    if (event === 'presence_state') {
      const snapshot = readState(payload);
      const diffs = [this.diffTo(snapshot), ...this.pendingDiffs];
      this.joinRef = this.channel.joinRef;
      this.pendingDiffs = [];
      for (const diff of diffs) this.applyDiff(diff);
    } else if (event === 'presence_diff') {
      const diff = readDiff(payload);
      const knowsList = this.joinRef !== null && this.joinRef === this.channel.joinRef;
      if (knowsList) this.applyDiff(diff);
      else this.pendingDiffs.push(diff);
    }
  }

  private diffTo(snapshot: PresenceState): PresenceDiff {
    const joins: PresenceState = new Map();
    const leaves: PresenceState = new Map();
    for (const [key, current] of this.state) {
      const left = without(current.metas, snapshot.get(key)?.metas ?? []);
      if (left.length > 0) leaves.set(key, { key, metas: left });
    }
    for (const [key, entry] of snapshot) {
      const joined = without(entry.metas, this.state.get(key)?.metas ?? []);
      if (joined.length > 0) joins.set(key, { key, metas: joined });
    }
    return { joins, leaves };
  }

  private applyDiff({ joins, leaves }: PresenceDiff): void {
    for (const [key, { metas }] of joins) {
      const current = this.state.get(key) ?? null;
      const joined = { key, metas: [...without(current?.metas ?? [], metas), ...metas] };
      this.state.set(key, joined);
      this.onJoin(key, current, joined);
    }
    for (const [key, left] of leaves) {
      const current = this.state.get(key);
      if (!current) continue;
      const remaining = { key, metas: without(current.metas, left.metas) };
      if (remaining.metas.length > 0) this.state.set(key, remaining);
      else this.state.delete(key);
      this.onLeave(key, remaining, left);
    }
  }
}

const without = (metas: readonly PresenceMeta[], others: readonly PresenceMeta[]) =>
  metas.filter(({ phx_ref }) => !others.some((other) => other.phx_ref === phx_ref));

const readDiff = ({ joins, leaves }: JsonMap): PresenceDiff => ({
  joins: readState(getPayloadMap(joins)),
  leaves: readState(getPayloadMap(leaves)),
});

function readState(payload: JsonMap): PresenceState {
  return new Map(Object.entries(payload).map(([key, entry]) => [key, readEntry(key, entry)]));
}

function readEntry(key: string, entry: unknown): PresenceEntry {
  const metas = isMap(entry) ? entry.metas : null;
  if (!Array.isArray(metas) || !metas.every(isMeta)) {
    throw new TypeError('A presence has to be a list of metas with references.');
  }
  return { key, metas };
}

const isMeta = (value: unknown): value is PresenceMeta =>
  isMap(value) && typeof value.phx_ref === 'string';
