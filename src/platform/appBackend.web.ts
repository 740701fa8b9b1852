export async function startAppBackend(): Promise<void> {}

export async function enableAnalytics(): Promise<void> {}
