const { withAppDelegate } = require('expo/config-plugins');

const firstImport = 'internal import Expo\n';
const lastLine =
  '    return super.application(application, didFinishLaunchingWithOptions: launchOptions)';

/** Starts Firebase on iOS: its own plugin finds no place for the call in this kind of AppDelegate. */
module.exports = (config) =>
  withAppDelegate(config, (modified) => {
    const { contents } = modified.modResults;
    if (contents.includes('FirebaseApp.configure()')) return modified;
    if (!contents.includes(firstImport) || !contents.includes(lastLine)) {
      throw new Error('AppDelegate has changed: there is no place for FirebaseApp.configure().');
    }
    modified.modResults.contents = contents
      .replace(firstImport, `${firstImport}import FirebaseCore\n`)
      .replace(lastLine, `    FirebaseApp.configure()\n${lastLine}`);
    return modified;
  });
