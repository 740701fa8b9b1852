/** How fingers hold what they move. */
export interface Grip {
  /** None hold it while the wheel of a mouse enlarges it. */
  fingers: number;
  /** The middle between them. */
  x: number;
  y: number;
  /** How far they are apart, in parts of when the last one came. */
  scale: number;
}

/** Hears of fingers that move what they hold. */
export interface GripListener {
  onGrab?: () => void;
  /** The same fingers have moved. */
  onMove: (now: Grip, before: Grip) => void;
  /** The last finger has left. */
  onRelease: () => void;
}
