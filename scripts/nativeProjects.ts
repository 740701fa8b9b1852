// Generates the Android and iOS projects in a copy of the app's settings, and looks whether what
// the app cannot do without is in them. Needs neither Android Studio nor Xcode.
import { spawnSync } from 'node:child_process';
import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';

const settings = ['app.json', 'app.config.js', 'package.json', 'assets', 'native'];

const expected: [file: string, text: string][] = [
  ['android/app/src/main/AndroidManifest.xml', 'android:scheme="quorvel"'],
  ['android/app/build.gradle', 'com.google.gms.google-services'],
  ['ios/Quorvel/AppDelegate.swift', 'FirebaseApp.configure()'],
  ['ios/Quorvel/AppDelegate.swift', 'import FirebaseCore'],
  ['ios/Quorvel/Info.plist', '<string>quorvel</string>'],
  ['ios/Quorvel/Quorvel.entitlements', 'com.apple.developer.applesignin'],
];

const folder = mkdtempSync(join(tmpdir(), 'quorvel-native-'));
try {
  for (const name of settings) cpSync(name, join(folder, name), { recursive: true });
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'));
  const { status } = spawnSync(
    process.execPath,
    ['node_modules/expo/bin/cli', 'prebuild', '--no-install', '--platform', 'all'],
    {
      cwd: folder,
      stdio: ['ignore', 'inherit', 'inherit'],
      env: {
        ...process.env,
        CI: '1',
        EXPO_OFFLINE: '1',
        EXPO_NO_TELEMETRY: '1',
        FIREBASE_ANDROID_FILE: resolve('tests/native/google-services.json'),
        FIREBASE_IOS_FILE: resolve('tests/native/GoogleService-Info.plist'),
      },
    },
  );
  if (status !== 0) throw new Error('The native projects could not be generated.');
  const missing = expected.filter(
    ([file, text]) => !readFileSync(join(folder, file), 'utf8').includes(text),
  );
  for (const [file, text] of missing) console.error(`${file} lacks ${text}`);
  process.exitCode = missing.length > 0 ? 1 : 0;
} finally {
  if (!process.env.KEEP) rmSync(folder, { recursive: true });
  else console.log(folder);
}
