import { addEventListener, getInitialURL, getLinkingURL } from 'expo-linking';
import { Platform } from 'react-native';

/** Addresses that the system hands to the app, the one that started it included. */
export function onAppLink(listener: (url: string) => void): () => void {
  // An iPhone that ran the app before somebody opened it with a link has told of it already.
  const told = Platform.OS === 'ios' ? getLinkingURL() : null;
  getInitialURL().then(
    (first) => {
      const url = first ?? told;
      if (url) listener(url);
    },
    () => {},
  );
  const subscription = addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}
