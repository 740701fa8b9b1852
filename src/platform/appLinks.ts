import { addEventListener, getInitialURL } from 'expo-linking';

/** Addresses that the system hands to the app, the one that started it included. */
export function onAppLink(listener: (url: string) => void): () => void {
  getInitialURL().then(
    (url) => url && listener(url),
    () => {},
  );
  const subscription = addEventListener('url', ({ url }) => listener(url));
  return () => subscription.remove();
}
