import { Asset } from 'expo-asset';
import { File } from 'expo-file-system';

/** The text of a file that comes with the app. */
export async function readAssetText(source: unknown): Promise<string> {
  const asset = Asset.fromModule(source as number);
  // Published on Android, a picture is a named resource, which counts as there but is no file yet.
  if (asset.localUri && !asset.localUri.includes(':')) asset.downloaded = false;
  await asset.downloadAsync();
  return new File(asset.localUri ?? asset.uri).text();
}
