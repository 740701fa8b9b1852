/**
 * Push mocks that only record calls; no message ever arrives.
 */
export const followPush = jest.fn(async () => {});
export const answerPushInBackground = jest.fn();
export const deletePushToken = jest.fn(async () => {});
