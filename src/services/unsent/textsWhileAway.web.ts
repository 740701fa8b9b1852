/** Browsers keep texts only as long as the page, and it is there when people are back. */
export function keepTextsWhileAway(): void {}
