export interface Launch {
  /** Degrees; -90 is straight up. */
  angle: number;
  /** Radians that it turns on its way. */
  spin: number;
  speed: number;
  gravity: number;
  /** Fades in and out; otherwise it fades all the way. */
  fades: boolean;
}

export interface ToastFrame {
  x: number;
  y: number;
  scale: number;
  rotation: number;
  opacity: number;
}

/** Where a thrown toast is at a moment between its launch (0) and its end (1). */
export function flightAt(moment: number, launch: Launch): ToastFrame {
  const { speed, gravity } = launch;
  const angle = (launch.angle * Math.PI) / 180;
  const time = moment * speed;
  return {
    x: speed * Math.cos(angle) * time,
    y: speed * Math.sin(angle) * time + (gravity * time ** 2) / 2,
    scale: 1 - moment / 2,
    rotation: launch.spin * moment,
    opacity: launch.fades ? fadedInAndOut(moment) : 1 - moment,
  };
}

function fadedInAndOut(moment: number): number {
  return Math.max(0, Math.min(1, moment / 0.2, (1 - moment) / 0.3));
}

/** Enough places on the way for the arc to look round. */
export const moments = Array.from({ length: 25 }, (_, step) => step / 24);
