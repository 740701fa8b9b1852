import { apiPath, apiRequest } from '@/core/api';
import { ErrorControllerIssue } from '@/core/errors';
import { isMap, type JsonMap } from '@/core/jsonTypes';
import type { Ref } from '@/core/ref';
import { User } from '@/models';
import { askForFriendship } from '@/services/friends/friendshipWith';

/** Takes in the user whom a page asked for; the dogtags may come beside them. */
export function registerFetchedUser({ user, dogtags }: JsonMap): Ref<User> {
  const whole = isMap(user) && dogtags ? { ...user, dogtags } : user;
  const fetched = User.registerNullable(whole);
  if (!fetched) throw ErrorControllerIssue.notFound;
  return fetched;
}

/** Finds the user of an address or a mention. */
export async function fetchUser({ id, username }: { id?: number; username?: string }) {
  if (id === undefined && !username) throw ErrorControllerIssue.notFound;
  const path =
    id === undefined ? apiPath`/mobile/user/@${username ?? ''}` : apiPath`/mobile/user/${id}`;
  const data = { _fields: { user: true, dogtags: true } };
  return registerFetchedUser(await apiRequest(path, { data }));
}

/** Brings a known user up to date, with how the signed-in user stands to them. */
export async function fetchUserWithFriendship(known: Ref<User>): Promise<void> {
  const takeFriendship = askForFriendship(known);
  const payload = await apiRequest(apiPath`/mobile/user/${known.peek().id}`, {
    data: { _fields: { user: true, userFriendship: true } },
  });
  registerFetchedUser(payload);
  takeFriendship(payload);
}
