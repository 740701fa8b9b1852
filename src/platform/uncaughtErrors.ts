interface ErrorUtils {
  getGlobalHandler(): (error: unknown, isFatal?: boolean) => void;
  setGlobalHandler(handler: (error: unknown, isFatal?: boolean) => void): void;
}

/** Tells of errors that nothing caught, before the system does with them what it does. */
export function onUncaughtError(hear: (error: unknown) => void): void {
  const { ErrorUtils } = globalThis as unknown as { ErrorUtils?: ErrorUtils };
  const systems = ErrorUtils?.getGlobalHandler();
  ErrorUtils?.setGlobalHandler((error, isFatal) => {
    hear(error);
    systems?.(error, isFatal);
  });
}
