/*
 * Passes on how fast a browser's device turns, with the degrees of its motion events turned into
 * radians.
 */
import type { RotationRate } from './gyroscope';

export type { RotationRate };

const RADIANS = Math.PI / 180;

export function onRotation(listener: (rate: RotationRate) => void): () => void {
  const listen = ({ rotationRate }: DeviceMotionEvent) => {
    const { beta, gamma } = rotationRate ?? {};
    // Without this, a null rate would multiply to 0 and pass for a device at rest.
    if (typeof beta !== 'number' || typeof gamma !== 'number') return;
    listener({ x: beta * RADIANS, y: gamma * RADIANS });
  };
  window.addEventListener('devicemotion', listen);
  return () => window.removeEventListener('devicemotion', listen);
}
