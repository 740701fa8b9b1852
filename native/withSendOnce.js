const { readFileSync, writeFileSync } = require('node:fs');
const { dirname, join } = require('node:path');
const { AndroidConfig, withDangerousMod, withMainApplication } = require('expo/config-plugins');

const FIRST_LINE = '    super.onCreate()';
const INSTALL = '    SendOnce.install()';

const withFile = (config) =>
  withDangerousMod(config, [
    'android',
    async (modified) => {
      const { path } = await AndroidConfig.Paths.getMainApplicationAsync(
        modified.modRequest.projectRoot,
      );
      const code = readFileSync(join(__dirname, 'SendOnce.kt'), 'utf8');
      writeFileSync(
        join(dirname(path), 'SendOnce.kt'),
        code.replace(/^package .+/, `package ${modified.android.package}`),
      );
      return modified;
    },
  ]);

/** Keeps Android from sending by itself again what may have been done. */
module.exports = (config) =>
  withMainApplication(withFile(config), (modified) => {
    const { contents } = modified.modResults;
    if (contents.includes(INSTALL)) return modified;
    if (!contents.includes(FIRST_LINE)) {
      throw new Error('MainApplication has changed: there is no place for SendOnce.install().');
    }
    modified.modResults.contents = contents.replace(FIRST_LINE, `${FIRST_LINE}\n${INSTALL}`);
    return modified;
  });
