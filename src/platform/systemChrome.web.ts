export async function showSystemOverlays(): Promise<void> {}

export function makeStatusBarTransparent(): void {}
