// Generates the Android and iOS projects in copies of the app's settings, with and without Firebase,
// and looks for what would stop a build, a start or a store. Needs neither Android Studio nor Xcode.
import { execFile, spawn } from 'node:child_process';
import {
  cpSync,
  existsSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { findManifestFaults } from './manifestFaults.ts';

const LINKED = 'linked.json';
const androidCode = 'android/app/src/main/java/com/quorvel/app';

const settings = [
  ...['app.json', 'app.config.js', 'react-native.config.js', 'package.json', 'assets', 'native'],
  'src/platform/site.json',
];

type Texts = [file: string, text: string][];

const expected: Texts = [
  ['android/app/src/main/AndroidManifest.xml', 'android:scheme="quorvel"'],
  ['android/app/src/main/AndroidManifest.xml', 'android:autoVerify="true"'],
  [
    'android/app/src/main/AndroidManifest.xml',
    'android:name="com.google.android.gms.permission.AD_ID" tools:node="remove"',
  ],
  [`${androidCode}/MainApplication.kt`, 'super.onCreate()\n    SiteConnections.install()'],
  [`${androidCode}/MainApplication.kt`, '    Headphones.follow(this)'],
  [`${androidCode}/SiteConnections.kt`, 'override fun isOneShot(): Boolean = true'],
  // A notification that was tapped while the system had ended the app is opened, and nothing is
  // opened twice.
  [`${androidCode}/MainActivity.kt`, 'setIntent(intent)\n    super.onNewIntent(intent)'],
  [`${androidCode}/MainActivity.kt`, 'if (isShownAgain) setIntent(Intent(Intent.ACTION_MAIN))'],
  ['android/app/src/main/AndroidManifest.xml', 'android:supportsRtl="false"'],
  [
    'android/app/src/main/AndroidManifest.xml',
    '|fontScale|fontWeightAdjustment|density|locale|layoutDirection|navigation"',
  ],
  [
    'android/app/src/main/AndroidManifest.xml',
    'android:name="android.hardware.camera" android:required="false"',
  ],
  // `npm run phone` serves the app over plain http.
  ['android/app/src/debug/AndroidManifest.xml', 'android:usesCleartextTraffic="true"'],
  ['ios/Quorvel/Info.plist', '<key>NSAllowsLocalNetworking</key>\n      <true/>'],
  ['ios/Quorvel/Info.plist', '<key>ITSAppUsesNonExemptEncryption</key>\n    <false/>'],
  // Who allows only some photos chooses in the system's picker, which shows all of them.
  [
    'ios/Quorvel/Info.plist',
    '<key>PHPhotoLibraryPreventAutomaticLimitedAccessAlert</key>\n    <true/>',
  ],
  ['ios/Podfile', '$RNFirebaseDisableSPM = true'],
  ['ios/Podfile', '$RNFirebaseAnalyticsWithoutAdIdSupport = true'],
  ['ios/Quorvel/AppDelegate.swift', 'NSSelectorFromString("shouldBeRecycled")'],
  ['ios/Quorvel/Info.plist', '<string>quorvel</string>'],
  ['ios/Quorvel/Info.plist', '<string>UIInterfaceOrientationLandscapeLeft</string>'],
  ['ios/Quorvel/Quorvel.entitlements', 'com.apple.developer.applesignin'],
  ['ios/Quorvel/Quorvel.entitlements', 'applinks:'],
  ['ios/Quorvel/Quorvel.entitlements', 'webcredentials:'],
];

const androidFirebase: Texts = [
  ['android/app/build.gradle', 'com.google.gms.google-services'],
  ['android/app/build.gradle', 'com.google.firebase.crashlytics'],
  ['android/app/google-services.json', 'com.quorvel.app'],
];

/** An app that has these without its Firebase file can't be built, or ends as soon as it starts. */
const iosFirebase: Texts = [
  ['ios/Quorvel/AppDelegate.swift', 'FirebaseApp.configure()'],
  ['ios/Quorvel/AppDelegate.swift', 'import FirebaseCore'],
  ['ios/Quorvel.xcodeproj/project.pbxproj', 'GoogleService-Info.plist in Resources'],
  [LINKED, 'Crashlytics Configuration'],
];

/** What a build asks for that shows people their gallery by itself. */
const galleryRights: Texts = ['IMAGES', 'VIDEO', 'VISUAL_USER_SELECTED'].map((name) => [
  'android/app/src/main/AndroidManifest.xml',
  `android:name="android.permission.READ_MEDIA_${name}"/>`,
]);

const publisherTexts: Texts = [
  ['ios/Quorvel/Info.plist', '<string>com.googleusercontent.apps.client</string>'],
  ['ios/Quorvel/Info.plist', '<key>CFBundleVersion</key>\n    <string>27</string>'],
  ['android/app/build.gradle', 'versionCode 27\n'],
];

/** The rights that iOS asks people for in the app's words. */
const IOS_RIGHTS = ['Camera', 'Motion', 'PhotoLibraryAdd', 'PhotoLibrary'];

const androidFile = { FIREBASE_ANDROID_FILE: resolve('tests/native/google-services.json') };
const iosFile = { FIREBASE_IOS_FILE: resolve('tests/native/GoogleService-Info.plist') };
const publisherSettings = {
  EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID: 'client.apps.googleusercontent.com',
  EXPO_PUBLIC_SYSTEM_PHOTO_PICKER: '1',
  BUILD_NUMBER: '27',
};

function generate(folder: string, env: Record<string, string>) {
  for (const name of settings) cpSync(name, join(folder, name), { recursive: true });
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'));
  const expo = ['node_modules/expo/bin/cli', 'prebuild', '--no-install', '--platform', 'all'];
  const child = spawn(process.execPath, expo, {
    cwd: folder,
    stdio: ['ignore', 'inherit', 'inherit'],
    env: { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...env },
  });
  return new Promise<void>((done, fail) => {
    child.on('error', fail);
    child.on('close', (code) =>
      code === 0 ? done() : fail(new Error('The native projects could not be generated.')),
    );
  });
}

/** What CocoaPods is told of the packages, and of the steps that they add to Xcode's build. */
async function describeLinked(folder: string) {
  const script = ['--no-warnings', '--eval', "require('expo/bin/autolinking')"];
  const question = ['expo-modules-autolinking', 'react-native-config', '--json'];
  const command = [...script, ...question, '--platform', 'ios'];
  return (await promisify(execFile)(process.execPath, command, { cwd: folder })).stdout;
}

function findInfoFaults(folder: string) {
  const info = readFileSync(join(folder, 'ios/Quorvel/Info.plist'), 'utf8');
  const reasons = info.matchAll(/<key>NS(\w+)UsageDescription<\/key>\s*<string>(.*)<\/string>/g);
  const faults = [...reasons].flatMap(([, right = '', reason = '']) => {
    if (!IOS_RIGHTS.includes(right)) return `iOS would ask for a right that nothing uses: ${right}`;
    return reason.startsWith('Quorvel ') ? [] : `iOS would give no reason of ours for ${right}`;
  });
  const [, modes = ''] = /<key>UIBackgroundModes<\/key>\s*<array>(.*?)<\/array>/s.exec(info) ?? [];
  // Chat messages that arrive while the app is away are shown by the app itself.
  if (modes.replace(/<.?string>|\s/g, '') !== 'remote-notification')
    faults.push(`iOS would run the app in the background for other things than messages: ${modes}`);
  return faults;
}

const holds = (folder: string, [file, text]: Texts[number]) =>
  existsSync(join(folder, file)) && readFileSync(join(folder, file), 'utf8').includes(text);

async function check(name: string, env: Record<string, string>, texts: Texts, unwanted: Texts) {
  const folder = mkdtempSync(join(tmpdir(), 'quorvel-native-'));
  try {
    await generate(folder, env);
    writeFileSync(join(folder, LINKED), await describeLinked(folder));
    const faults = [
      ...texts.filter((it) => !holds(folder, it)).map(([file, text]) => `${file} lacks ${text}`),
      ...unwanted.filter((it) => holds(folder, it)).map(([file, text]) => `${file} has ${text}`),
      ...(await findManifestFaults(join(folder, 'android/app/src/main/AndroidManifest.xml'))),
      ...findInfoFaults(folder),
    ];
    for (const fault of faults) console.error(`${name}: ${fault}`);
    return faults.length;
  } finally {
    if (!process.env.KEEP) rmSync(folder, { recursive: true });
    else console.log(folder);
  }
}

const withAll = [...expected, ...androidFirebase, ...iosFirebase, ...publisherTexts];
const counts = await Promise.all([
  check(
    'with all settings',
    { ...androidFile, ...iosFile, ...publisherSettings },
    withAll,
    galleryRights,
  ),
  check(
    'without Firebase',
    {},
    [...expected, ...galleryRights],
    [...androidFirebase, ...iosFirebase],
  ),
  check("with Android's Firebase", androidFile, [...expected, ...androidFirebase], iosFirebase),
  check("with iOS's Firebase", iosFile, [...expected, ...iosFirebase], androidFirebase),
]);
process.exitCode = counts.some((count) => count > 0) ? 1 : 0;
