export async function copyText(text: string): Promise<void> {
  // Browsers have no clipboard on pages that came over http.
  if (navigator.clipboard) return navigator.clipboard.writeText(text);
  const field = Object.assign(document.createElement('textarea'), { value: text, readOnly: true });
  // iPhones would enlarge the page for a smaller text.
  Object.assign(field.style, { position: 'fixed', top: '0', opacity: '0', fontSize: '16px' });
  const focused = document.activeElement as HTMLElement | null;
  document.body.append(field);
  field.focus();
  field.setSelectionRange(0, text.length);
  const isCopied = document.execCommand('copy');
  field.remove();
  focused?.focus({ preventScroll: true });
  if (!isCopied) throw new Error('The browser copied nothing.');
}
