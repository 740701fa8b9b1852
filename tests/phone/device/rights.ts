import { emit, later, reactModules, silent } from './modules';

export type Access = 'all' | 'limited' | 'none';
/** On iOS one may add photos without seeing any. */
type Right = 'photos' | 'adding' | 'camera';

/** The answers of the person when the app asks for a right. */
export const answers: Record<Right, Access> = { photos: 'all', adding: 'all', camera: 'all' };
/** The rights that the app has got so far; none where it never asked. */
const given = new Map<Right, Access>();
/** How often somebody was asked. */
export const questions: Record<Right, number> = { photos: 0, adding: 0, camera: 0 };

/** As on the day when the app was installed. */
export function forgetRights(): void {
  given.clear();
  Object.assign(answers, { photos: 'all', adding: 'all', camera: 'all' });
  Object.assign(questions, { photos: 0, adding: 0, camera: 0 });
}

const tellState = (state: 'active' | 'inactive' | 'background') =>
  emit('appStateDidChange', { app_state: state });

export const openApp = () => tellState('active');

/** Lets native code answer so often, however busy the machine is. */
async function pass(answers: number): Promise<void> {
  for (let i = 0; i < answers; i++) await later();
}

/** Something else comes in front of the app. It has a moment left before the system may end it. */
export async function leaveApp(): Promise<void> {
  // The app is in front again after a question of the system.
  await pass(10);
  tellState('background');
  await pass(50);
}

export function connectAppState(app_state: 'active' | 'background'): void {
  reactModules.AppState = {
    ...silent,
    getConstants: () => ({ initialAppState: app_state }),
    getCurrentAppState: (tell: (state: object) => void) => tell({ app_state }),
  };
}

/** Somebody opens the system's settings, changes what the app may do there, and comes back. */
export async function visitSettings(rights: Partial<Record<Right, Access>> = {}): Promise<void> {
  tellState('background');
  for (const [right, access] of Object.entries(rights)) given.set(right as Right, access);
  await later();
  tellState('active');
}

export function accessTo(right: Right) {
  const accessPrivileges = given.get(right) ?? 'none';
  const granted = accessPrivileges !== 'none';
  const status = granted ? 'granted' : given.has(right) ? 'denied' : 'undetermined';
  return { status, granted, accessPrivileges, canAskAgain: status !== 'denied', expires: 'never' };
}

/** iOS asks once. Android asks whenever something is missing, on a screen in front of the app. */
export async function askFor(right: Right, system: 'android' | 'ios') {
  const asks = system === 'ios' ? !given.has(right) : given.get(right) !== 'all';
  if (asks || system === 'android') {
    tellState(system === 'ios' ? 'inactive' : 'background');
    await later();
    // The app has the answer a moment before it is in front again.
    setTimeout(() => tellState('active'), 5);
  }
  if (asks) {
    questions[right] += 1;
    given.set(right, answers[right]);
  }
  return accessTo(right);
}
