import { Share } from 'react-native';

/** Hands a link to another app, which the system lets people choose; tells what became of it. */
export async function shareLink(url: string): Promise<'offered' | 'copied'> {
  await Share.share({ message: url });
  return 'offered';
}
