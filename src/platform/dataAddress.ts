import { File } from 'expo-file-system';
import type { UploadFile } from './transport';

/** A small file as an address that holds all of it, for pages that can't read the device. */
export async function dataAddressOf({ uri = '', type }: UploadFile): Promise<string> {
  return `data:${type};base64,${await new File(uri).base64()}`;
}
