import { Share } from 'react-native';

/** Hands a link to another app, which the system lets people choose. */
export async function shareLink(url: string): Promise<void> {
  await Share.share({ message: url });
}
