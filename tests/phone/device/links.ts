import { emit, later, reactModules, silent } from './modules';

/** `first` is the link that the system starts the app with. */
export function connectLinks(first: string | null): void {
  const links = { ...silent, getInitialURL: async () => first, openSettings: later };
  for (const name of ['LinkingManager', 'IntentAndroid'])
    Object.defineProperty(reactModules, name, { configurable: true, value: links });
}

export const followLink = (url: string): void => emit('url', { url });
