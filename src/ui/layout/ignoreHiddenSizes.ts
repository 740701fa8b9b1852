/** Phones lay out covered pages as ever. */
export function ignoreHiddenSizes(): void {}
