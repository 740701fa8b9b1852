import { isMap, type JsonMap } from '@/core/payload';

/** The event names that the protocol itself understands; every other one belongs to a feature. */
export const PhoenixEvent = {
  join: 'phx_join',
  reply: 'phx_reply',
  leave: 'phx_leave',
  close: 'phx_close',
  error: 'phx_error',
  heartbeat: 'heartbeat',
} as const;

const LIFECYCLE_EVENTS: readonly string[] = [
  PhoenixEvent.close,
  PhoenixEvent.error,
  PhoenixEvent.join,
  PhoenixEvent.reply,
  PhoenixEvent.leave,
];

/** Events about one particular join of a channel, which mean nothing to the joins after it. */
export const isLifecycleEvent = (event: string): boolean => LIFECYCLE_EVENTS.includes(event);

export interface PhoenixMessage {
  /** The reference of the join under which the message was sent. */
  readonly joinRef: string | null;
  /** Its own reference; a reply carries the one of the message it answers. */
  readonly ref: string | null;
  readonly topic: string | null;
  readonly event: string;
  readonly payload: JsonMap;
}

/** Frames are JSON arrays: join reference, reference, topic, event, payload. */
export const PhoenixMessageCodec = {
  encode({ joinRef, ref, topic, event, payload }: PhoenixMessage): string {
    return JSON.stringify([joinRef, ref, topic, event, payload]);
  },

  decode(text: string): PhoenixMessage {
    const parts: unknown = JSON.parse(text);
    if (!Array.isArray(parts) || parts.length < 5) {
      throw new TypeError('A frame has to be a list of five elements.');
    }
    const [joinRef, ref, topic, event, payload] = parts as unknown[];
    if (typeof event !== 'string') throw new TypeError('The event of a frame has to be a text.');
    if (payload !== null && !isMap(payload)) {
      throw new TypeError('The payload of a frame has to be an object.');
    }
    return {
      joinRef: textOrNull(joinRef),
      ref: textOrNull(ref),
      topic: textOrNull(topic),
      event,
      payload: payload ?? {},
    };
  },
};

function textOrNull(value: unknown): string | null {
  if (value === null || typeof value === 'string') return value;
  throw new TypeError('The references and the topic of a frame have to be texts.');
}
