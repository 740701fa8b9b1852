import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { ToastEntry } from './ToastEntry';
import type { ToastStack } from './ToastStack';

interface ToastLayerProps {
  stack: ToastStack;
  /** Where the toasts come from. */
  children?: ReactNode;
}

/** One in the air has nothing to do with those that join or leave it. */
const Entry = memo(ToastEntry);

/** Draws what a stack throws, from the middle of its anchor. */
export function ToastLayer({ stack, children }: ToastLayerProps) {
  const toasts = useRefValue(stack.toasts);
  return (
    <View style={styles.box}>
      {children}
      <View style={styles.layer}>
        {toasts.map((toast) => (
          <Entry key={toast.id} toast={toast} />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexShrink: 1 },
  layer: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
