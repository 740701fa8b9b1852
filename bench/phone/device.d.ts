/** Plays the device for the world that it runs in. */
export function playDevice(host: object): void;
