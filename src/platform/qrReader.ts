/** Phones read QR codes by themselves. */
export function prepareQrReader(): void {}
