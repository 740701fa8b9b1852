import type { UploadFile } from './transport';

/**
 * A file that the browser holds, by its address.
 * @public
 */
export async function uploadFileFromPath(path: string): Promise<UploadFile> {
  const blob = await (await fetch(path)).blob();
  return { name: path.slice(path.lastIndexOf('/') + 1), blob };
}
