import { Linking } from 'react-native';

/**
 * Leaves the app for another one: a browser, the mail program. Fails where nothing can open the
 * address; asked beforehand, phones deny knowing any program that the app doesn't list.
 */
export async function openAddress(address: string): Promise<void> {
  await Linking.openURL(address);
}
