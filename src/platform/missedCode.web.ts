/** Tells when something was tapped whose code could not be fetched, and nobody else said so. */
export function whenCodeIsMissed(tell: () => void): void {
  window.addEventListener('unhandledrejection', (event) => {
    if (!(event.reason instanceof Error) || event.reason.name !== 'AsyncRequireError') return;
    event.preventDefault();
    tell();
  });
}
