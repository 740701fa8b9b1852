import { Asset } from 'expo-asset';
import { File } from 'expo-file-system';

/** The text of a file that comes with the app. */
export async function readAssetText(source: unknown): Promise<string> {
  const asset = await Asset.fromModule(source as number).downloadAsync();
  return new File(asset.localUri ?? asset.uri).text();
}
