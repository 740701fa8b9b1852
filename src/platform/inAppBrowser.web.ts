/** The app is in a browser already: another tab keeps it open. */
export async function showInAppBrowser(address: string): Promise<void> {
  window.open(address, '_blank', 'noopener');
}

export async function closeInAppBrowser(): Promise<void> {}
