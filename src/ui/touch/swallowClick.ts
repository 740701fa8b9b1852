/** Phones press only what a finger has come down on. */
export function swallowClick(): void {}
