export function onUncaughtError(listener: (error: unknown) => void): void {
  window.addEventListener('error', ({ error }) => listener(error));
  window.addEventListener('unhandledrejection', ({ reason }) => listener(reason));
}
