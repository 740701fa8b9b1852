import { apiPath, apiRequest } from '@/core/api';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { Realm, User } from '@/models';
import { FeedController } from '@/services/feeds/FeedController';

/** Reads all that a realm's page shows beside its posts. */
async function readRealm(path: string): Promise<{ realm: Ref<Realm>; answer: JsonMap }> {
  const answer = await apiRequest(apiPath`/mobile/realm/${path}`, {
    data: { _fields: { realm: true, knownFollowers: true, knownFollowerCount: true } },
  });
  const realm = Realm.registerNullable(answer.realm);
  if (!realm) throw ErrorControllerIssue.notFound;
  return { realm, answer };
}

/** A realm that is known by its path only, with all that its page begins with. */
export async function fetchRealmByPath(path: string | undefined) {
  if (!path) throw ErrorControllerIssue.notFound;
  return readRealm(path);
}

/** All that an open realm page knows. */
export class OpenRealm {
  readonly postsFeed: FeedController;
  /** The followers of the realm that the user knows; null until the site has told. */
  readonly knownFollowers = new Ref<readonly Ref<User>[] | null>(null);
  readonly knownFollowerCount = new Ref(0);
  readonly errors = new ErrorController(() => this.load());
  private isLoaded = false;

  /** `answer` is what was read already to find the realm. */
  constructor(
    readonly realm: Ref<Realm>,
    answer?: JsonMap,
  ) {
    this.postsFeed = FeedController.forRealm(realm.peek().path);
    if (answer) this.takeIn(answer);
    else void this.load();
  }

  /** Reads the page, or reads it again; what is there stays when that fails. */
  readonly load = async (): Promise<void> => {
    try {
      this.takeIn((await readRealm(this.realm.peek().path)).answer);
      this.errors.issue.set(null);
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.isLoaded);
    }
  };

  close(): void {
    this.postsFeed.detach();
  }

  private takeIn(answer: JsonMap): void {
    this.knownFollowerCount.set(getIfType(answer.knownFollowerCount, payloadTypes.int) ?? 0);
    this.knownFollowers.set(User.registerList(getPayloadList(answer.knownFollowers)).peek());
    this.isLoaded = true;
  }
}
