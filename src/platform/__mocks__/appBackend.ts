export const startAppBackend = jest.fn(async () => {});
export const enableAnalytics = jest.fn(async () => {});
