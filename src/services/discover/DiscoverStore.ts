import { apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import { getPayloadList } from '@/core/payload';
import { watchRef } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { EmberlitPost, Realm } from '@/models';
import { type RealmFollowChange, realmFollowChanged } from '@/services/follows/follows';
import { currentShellStore, type ShellStore } from '@/services/shell/ShellStore';

/** The content of the Discover tab, for as long as the main page lives. */
export class DiscoverStore {
  readonly realms = new Ref<readonly Ref<Realm>[]>([]);
  /** In another order after every load. */
  readonly creatorPosts = new Ref<readonly Ref<EmberlitPost>[]>([]);
  readonly isLoaded = new Ref(false);
  readonly errors = new ErrorController(() => this.load());
  /** The place of each realm before the user followed it or stopped, to put it back; -1 for none. */
  private readonly earlierPlaces = new Map<number, number>();
  private readonly follows = realmFollowChanged.subscribe((change) => this.placeRealm(change));
  private readonly shell = watchRef(currentShellStore, () => {
    if (currentShellStore.peek() !== this.owner) this.dispose();
  });

  private constructor(private readonly owner: ShellStore) {
    void this.load();
  }

  /** The store of a main page, made and loaded when it is first asked for. */
  static of(store: ShellStore): DiscoverStore {
    const held = made.get(store) ?? new DiscoverStore(store);
    made.set(store, held);
    return held;
  }

  readonly load = async (): Promise<void> => {
    try {
      const answer = await apiRequest('/mobile/galaxy', {
        data: { _fields: { realms: { perPage: 24 }, creatorPosts: true } },
      });
      const posts = EmberlitPost.registerList(getPayloadList(answer.creatorPosts)).peek();
      this.earlierPlaces.clear();
      this.realms.set(Realm.registerList(getPayloadList(answer.realms)).peek());
      this.creatorPosts.set(shuffled(posts));
      this.isLoaded.set(true);
      this.errors.issue.set(null);
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.isLoaded.peek());
    }
  };

  /** A realm that is followed comes first, and one that no longer is leaves. */
  private placeRealm({ realm, isUndone }: RealmFollowChange): void {
    const { id, isFollowing } = realm.peek();
    const realms = this.realms.peek();
    const from = realms.findIndex((held) => held.peek().id === id);
    const to = isUndone ? (this.earlierPlaces.get(id) ?? from) : isFollowing ? 0 : -1;
    this.earlierPlaces.set(id, from);
    const others = realms.filter((held) => held.peek().id !== id);
    if (to >= 0) others.splice(to, 0, realm);
    this.realms.set(others);
  }

  private dispose(): void {
    this.follows.cancel();
    this.shell.dispose();
    made.delete(this.owner);
  }
}

const made = new WeakMap<ShellStore, DiscoverStore>();

function shuffled<T>(list: readonly T[]): T[] {
  const drawn = list.map((item) => ({ item, place: Math.random() }));
  return drawn.sort((a, b) => a.place - b.place).map(({ item }) => item);
}
