import type { ReactNode } from 'react';
import { Ref } from '@/core/ref';
import type { Launch } from './flight';

interface ToastOptions {
  duration?: number;
  /** Turns the throw away from straight up, in degrees. */
  baseAngle?: number;
  /** How far throws may differ from each other, in degrees. */
  spread?: number;
  gravity?: number;
  speed?: number;
  /** Only tilts a little, so that its words can be read. Other things tumble. */
  staysUpright?: boolean;
  boxSize?: number;
  /** Fades in and out, and lies below the others. */
  fades?: boolean;
  onRemoved?: () => void;
}

export interface Toast {
  id: number;
  content: ReactNode;
  duration: number;
  boxSize: number;
  launch: Launch;
}

let lastId = 0;

/** Throws small things into the air: a heart when a post is liked. `ToastLayer` draws them. */
export class ToastStack {
  readonly toasts = new Ref<readonly Toast[]>([]);

  show(content: ReactNode, options: ToastOptions = {}): void {
    const { baseAngle = 0, spread = 45, duration = 1000, fades = false } = options;
    const toast: Toast = {
      id: ++lastId,
      content,
      duration,
      boxSize: options.boxSize ?? 32,
      launch: {
        angle: baseAngle - 90 + spread / 2 - Math.random() * spread,
        spin: (5 - Math.random() * 10) * (options.staysUpright ? Math.PI / 180 : 1),
        speed: options.speed ?? 20,
        gravity: options.gravity ?? 2,
        fades,
      },
    };
    const others = this.toasts.peek();
    this.toasts.set(fades ? [toast, ...others] : [...others, toast]);
    setTimeout(() => this.remove(toast, options.onRemoved), duration);
  }

  /** Takes away everything that is in the air; nobody is told of it. */
  clear(): void {
    this.toasts.set([]);
  }

  private remove(toast: Toast, onRemoved: (() => void) | undefined): void {
    const shown = this.toasts.peek();
    if (!shown.includes(toast)) return;
    this.toasts.set(shown.filter((other) => other !== toast));
    onRemoved?.();
  }
}
