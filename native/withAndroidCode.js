/**
 * Copies the Kotlin files of this folder beside MainApplication, and writes the calls in STARTS
 * into MainApplication itself. Both steps can be repeated: files are overwritten, and calls
 * already there are left out.
 */
const { readdirSync, readFileSync, writeFileSync } = require('node:fs');
const { dirname, join } = require('node:path');
const { AndroidConfig, withDangerousMod, withMainApplication } = require('expo/config-plugins');

const FIRST_LINE = '    super.onCreate()';
/** What runs when the app starts, before React Native does. */
const STARTS = ['    SiteConnections.install()', '    Headphones.follow(this)'];

const withFiles = (config) =>
  withDangerousMod(config, [
    'android',
    async (modified) => {
      const { path } = await AndroidConfig.Paths.getMainApplicationAsync(
        modified.modRequest.projectRoot,
      );
      for (const name of readdirSync(__dirname).filter((file) => file.endsWith('.kt'))) {
        const code = readFileSync(join(__dirname, name), 'utf8');
        // The pattern has no m flag, so the package is rewritten only where it is the very first
        // line of a file.
        writeFileSync(
          join(dirname(path), name),
          code.replace(/^package .+/, `package ${modified.android.package}`),
        );
      }
      return modified;
    },
  ]);

/** Adds the Kotlin files next to this one to the Android app. */
module.exports = (config) =>
  withMainApplication(withFiles(config), (modified) => {
    const { contents } = modified.modResults;
    // Each call is looked for by itself, so when one is there already, only the other is added.
    const missing = STARTS.filter((start) => !contents.includes(start));
    if (missing.length === 0) return modified;
    // A replace that finds nothing returns the text unchanged, and the calls would be missing
    // without a word.
    if (!contents.includes(FIRST_LINE)) {
      throw new Error('MainApplication has changed: there is no place for what starts with it.');
    }
    modified.modResults.contents = contents.replace(
      FIRST_LINE,
      [FIRST_LINE, ...missing].join('\n'),
    );
    return modified;
  });
