const { withMainActivity } = require('expo/config-plugins');

const CREATE = '  override fun onCreate(savedInstanceState: Bundle?) {\n';
const CREATED = '    super.onCreate(null)\n';

/** Each text of the generated class, and what takes its place. */
const CHANGES = [
  ['import android.os.Build\n', 'import android.content.Intent\nimport android.os.Build\n'],
  [
    CREATE,
    `  // An app that has ended gets this before any script runs, and the script then asks for the intent.
  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }

${CREATE}    // Android remembers what the activity was first opened with, and that was followed then.
    val isShownAgain = savedInstanceState != null ||
      intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0
    if (isShownAgain) setIntent(Intent(Intent.ACTION_MAIN))
`,
  ],
  [
    CREATED,
    `${CREATED}    // Scripts that outlived the last activity don't ask again.
    if (!isShownAgain && reactHost?.currentReactContext != null) onNewIntent(intent)
`,
  ],
];

/** Android: opens what was tapped, and once, also when the system had ended the app or its window. */
module.exports = (config) =>
  withMainActivity(config, (modified) => {
    const { modResults } = modified;
    if (modResults.contents.includes('setIntent(intent)')) return modified;
    for (const [text, changed] of CHANGES) {
      if (!modResults.contents.includes(text)) {
        throw new Error(`MainActivity has changed: it lacks "${text.trim()}".`);
      }
      modResults.contents = modResults.contents.replace(text, () => changed);
    }
    return modified;
  });
