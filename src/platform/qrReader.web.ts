import { prepareZXingModule } from 'barcode-detector/ponyfill';
import reader from 'zxing-wasm/reader/zxing_reader.wasm';

/** Not every browser reads codes. The reader that stands in would fetch its core from elsewhere. */
export function prepareQrReader(): void {
  const address = typeof reader === 'string' ? reader : (reader as { uri: string }).uri;
  prepareZXingModule({
    overrides: {
      locateFile: (file: string, folder: string) =>
        file.endsWith('.wasm') ? address : folder + file,
    },
  });
}
