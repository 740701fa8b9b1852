import { globSync } from 'node:fs';
import { AndroidConfig } from 'expo/config-plugins';

/** Everything that the app may do on Android, its libraries' wishes included. */
const RIGHTS = [
  'ACCESS_NETWORK_STATE',
  'ACCESS_WIFI_STATE',
  'CAMERA',
  'INTERNET',
  'POST_NOTIFICATIONS',
  'READ_EXTERNAL_STORAGE',
  'READ_MEDIA_IMAGES',
  'READ_MEDIA_VIDEO',
  'READ_MEDIA_VISUAL_USER_SELECTED',
  'RECEIVE_BOOT_COMPLETED',
  'VIBRATE',
  'WAKE_LOCK',
  'WRITE_EXTERNAL_STORAGE',
];

type Attributes = Record<string, string>;
type Elements = Map<string, Attributes>;

const libraryManifests = 'node_modules/{*,@*/*}/android/src/main/AndroidManifest.xml';

/** The elements that Android's build merges by their names, and the application itself. */
async function readElements(path: string): Promise<Elements> {
  const { manifest } = await AndroidConfig.Manifest.readAndroidManifestAsync(path);
  const application = (manifest.application?.[0] ?? {}) as Record<string, unknown>;
  const elements: Elements = new Map([['application', (application.$ ?? {}) as Attributes]]);
  for (const [tag, list] of Object.entries({ ...manifest, ...application })) {
    if (!Array.isArray(list) || tag === 'application') continue;
    for (const { $ } of list as { $?: Attributes }[])
      if ($?.['android:name']) elements.set(`${tag} ${$['android:name']}`, $);
  }
  return elements;
}

function findConflicts(own: Elements, library: Elements): string[] {
  return [...library].flatMap(([element, theirs]) => {
    const ours = own.get(element);
    if (!ours || ours['tools:node']) return [];
    const replaced = ours['tools:replace']?.split(',') ?? [];
    return Object.keys(theirs)
      .filter((name) => name.startsWith('android:') && name in ours && !replaced.includes(name))
      .filter((name) => theirs[name] !== ours[name])
      .map((name) => `${element} has another ${name}`);
  });
}

/** Why Android's build would refuse the app's manifest, and which rights nothing needs. */
export async function findManifestFaults(path: string): Promise<string[]> {
  const own = await readElements(path);
  const faults: string[] = [];
  const rights = new Set<string>();
  const collectRights = (elements: Elements) => {
    for (const element of elements.keys()) {
      const right = /^uses-permission.*\.permission\.(\w+)$/.exec(element)?.[1];
      if (right && own.get(element)?.['tools:node'] !== 'remove') rights.add(right);
    }
  };
  collectRights(own);
  for (const file of globSync(libraryManifests)) {
    const library = await readElements(file);
    collectRights(library);
    faults.push(...findConflicts(own, library).map((conflict) => `${conflict} in ${file}`));
  }
  for (const right of rights)
    if (!RIGHTS.includes(right)) faults.push(`Android would ask for ${right}`);
  return faults;
}
