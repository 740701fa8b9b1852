/*
 * Pins down when a `Ref` notifies, whom it reaches and in what order, and how reactions, computed
 * values and event emitters build on that. Most cases change a `Ref` and then compare a list of
 * what was heard, or a count, with the exact expected one, so the order of calls matters as much
 * as their number. Log records are collected afresh for each test, while errors thrown by
 * listeners are looked for on the console.
 */
import { attachLogPrinter, type LogRecord } from './logger';
import { Computed, EventEmitter, TrackedReaction, watchRef, watchRefs } from './reactions';
import {
  intRef,
  Ref,
  removeWhere,
  replaceAll,
  runWithReadTracker,
  watchNestedObservable,
} from './ref';

let records: LogRecord[];
beforeEach(() => {
  records = [];
  attachLogPrinter((record) => records.push(record));
});
afterEach(() => attachLogPrinter(null));

/** Counts the notifications of a `Ref` while `change` runs. */
function notifications(ref: Ref<never> | Ref<unknown>, change: () => void): number {
  let count = 0;
  const stop = (ref as Ref<unknown>).addListener(() => count++);
  change();
  stop();
  return count;
}

describe('Ref', () => {
  test('tells of a change exactly when one was made', () => {
    const count = new Ref(1);
    const same = ['a'];
    const list = new Ref(same);
    const empty = new Ref<string[]>([]);
    // The rows run in order on shared refs, so moving one can change its count: 'the same object'
    // holds only while `list` still has `same` in it, and the last row leaves the list empty for
    // the check after the loop.
    const cases: [string, Ref<unknown>, () => void, number][] = [
      ['an equal value', count, () => count.set(1), 0],
      ['another value', count, () => count.set(2), 1],
      ['the same object', list, () => list.set(same), 0],
      ['an equal list of its own', list, () => list.set(['a']), 1],
      ['an update that changes nothing', list, () => list.update((items) => items), 1],
      ['an update that says no', count, () => count.updateWithChange(() => [5, false]), 0],
      ['refilling an empty list with nothing', empty, () => replaceAll(empty, []), 0],
      ['refilling a list with the same', list, () => replaceAll(list, ['a']), 1],
      ['removing nothing', list, () => removeWhere(list, () => false), 0],
      ['removing something', list, () => removeWhere(list, () => true), 1],
    ];
    for (const [what, ref, change, expected] of cases) {
      // The name is compared along with the count so that a failure shows which row it came from.
      expect([what, notifications(ref, change)]).toEqual([what, expected]);
    }
    expect(list.peek()).toEqual([]);
  });

  test('a change during a notification reaches those who were there', () => {
    const ref = new Ref(0);
    const heard: string[] = [];
    const late = () => heard.push(`late ${ref.peek()}`);
    const removed = () => heard.push('removed');
    ref.addListener(() => {
      heard.push(`first ${ref.peek()}`);
      ref.removeListener(removed);
      if (ref.peek() === 1) {
        ref.addListener(late);
        ref.set(2);
      }
    });
    ref.addListener(removed);
    ref.addListener(() => heard.push(`last ${ref.peek()}`));
    ref.set(1);
    // The nested `set(2)` runs in full before the outer round goes on. By then `removed` is gone
    // and `late` is in, so the inner round gives 'first 2', 'last 2', 'late 2'. The outer round
    // then skips `late`, which joined after it began, and its 'last' already reads 2.
    expect(heard).toEqual(['first 1', 'first 2', 'last 2', 'late 2', 'last 2']);
  });

  test('a listener that replaces the only one waits for the next notification', () => {
    const ref = new Ref(0);
    const heard: string[] = [];
    // Swapping itself for another leaves the listener count at one, so a round that went only by
    // the count would call the newcomer too early.
    const stop = ref.addListener(() => {
      heard.push(`first ${ref.peek()}`);
      stop();
      ref.addListener(() => heard.push(`next ${ref.peek()}`));
    });
    ref.set(1);
    ref.set(2);
    expect([heard, ref.listenerCount]).toEqual([['first 1', 'next 2'], 1]);
  });

  test('a listener that throws keeps nobody from hearing, and is heard of', () => {
    const said = jest.spyOn(console, 'error').mockImplementation(() => {});
    const ref = new Ref(0);
    ref.addListener(() => {
      throw new Error('broken listener');
    });
    // The counter is added behind the broken listener, so a count of 1 shows that the round went
    // on past the error.
    expect(notifications(ref, () => ref.set(1))).toBe(1);
    expect(notifications(ref, () => ref.set(2))).toBe(1);
    expect(said).toHaveBeenCalledTimes(2);
  });

  test('a failing update leaves the value and is logged', () => {
    const ref = new Ref(3);
    const failed = ref.update(() => {
      throw new Error('no');
    });
    // `update` hands back the value still held, 3, instead of passing the error on.
    expect([failed, ref.peek()]).toEqual([3, 3]);
    expect(records.map(({ message }) => message)).toEqual([
      'Error running [_processUpdate] on a [Ref]',
    ]);
  });

  test('a hundred thousand listeners leave in no time', () => {
    const ref = new Ref(0);
    const heard: number[] = [];
    const stops = Array.from({ length: 100_000 }, (_, i) => ref.addListener(() => heard.push(i)));
    const start = performance.now();
    // Leaving from the newest to the oldest is the worst case for a search from the front: about
    // five billion steps in all, far beyond the one second allowed.
    for (const stop of stops.slice(1).reverse()) stop();
    expect(performance.now() - start).toBeLessThan(1000);
    ref.set(1);
    expect(heard).toEqual([0]);
  });

  test('a listener added twice is called twice, and removed one by one', () => {
    const ref = new Ref(0);
    let calls = 0;
    const listener = () => calls++;
    // Each turn notifies first and then removes one entry, so the counts are 2 and 1. The later
    // notification finds no entry left, and `calls` stays at the 1 of the last turn.
    const counts = [ref.addListener(listener), ref.addListener(listener)].map((stop) => {
      calls = 0;
      ref.notifyListeners();
      stop();
      return calls;
    });
    ref.notifyListeners();
    expect([counts, calls]).toEqual([[2, 1], 1]);
  });

  test('only the innermost reader hears of a read, also after an error', () => {
    const seen: string[] = [];
    const reader = (name: string) => ({ trackRead: () => void seen.push(name) });
    const ref = new Ref(0);
    runWithReadTracker(reader('outer'), () => {
      runWithReadTracker(reader('inner'), () => ref.value);
      expect(() =>
        runWithReadTracker(reader('failing'), () => {
          throw new Error('while reading');
        }),
      ).toThrow('while reading');
      // Recorded as 'outer' only if the failing reader was taken off again when it threw.
      ref.value;
    });
    // No reader is active here, so this read leaves no trace in `seen`.
    ref.value;
    expect(seen).toEqual(['inner', 'outer']);
  });

  test('nothing reads as zero or as nothing', () => {
    expect(intRef(null).peek()).toBe(0);
    expect(watchNestedObservable(new Ref<Ref<number> | null>(null))).toBeNull();
    expect(watchNestedObservable(new Ref<Ref<number> | null>(new Ref(4)))).toBe(4);
  });
});

