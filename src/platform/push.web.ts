/** The site sends browsers no messages. */
export function answerPushInBackground(): void {}
