import { apiRequest } from '@/core/api';
import { CancellationFlag } from '@/core/async';
import { type RefReaction, watchRef, watchRefs } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { Community } from '@/models';
import { membershipChanges, membershipReads } from '@/services/communities/membership';
import { shownCommunity } from '@/services/communities/shownCommunity';
import { CbarService } from './CbarService';

export const appScreenTabs = ['home', 'discover', 'chat', 'notifications'] as const;
export type AppScreenTab = (typeof appScreenTabs)[number];

/** The two feeds of the home tab: what the site recommends, and what comes from those one follows. */
export type HomeFeedTab = 'recommended' | 'following';

const BACK_PRESS_WINDOW_MS = 1500;

/** The state of the main page while somebody is signed in. It lives exactly as long as that page. */
export class ShellStore {
  readonly selectedTab: Ref<AppScreenTab>;
  readonly homeFeedTab = new Ref<HomeFeedTab>('recommended');
  readonly profileMenuOpen = new Ref(false);
  /** Holds while another press of Back closes the app. */
  readonly backPressTimer = new Ref<ReturnType<typeof setTimeout> | null>(null);
  readonly communities = new Ref<Ref<Community>[]>([]);
  readonly selectedCommunity = new Ref<Ref<Community> | null>(null);
  /** Handlers for a tap on the tab that is already open. Each tab's screen sets its own. */
  readonly onReselect = new Map<AppScreenTab, () => void>();

  private cancelFlag = new CancellationFlag();
  private readonly tabReaction: RefReaction;
  private readonly memberships = membershipChanges.subscribe((community) => {
    if (community.peek().isMember) this.addCommunity(community);
    else this.removeCommunity(community);
  });

  private readonly shownPage = watchRef(shownCommunity, () => this.selectShownCommunity());

  /** A reload brings back the tab that was open. */
  constructor(tab?: string) {
    this.selectedTab = new Ref(appScreenTabs.find((known) => known === tab) ?? 'home');
    this.tabReaction = watchRefs([this.selectedTab, this.homeFeedTab], () => this.endBackPress());
    currentShellStore.set(this);
  }

  dispose(): void {
    this.tabReaction.dispose();
    this.memberships.cancel();
    this.shownPage.dispose();
    this.cancelFlag.cancel();
    this.endBackPress();
    // A new main page may have come before the old one went.
    if (currentShellStore.peek() === this) currentShellStore.set(null);
  }

  selectTab(tab: AppScreenTab): void {
    if (this.selectedTab.peek() === tab) this.onReselect.get(tab)?.();
    else this.selectedTab.set(tab);
  }

  /** How analytics names what is shown. */
  get currentScreenName(): string {
    const tab = this.selectedTab.value;
    if (tab !== 'home') return tab;
    return this.homeFeedTab.value === 'recommended' ? 'fyp' : 'following';
  }

  /** Steps back within the main page; false when nothing is left but to close the app. */
  stepBack(): boolean {
    if (this.profileMenuOpen.peek()) this.profileMenuOpen.set(false);
    else if (this.selectedTab.peek() !== 'home') this.selectedTab.set('home');
    else if (this.homeFeedTab.peek() !== 'recommended') this.homeFeedTab.set('recommended');
    else if (this.backPressTimer.peek()) return false;
    else {
      const end = () => this.backPressTimer.set(null);
      this.backPressTimer.set(setTimeout(end, BACK_PRESS_WINDOW_MS));
    }
    return true;
  }

  async load(): Promise<void> {
    this.cancelFlag.cancel();
    const flag = new CancellationFlag();
    this.cancelFlag = flag;
    try {
      const payload = await membershipReads.read(() => apiRequest('/web/dash/shell'));
      flag.throwIfCanceled();
      this.communities.set(Community.registerList(payload.communities).peek());
    } catch {
      // The list stays as it was; the request has been logged.
    }
  }

  addCommunity(community: Ref<Community>): void {
    this.communities.update((list) => [community, ...without(list, community)]);
  }

  removeCommunity(community: Ref<Community>): void {
    this.communities.update((list) => without(list, community));
  }

  /** The community on screen comes first in the list. */
  private selectShownCommunity(): void {
    const community = shownCommunity.peek()?.community ?? null;
    this.selectedCommunity.set(community);
    CbarService.instance.selectedCommunity.set(community);
    if (
      community &&
      without(this.communities.peek(), community).length < this.communities.peek().length
    ) {
      this.addCommunity(community);
    }
  }

  private endBackPress(): void {
    clearTimeout(this.backPressTimer.peek() ?? undefined);
    this.backPressTimer.set(null);
  }
}

const without = (list: readonly Ref<Community>[], community: Ref<Community>) =>
  list.filter((other) => other.peek().id !== community.peek().id);

/** The main page that is open, or null. */
export const currentShellStore = new Ref<ShellStore | null>(null);
