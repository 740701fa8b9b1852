/** In a browser, `require` gives the file's address, bare or in an object. */
export async function readAssetText(source: unknown): Promise<string> {
  const address = typeof source === 'string' ? source : (source as { uri: string }).uri;
  const answer = await fetch(address);
  if (!answer.ok) throw new Error(`The file did not come: ${answer.status}`);
  return answer.text();
}
