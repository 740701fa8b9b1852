/**
 * The second click of a double one selects the word under it. Where the first one has brought up
 * something else, such as a page, nobody means that word.
 */
export function selectOnlyWhatIsClickedTwice(): void {
  let last: EventTarget | null = null;
  const follow = (event: MouseEvent) => {
    if (event.detail > 1 && last && event.target !== last) event.preventDefault();
    last = event.target;
  };
  document.addEventListener('mousedown', follow, { capture: true });
}
