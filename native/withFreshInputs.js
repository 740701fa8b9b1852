const { withAppDelegate } = require('expo/config-plugins');

const firstImport = 'import React\n';
const lastLine =
  '    return super.application(application, didFinishLaunchingWithOptions: launchOptions)';

/**
 * React Native asks each kind of view once whether its views can be used again, before it makes the
 * first one. It does so on the thread that runs scripts: hence `@Sendable`.
 */
const code = `    // An input that has held a password made by iOS stays locked, also for whoever uses it next.
    if let inputs = NSClassFromString("RCTTextInputComponentView") {
      let isUsedAgain: @convention(block) @Sendable () -> Bool = { false }
      class_addMethod(
        object_getClass(inputs), NSSelectorFromString("shouldBeRecycled"),
        imp_implementationWithBlock(isUsedAgain), "B@:")
    }
`;

/** Makes React Native create a new native input for each of the app's inputs on iOS. */
module.exports = (config) =>
  withAppDelegate(config, (modified) => {
    const { contents } = modified.modResults;
    if (contents.includes(code)) return modified;
    if (!contents.includes(firstImport) || !contents.includes(lastLine)) {
      throw new Error('AppDelegate has changed: there is no place for what inputs need.');
    }
    modified.modResults.contents = contents
      .replace(firstImport, `import ObjectiveC\n${firstImport}`)
      .replace(lastLine, `${code}${lastLine}`);
    return modified;
  });
