export async function showSystemOverlays(): Promise<void> {}

export const hideSystemOverlays = () => () => {};

export function makeStatusBarTransparent(): void {}
