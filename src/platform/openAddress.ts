import { Linking } from 'react-native';

/** Leaves the app for another one: a browser, the mail program. */
export async function openAddress(address: string): Promise<void> {
  if (!/^https?:/i.test(address) && !(await Linking.canOpenURL(address))) {
    throw new Error('Unsupported Uri');
  }
  await Linking.openURL(address);
}
