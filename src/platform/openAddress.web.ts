/** Opens an address in a new tab; mailto and the like open their program instead. */
export async function openAddress(address: string): Promise<void> {
  if (/^https?:/i.test(address)) window.open(address, '_blank', 'noopener');
  else window.location.assign(address);
}
