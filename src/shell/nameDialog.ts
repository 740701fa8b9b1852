/** Their words are names of their own. */
const roles = ['button', 'link', 'tab', 'radio', 'checkbox', 'switch', 'slider'];
const controls = `:is(a, button, input, textarea, iframe, ${roles.map((role) => `[role=${role}]`)})`;
const unsaid = `:is(${controls}, [aria-hidden=true])`;
const words = `:is([dir], [aria-label]:not([role=progressbar])):not(${unsaid}, ${unsaid} *)`;

let parts = 0;

/**
 * What a screen reader says when a dialog or sheet opens: its title, or the first words of what has
 * none, and the question below that. All as it reads at that moment.
 */
export function nameDialog(dialog: HTMLElement): void {
  if (dialog.ariaLabel && !dialog.hasAttribute('aria-labelledby')) return;
  const title = dialog.querySelector('[role=heading]') ?? dialog.querySelector(words);
  dialog.ariaLabel = title?.ariaLabel || title?.textContent || 'Options';
  if (!title) return;
  const refer = (attribute: string, part: Element) => {
    part.id ||= `said-${++parts}`;
    dialog.setAttribute(attribute, part.id);
  };
  refer('aria-labelledby', title);
  const below = title.nextElementSibling;
  if (below && !below.matches(controls) && !below.querySelector(controls)) {
    refer('aria-describedby', below);
  }
}
