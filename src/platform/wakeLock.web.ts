let wanted = false;
let lock: WakeLockSentinel | null = null;

/** Browsers drop the lock whenever the page is hidden, so it is asked for again on return. */
async function apply(): Promise<void> {
  if (!('wakeLock' in navigator)) return;
  if (wanted && !lock && document.visibilityState === 'visible') {
    const taken = await navigator.wakeLock.request('screen');
    taken.addEventListener('release', () => {
      if (lock === taken) lock = null;
    });
    lock = taken;
  }
  if (!wanted && lock) await lock.release();
}

let listening = false;

export async function keepScreenOn(on: boolean): Promise<void> {
  if (!on && !listening) return;
  if (!listening) document.addEventListener('visibilitychange', () => void apply().catch(() => {}));
  listening = true;
  wanted = on;
  await apply();
}
