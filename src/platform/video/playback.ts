interface PixelDimensions {
  width: number;
  height: number;
}

/** The state of a player. Times are in milliseconds. */
export interface Playback {
  /** The length is known and the video can start. */
  isLoaded: boolean;
  isPlaying: boolean;
  /** It would play, but has to wait for data. */
  isBuffering: boolean;
  /** It has played to its end and stands there. */
  hasEnded: boolean;
  duration: number;
  position: number;
  bufferedEnd: number;
  volume: number;
  /** It plays without its sound, which nobody asked for yet. */
  isSilenced: boolean;
  /** In the video's own pixels, once they are known. */
  size: PixelDimensions | null;
}

export const nothingLoaded: Playback = {
  isLoaded: false,
  isPlaying: false,
  isBuffering: false,
  hasEnded: false,
  duration: 0,
  position: 0,
  bufferedEnd: 0,
  volume: 0,
  isSilenced: false,
  size: null,
};

export interface PlayerEvents {
  onChange: () => void;
  /** The video can't be played, or no further; `load` tries again. */
  onFailure: (error: unknown) => void;
  /** Whether the user is with it: only then something other than the app may start it. */
  isWatched: () => boolean;
}

/** The device's player for one address. It mixes with other sound and never plays in background. */
export interface NetworkVideo {
  readonly playback: Playback;
  /** Resolves when the video can start. Nothing is fetched before. */
  load(): Promise<void>;
  /** Starts over at the end. False: the device refused, and the video is paused. */
  play(): Promise<boolean>;
  /** `isLeft`: the user has moved on, so that little more of it is fetched. */
  pause(options?: { isLeft?: boolean }): void;
  /** `isDragged`: a finger looks for the place, and many more follow. */
  seek(position: number, isDragged?: boolean): Promise<void>;
  setVolume(volume: number): void;
  /** Frees the device's player; nothing works after it. */
  release(): void;
}
