/** Another tab; what has a program of its own, as mail has, opens that. */
export async function openAddress(address: string): Promise<void> {
  if (/^https?:/i.test(address)) window.open(address, '_blank', 'noopener');
  else window.location.assign(address);
}
