import type { UploadFile } from './transport';

/** A small file as an address that holds all of it, for pages that can't read the device. */
export const dataAddressOf = ({ blob = new Blob() }: UploadFile): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });
