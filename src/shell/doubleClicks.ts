/**
 * The second click of a double one selects the word under it. Where the first one has brought up
 * something else, such as a page, nobody means that word. An input is left alone: it wouldn't get the
 * cursor either.
 */
export function selectOnlyWhatIsClickedTwice(): void {
  let last: EventTarget | null = null;
  const follow = (event: MouseEvent) => {
    const { target, detail } = event;
    const isInput = target instanceof Element && target.matches('input, textarea');
    if (detail > 1 && last && target !== last && !isInput) event.preventDefault();
    last = target;
  };
  document.addEventListener('mousedown', follow, { capture: true });
}
