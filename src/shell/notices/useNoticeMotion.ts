import { useEffect, useRef, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { sleep } from '@/core/async';
import type { AppNotice } from '@/services/actions/notices';
import { PayloadActionService } from '@/services/actions/PayloadActionService';

const ENTER_MS = 500;
const LEAVE_MS = 1000;
const PEEK_MS = 250;
const HOLD_MS = 6500;
/** Many people tap everything twice. A second tap this soon isn't meant to send the card away. */
const DOUBLE_TAP_MS = 500;
const SETTLE = Easing.bezier(0.19, 1, 0.2, 1);

/** Its size moves the notices below it, so the layout has to take part. */
const run = (value: Animated.Value, toValue: number, duration: number, easing = Easing.linear) =>
  new Promise<boolean>((resolve) =>
    Animated.timing(value, { toValue, duration, easing, useNativeDriver: false }).start(
      ({ finished }) => resolve(finished),
    ),
  );

/**
 * In from the edge, held there for a while, and out again. A tap pulls the card fully in, where it
 * stays until it is tapped away.
 */
export function useNoticeMotion(notice: AppNotice, onShown: () => void) {
  const [enter] = useState(() => new Animated.Value(0));
  const [peek] = useState(() => new Animated.Value(0));
  const [hold] = useState(() => new Animated.Value(0));
  const moving = useRef(true);
  const pulledInAt = useRef<number | null>(null);
  const shown = useRef(onShown);

  useEffect(() => {
    let mounted = true;
    const dismiss = () => void PayloadActionService.instance.removeNotice(notice.id);
    notice.leave = async (delayMs) => {
      await sleep(delayMs);
      moving.current = true;
      await run(enter, 0, LEAVE_MS, SETTLE);
    };
    void (async () => {
      await run(enter, 1, ENTER_MS, SETTLE);
      moving.current = false;
      if (!mounted) return;
      shown.current();
      if (await run(hold, 1, HOLD_MS)) dismiss();
    })();
    return () => {
      mounted = false;
      notice.leave = null;
      for (const value of [enter, peek, hold]) value.stopAnimation();
    };
  }, [notice, enter, peek, hold]);

  const onTap = () => {
    if (moving.current) return;
    if (pulledInAt.current === null) {
      pulledInAt.current = performance.now();
      hold.stopAnimation();
      void run(peek, 1, PEEK_MS, Easing.bezier(0.77, 0, 0.175, 1));
    } else if (performance.now() - pulledInAt.current > DOUBLE_TAP_MS) {
      void PayloadActionService.instance.removeNotice(notice.id);
    }
  };
  return { enter, peek, hold, onTap };
}
