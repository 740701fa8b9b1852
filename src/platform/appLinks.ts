import { addEventListener, getInitialURL } from 'expo-linking';

/** Addresses that the system hands to the app, the one that started it included. */
export function onAppLink(hear: (url: string) => void): () => void {
  getInitialURL().then(
    (url) => url && hear(url),
    () => {},
  );
  const subscription = addEventListener('url', ({ url }) => hear(url));
  return () => subscription.remove();
}
