/** So far into its file an AVIF picture has told what it consists of. */
const HEADER_SIZE = 16_384;

/** Whether it is an AVIF picture that can be seen through: JPEG would lose that. */
export async function isTransparentAvif(
  name: string,
  readStart: (count: number) => Promise<Uint8Array>,
): Promise<boolean> {
  if (!/\.avif$/i.test(name)) return false;
  const header = Array.from(await readStart(HEADER_SIZE), (byte) => String.fromCharCode(byte));
  return header.join('').includes('auxiliary:alpha');
}
