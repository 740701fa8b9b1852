/**
 * Records crash reporting calls for tests; only `enable` returns a promise.
 */
export const crashReporter = {
  enable: jest.fn(async () => {}),
  log: jest.fn(),
  recordError: jest.fn(),
  setUserId: jest.fn(),
};
