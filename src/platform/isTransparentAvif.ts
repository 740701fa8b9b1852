/** So far into its file an AVIF picture has told what it consists of. */
const HEADER_SIZE = 16_384;

/**
 * Whether it is an AVIF picture that can be seen through: JPEG would lose that. Its name doesn't tell:
 * Android's own picker calls its copy a JPEG.
 */
export async function isTransparentAvif(
  readStart: (count: number) => Promise<Uint8Array>,
): Promise<boolean> {
  const header = Array.from(await readStart(HEADER_SIZE), (byte) => String.fromCharCode(byte));
  return header.join('').includes('auxiliary:alpha');
}
