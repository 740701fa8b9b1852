/*
 * Keeps who is present in one topic and tells each change as a diff of joins and leaves. Entries
 * are stored per connection and grouped by key only when the list is read.
 */
import type { JsonMap } from '../site/requests.ts';

interface Present {
  key: string;
  meta: JsonMap & { phx_ref: string };
}

export type Diff = { joins: JsonMap; leaves: JsonMap };

type Changes = { joins?: Present; leaves?: Present };

/**
 * Shared by all topics, so a ref never occurs twice in one process.
 */
let lastRef = 0;

/** The people in one topic: a key per person, a meta per connection. */
export class Presence<Connection> {
  readonly #present = new Map<Connection, Present>();
  readonly #tell: (diff: Diff) => void;

  constructor(tell: (diff: Diff) => void) {
    this.#tell = tell;
  }

  get list(): JsonMap {
    const list: Record<string, { metas: JsonMap[] }> = {};
    for (const { key, meta } of this.#present.values()) {
      list[key] ??= { metas: [] };
      list[key].metas.push(meta);
    }
    return list;
  }

  /** Enters somebody, or changes what is told about them. */
  track(connection: Connection, key: string, meta: JsonMap) {
    const before = this.#present.get(connection);
    const after = { key, meta: { ...meta, phx_ref: `P${++lastRef}` } };
    this.#present.set(connection, after);
    // A change is told as the old meta leaving and the new one joining under its ref; on a first
    // entry the leaves are empty.
    this.#announce({ joins: after, leaves: before });
  }

  untrack(connection: Connection) {
    const before = this.#present.get(connection);
    if (!before) return;
    this.#present.delete(connection);
    this.#announce({ leaves: before });
  }

  #announce({ joins, leaves }: Changes) {
    const side = (present?: Present) =>
      present ? { [present.key]: { metas: [present.meta] } } : {};
    this.#tell({ joins: side(joins), leaves: side(leaves) });
  }
}
