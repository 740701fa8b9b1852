/*
 * Puts played native modules in the place of Firebase's, so that its JavaScript runs unchanged on
 * top of them. The methods' names are read from the installed packages, and nearly all give the
 * same late answer; only remote defaults and messaging have behavior of their own. Each call of
 * `connectFirebase` starts with empty values, while `connection` is shared by all.
 */
import { readFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { later, reactModules, silent } from './modules';

const PACKAGES = {
  App: 'app',
  Utils: 'app',
  Analytics: 'analytics',
  Crashlytics: 'crashlytics',
  Config: 'remote-config',
  Messaging: 'messaging',
};

const APP = { appConfig: { name: '[DEFAULT]' }, options: { appId: 'app', projectId: 'project' } };

/**
 * Read at every call, so a test can cut the connection while the app runs.
 */
export const connection = { isLost: false };

/** Firebase's messages to this device; `launching` was tapped, and started the app. */
const messagesWith = (launching: object | null) => ({
  /** Android phones without Google's services fail at once, others try on behind a filter. */
  async getToken() {
    if (!connection.isLost) return 'token-of-this-phone';
    // This promise never settles, so the app has to manage without an end to its waiting.
    if (process.env.EXPO_OS === 'ios') return new Promise(() => {});
    throw new Error('java.io.IOException: SERVICE_NOT_AVAILABLE');
  },
  getInitialNotification: async () => launching,
  async deleteToken() {
    if (connection.isLost) throw new Error('There is no connection.');
  },
});

/** Its modules are in every build, its app only in one that was given the project's files. */
export function connectFirebase(hasApp: boolean, launching: object | null): void {
  const values: Record<string, object> = {};
  const constants = { NATIVE_FIREBASE_APPS: hasApp ? [APP] : [], FIREBASE_RAW_JSON: '{}' };

  async function answer(result: unknown) {
    await later();
    // The values are copied, so defaults that are set later don't change an answer already given.
    return { result, constants: { values: { ...values } } };
  }

  function setDefaults(_app: string, defaults: Record<string, unknown>) {
    for (const [key, value] of Object.entries(defaults)) values[key] = { value, source: 'default' };
    return answer(null);
  }

  for (const [name, folder] of Object.entries(PACKAGES)) {
    const module = `NativeRNFBTurbo${name}`;
    const root = dirname(require.resolve(`@react-native-firebase/${folder}/package.json`));
    const interfaceText = readFileSync(`${root}/specs/${module}.ts`, 'utf8');
    // Finds each line that is indented by exactly two spaces and goes on with a name and a
    // bracket: `  setDefaults(` gives `setDefaults`.
    const methods = [...interfaceText.matchAll(/^ {2}(\w+)\(/gm)].map(([, method]) => method);
    // Later entries win, so the special methods have to follow the general ones that they replace.
    reactModules[module] = {
      ...Object.fromEntries(methods.map((method) => [method, () => answer(true)])),
      ...(name === 'Config' && { setDefaults }),
      ...(name === 'Messaging' && messagesWith(launching)),
      ...silent,
      getConstants() {
        // Without an app, messaging fails as soon as its constants are read, while the other
        // modules still tell that there are no apps.
        if (name === 'Messaging' && !hasApp) throw new Error('There is no Firebase app to ask.');
        return constants;
      },
    };
  }
}
