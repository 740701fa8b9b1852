/** Phones have all code with them. */
export function whenCodeIsMissed(_tell: () => void): void {}
