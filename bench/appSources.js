// Lets Node run the app's own sources as they stand: its paths, its browser twins, and no device.
import { existsSync } from 'node:fs';
import { registerHooks } from 'node:module';

const sources = new URL('../src/', import.meta.url).href;
const devicePackages = ['react-native', 'expo-constants'];
const device = `data:text/javascript,
  export const AppState = { addEventListener: () => ({ remove() {} }) };
  export const Platform = { OS: 'web', select: (values) => values.web ?? values.default };
  export default {};`;

/**
 * Turns an import into a file address: `@/core/services` and, within `src`, `./services` become
 * one without an ending. Null means a package, or a relative import from elsewhere, which Node
 * resolves by its own rules.
 */
function addressOf(specifier, importer) {
  if (specifier.startsWith('@/')) return sources + specifier.slice(2);
  if (specifier.startsWith('.') && importer?.startsWith(sources)) {
    return new URL(specifier, importer).href;
  }
  return null;
}

registerHooks({
  resolve(specifier, context, next) {
    if (devicePackages.includes(specifier)) return next(device, context);
    const address = addressOf(specifier, context.parentURL);
    // The order decides: a `.web.ts` twin wins over the plain file, and a folder's index comes
    // last.
    const ending = ['.web.ts', '.ts', '/index.ts'].find(
      (end) => address && existsSync(new URL(address + end)),
    );
    return next(ending ? address + ending : specifier, context);
  },
});
