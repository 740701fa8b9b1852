import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ToastLayer } from '@/ui/toast/ToastLayer';
import { ToastStack } from '@/ui/toast/ToastStack';
import { throwHeart } from './heart';

interface Burst {
  id: number;
  stack: ToastStack;
  x: number;
  y: number;
}

/** Hearts that fly up from wherever the post was tapped. */
export function useHeartBursts() {
  const [bursts, setBursts] = useState<readonly Burst[]>([]);
  const lastId = useRef(0);
  const burst = (x: number, y: number) => {
    const added = { id: ++lastId.current, stack: new ToastStack(), x, y };
    setBursts((shown) => [...shown, added]);
    throwHeart(added.stack, () => setBursts((shown) => shown.filter((it) => it !== added)));
  };
  const hearts = bursts.map(({ id, stack, x, y }) => (
    <View key={id} style={[styles.place, { left: x, top: y }]}>
      <ToastLayer stack={stack} />
    </View>
  ));
  return { burst, hearts };
}

const styles = StyleSheet.create({ place: { position: 'absolute', pointerEvents: 'none' } });
