/** What is thrown where no answer came, and where one came that was no code, as a hotel's sign-in. */
const missed = /^(Loading module|Chunk) \S+ (failed|did not finish)/;

/** Tells when something was tapped whose code could not be fetched, and nobody else said so. */
export function whenCodeIsMissed(tell: () => void): void {
  window.addEventListener('unhandledrejection', (event) => {
    if (!(event.reason instanceof Error) || !missed.test(event.reason.message)) return;
    event.preventDefault();
    tell();
  });
}