describe('reactions', () => {
  test('watch each Ref once, until disposed', () => {
    const a = new Ref(0);
    const b = new Ref('');
    let calls = 0;
    // `a` is given twice but subscribed once, so one change of each `Ref` makes two calls, not
    // three.
    const reaction = watchRefs([a, a, b], () => calls++);
    a.set(1);
    b.set('x');
    expect(calls).toBe(2);
    reaction.dispose();
    reaction.dispose();
    a.set(2);
    expect([calls, a.listenerCount]).toEqual([2, 0]);
  });

  test('a change step that changes its own input is told off, and one that throws can run again', () => {
    const said = jest.spyOn(console, 'error').mockImplementation(() => {});
    const ref = new Ref(0);
    let calls = 0;
    const reaction = new TrackedReaction(
      () => [ref],
      () => {
        calls++;
        if (ref.peek() === 1) ref.set(2);
        if (ref.peek() === 3) throw new Error('broken step');
      },
    );
    // The step sets 2 while it is still busy. A `TrackedReaction` has no repeats, so this is
    // logged and not run again: `calls` stays at 1.
    ref.set(1);
    expect([calls, records[0]?.message]).toEqual([1, 'Tried building while already doing so.']);
    ref.set(3);
    // Reaches the step only because the busy flag was cleared when the step threw at 3; otherwise
    // `calls` would stop at 2.
    ref.set(4);
    expect([calls, said.mock.calls.length]).toEqual([3, 1]);
    reaction.dispose();
  });

  test('a derived value catches up with what changed while it was busy', () => {
    const count = new Ref(99);
    const computed = new Computed(() => {
      const read = count.value;
      if (read > 10) count.set(10);
      return read;
    });
    // The first run reads 99 and sets 10 while busy. That missed change brings a second run, which
    // reads 10 and comes to rest.
    expect(computed.peek()).toBe(10);
    // Changes the input from the notification of the result, which is still within the change
    // step: 5 is assigned, the listener sets 6, and the repeat brings the value to 6.
    computed.addListener(() => count.peek() === 5 && count.set(6));
    for (const [set, expected] of [
      [5, 6],
      [50, 10],
    ] as const) {
      count.set(set);
      expect(computed.peek()).toBe(expected);
    }
    expect(records[0]?.message).toBe('Tried building while already doing so.');
    const restless = new Ref(0);
    // Never comes to rest, as each run changes what it has just read. The first run and three
    // repeats leave `restless` at 4, where an unlimited loop would hang.
    new Computed(() => restless.set(restless.value + 1));
    expect(restless.peek()).toBeLessThan(10);
  });

  test('a derived value is silent about equal plain results and follows what it returns', () => {
    const count = new Ref(1);
    const inner = new Ref('a');
    const parity = new Computed(() => count.value % 2);
    const list = new Computed(() => [count.value % 2]);
    const chosen = new Computed(() => (count.value > 0 ? inner : new Ref('b')));
    // 1 and 3 both give the plain result 1, so nobody is told. The list below holds an equal [1]
    // but is an object, which counts as changed each time.
    expect(notifications(parity, () => count.set(3))).toBe(0);
    expect(notifications(list, () => count.set(5))).toBe(1);
    expect(notifications(parity, () => count.set(6))).toBe(1);
    // The computation itself doesn't read `inner.value`; the returned `Ref` is read on its behalf,
    // and that is what subscribes to it.
    expect(notifications(chosen, () => inner.set('c'))).toBe(1);
    expect(() => parity.set(1)).toThrow('Avoid making modifications to [Computed] values');
    parity.dispose();
    count.set(7);
    // 7 would give 1, so the 0 left from 6 shows that a disposed value no longer follows `count`.
    expect(parity.peek()).toBe(0);
  });
});

