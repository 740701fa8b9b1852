interface ErrorUtils {
  getGlobalHandler(): (error: unknown, isFatal?: boolean) => void;
  setGlobalHandler(handler: (error: unknown, isFatal?: boolean) => void): void;
}

/** Calls the listener with uncaught errors, then lets the system handle them as usual. */
export function onUncaughtError(listener: (error: unknown) => void): void {
  const { ErrorUtils } = globalThis as unknown as { ErrorUtils?: ErrorUtils };
  const systems = ErrorUtils?.getGlobalHandler();
  ErrorUtils?.setGlobalHandler((error, isFatal) => {
    listener(error);
    systems?.(error, isFatal);
  });
}
