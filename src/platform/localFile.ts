import type { UploadFile } from './transport';

/** A file of the device, by its path or its address. It is read while it is being sent. */
export async function uploadFileFromPath(path: string): Promise<UploadFile> {
  const uri = path.startsWith('/') ? `file://${path}` : path;
  return { name: path.slice(path.lastIndexOf('/') + 1), uri };
}
