/*
 * Signs people in and out and creates accounts, by password or through a linked provider. Joining
 * with a password doesn't sign anyone in: the app polls until the pretended mail has been opened
 * and then calls the authorize route. A linked sign-in does it all in one request, creating the
 * account if needed. Both ways share `addUser`, and the inviter it records is used up later by
 * `welcome`.
 */
import { type ApiCall, SiteError } from '../site/call.ts';
import { askedFields } from '../site/fields.ts';
import type { JsonMap } from '../site/requests.ts';
import type { Routes } from '../site/router.ts';
import { findUserByName, newUser, type User, userJson } from '../world/people.ts';
import { realmJson } from '../world/realms.ts';
import { standingOf } from '../world/standings.ts';
import { SECOND } from '../world/times.ts';
import { followUser } from './users.ts';

/**
 * Failed logins after which a name is refused; the login screen is told the same number.
 */
const MAX_ATTEMPTS = 5;

/** New people "open their e-mail" this long after they signed up. */
const MAIL_DELAY = 8 * SECOND;

/** The sticker pack that everybody starts with. */
const FIRST_PACK = 653;

/**
 * Failures are counted per typed name in lower case, whether or not anybody has it. After five,
 * even the right password is refused, because the count is checked first. A successful login
 * clears it.
 */
function login(call: ApiCall): JsonMap {
  const { world } = call;
  const name = call.text('username').toLowerCase();
  const failures = world.loginFailures.get(name) ?? 0;
  if (failures >= MAX_ATTEMPTS) return { success: false, reason: 'blocked-login' };
  const user = findUserByName(world, name);
  // An unknown name and a wrong password get the same answer. Accounts made by a linked sign-in
  // have no stored password and fail here until one is set.
  if (!user || world.passwords.get(user.id) !== call.text('password')) {
    world.loginFailures.set(name, failures + 1);
    return { success: false, reason: 'invalid-login' };
  }
  world.loginFailures.delete(name);
  call.signIn(user);
  return { success: true };
}

/**
 * Compares addresses without regard to case.
 */
const findByMail = ({ world }: ApiCall, address: string): User | undefined =>
  [...world.users.values()].find(
    ({ email_address }) => email_address.toLowerCase() === address.toLowerCase(),
  );

/**
 * Adds a user with the starting pack but without a password, which `join` stores afterwards.
 * `invited_by` stays set until `welcome` has read it.
 */
function addUser(call: ApiCall, username: string, email_address: string): User {
  const { world, now } = call;
  const id = world.newId();
  const invited_by = call.inviter?.id ?? null;
  const user = { ...newUser(id, username, now), email_address, invited_by };
  world.users.set(id, user);
  world.give(id, 'Sticker_Pack', FIRST_PACK);
  // There is nothing yet that they could have missed.
  standingOf(world, id).activityUnreadCount = 0;
  return user;
}

function join(call: ApiCall): JsonMap {
  const { world } = call;
  const username = call.text('username');
  const email = call.text('email');
  // True marks a bad field. All three are checked before answering, so the form can show every
  // mistake at once.
  const errors = {
    username: !/^[\w-]{3,30}$/.test(username) || findUserByName(world, username) !== undefined,
    email: !email.includes('@') || findByMail(call, email) !== undefined,
    password: call.text('password').length < 4,
  };
  if (Object.values(errors).includes(true)) return { success: false, errors };
  const user = addUser(call, username, email);
  world.passwords.set(user.id, call.text('password'));
  return { success: true };
}

/**
 * Shared by both availability checks; the 404 itself tells the app that the value is in use.
 */
const taken = new SiteError(404, { success: false });

/** The other sites' sign-ins, which this machine can't reach; the token names who was chosen. */
function linkedSignIn(provider: string) {
  // Returns a handler bound to one provider, so a token for another one is refused by its prefix.
  return (call: ApiCall): JsonMap => {
    const token = call.query.get('id_token') ?? call.text('code');
    if (!token.startsWith(`${provider}-`))
      return { success: false, reason: `invalid-${provider}-account` };
    // The whole token serves as the username: `google-mira` creates that user the first time and
    // finds it again the next, with `accountCreated` false.
    const username = token;
    const known = findUserByName(call.world, username);
    call.signIn(known ?? addUser(call, username, `${username}@mail.example`));
    return { success: true, accountCreated: known === undefined };
  };
}

/** New members follow whoever invited them, and are told so once. */
function welcome(call: ApiCall): JsonMap {
  const { world, me } = call;
  const inviter = world.users.get(me.invited_by ?? 0);
  // Cleared before following, so a second request finds no inviter and answers null. This makes
  // the route change state although it is a GET.
  me.invited_by = null;
  if (inviter) followUser(call, inviter);
  return { inviteUser: inviter ? userJson(world, inviter, me) : null };
}

/** Links in old mails have stopped working; the key `expired` plays one. */
const resetKeyWorks = (call: ApiCall) => !['', 'expired'].includes(call.text('key'));

/**
 * Time alone decides: three seconds after joining the answer is `progress`, from eight seconds on
 * it is `complete`. An unknown username gives `error`.
 */
function pollAuthorized(call: ApiCall): JsonMap {
  const user = findUserByName(call.world, call.params.username ?? '');
  if (!user) return { status: 'error' };
  return { status: call.now - user.created_on < MAIL_DELAY ? 'progress' : 'complete' };
}

export const authRoutes: Routes = {
  'GET /web/auth/login': () => ({ attempts: MAX_ATTEMPTS }),
  'POST /web/auth/login': login,
  'POST /web/dash/account/logout': (call) => {
    call.signOut();
    return { success: true };
  },
  'POST /web/auth/join-mobile': join,
  'POST /web/auth/check-field-availability/username': (call) => {
    if (findUserByName(call.world, call.text('value'))) throw taken;
    return { success: true };
  },
  'POST /web/auth/check-field-availability/email': (call) => {
    if (findByMail(call, call.text('value'))) throw taken;
    return { success: true };
  },
  'GET /web/auth/poll-authorized/:username': pollAuthorized,
  'GET /web/auth/authorize/:id/:code/:type': (call) => {
    const user = call.world.users.get(call.id());
    if (!user) return { success: false };
    call.signIn(user);
    return { success: true };
  },
  'POST /web/auth/retrieve': (call) => {
    const asked = call.text('email');
    // The field may hold a username instead of an address; the address is tried first.
    const known = findByMail(call, asked) ?? findUserByName(call.world, asked);
    return known ? { success: true } : { success: false, reason: 'invalid-email' };
  },
  'POST /web/auth/check-reset-key/:id': (call) => {
    // An unknown member and a key that no longer works give the same 404.
    if (!call.world.users.has(call.id()) || !resetKeyWorks(call)) throw new SiteError(404);
    return { success: true };
  },
  'POST /web/auth/reset-password/:id': (call) => {
    const password = call.text('password');
    // The same minimum length as when joining.
    if (!call.world.users.has(call.id()) || password.length < 4) return { success: false };
    call.world.passwords.set(call.id(), password);
    return { success: true };
  },
  'POST /web/auth/linked-accounts/link-callback/google': linkedSignIn('google'),
  'POST /web/auth/linked-accounts/link-callback/apple': linkedSignIn('apple'),
  '/mobile/auth': (call) =>
    askedFields(call, {
      inviteUser: () => (call.inviter ? userJson(call.world, call.inviter) : null),
    }),
  'GET /web/onboarding/realms': ({ world, user }) => ({
    realms: [...world.realms.values()].map((realm) => realmJson(world, realm, user)),
  }),
  'GET /web/onboarding': welcome,
};
