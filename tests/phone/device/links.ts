import { emit, expoModules, later, reactModules, silent } from './modules';

/** `first` is the link that the system starts the app with. */
export function connectLinks(first: string | null): void {
  const links = { ...silent, getInitialURL: async () => first, openSettings: later };
  for (const name of ['LinkingManager', 'IntentAndroid'])
    Object.defineProperty(reactModules, name, { configurable: true, value: links });
}

export const followLink = (url: string): void => emit('url', { url });

/** The browser inside the app; on an iPhone it stays in front of whatever the app opens. */
export const browser = { isOpen: false };

export function connectBrowser(system: 'android' | 'ios'): void {
  browser.isOpen = false;
  const iPhone = {
    async dismissBrowser() {
      await later();
      if (!browser.isOpen) throw new Error('There is no web browser to dismiss');
      browser.isOpen = false;
      return { type: 'dismiss' };
    },
  };
  expoModules.ExpoWebBrowser = {
    async openBrowserAsync() {
      browser.isOpen = true;
      return { type: 'opened' };
    },
    ...(system === 'ios' && iPhone),
  };
}