describe('EventEmitter', () => {
  test('delivers to everyone before an error is thrown, and lets people in and out between deliveries', async () => {
    const emitter = new EventEmitter<number>();
    const heard: string[] = [];
    const first = emitter.subscribe((value) => {
      heard.push(`first ${value}`);
      // Takes effect only after the delivery, so `second` still hears 1. The same goes for the
      // late subscriber, which first hears 2.
      second.cancel();
      emitter.subscribe((later) => heard.push(`late ${later}`));
      throw new Error('broken callback');
    });
    const second = emitter.subscribe((value) => heard.push(`second ${value}`));
    expect(() => emitter.emit(1)).toThrow('broken callback');
    // Joining and leaving during `emit` wait for a timer, so the test must let timers run before
    // it emits again.
    await new Promise((resolve) => setTimeout(resolve, 5));
    // Without the pause the first callback would throw again and add yet another subscriber.
    first.pause();
    emitter.emit(2);
    expect(heard).toEqual(['first 1', 'second 1', 'late 2']);
  });

  test('watchRef runs in the same turn', () => {
    const ref = new Ref(0);
    let seen = -1;
    watchRef(ref, () => {
      seen = ref.peek();
    });
    ref.set(9);
    // Checked straight after `set`, with nothing awaited, so a delayed callback would still show
    // -1.
    expect(seen).toBe(9);
  });
});
