import { apiSend, HttpError } from '@/core/http';
import { TrackedReaction, watchRef } from '@/core/reactions';
import { readAuthToken } from '@/core/session';
import { currentUserRef } from '@/models/currentUser';
import { gridBaseUrl } from '@/platform/addresses';
import { appVersion } from '@/platform/appInfo';
import { sessionIsCookie } from '@/platform/credentials';
import { systemClock } from '@/realtime/clock';
import { GridService } from '@/realtime/grid/service';
import { openWebSocket } from '@/realtime/phoenix/transport';
import { AccountService } from '../account/AccountService';
import { checkSession } from '../account/checkSession';
import { followGrid } from '../account/unreadCounts';
import { ConnectivityService } from '../device/ConnectivityService';
import { followCommentReactions } from './commentReactions';

const LOOK_MS = 1000;

/** The live connection as the app holds it: there while somebody is signed in and not shut out. */
export class SessionGridService extends GridService {
  private connectedUserId: number | null = null;
  private nextLook: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    super({
      clock: systemClock,
      random: Math.random,
      openTransport: openWebSocket,
      baseUrl: gridBaseUrl,
      appVersion,
      send,
      readAuthToken: async () => (sessionIsCookie ? null : readAuthToken()),
      signedInUserId,
      isTimedOut,
    });
  }

  override init(): void {
    super.init();
    followGrid(this);
    followCommentReactions(this);
  }

  /** The first screen comes before any live news. */
  override onAppStarted(): void {
    const { timeoutRef } = AccountService.instance;
    new TrackedReaction(
      () => [currentUserRef, timeoutRef, timeoutRef.value],
      () => this.followSession(),
    );
    this.followSession();
    const { network } = ConnectivityService.instance;
    watchRef(network, () => network.peek() !== null && this.connection.onNetworkChanged());
  }

  private followSession(): void {
    clearTimeout(this.nextLook);
    const isWaiting = signedInUserId() !== null && isTimedOut();
    // A time-out ends by itself, and the site may go on telling of it.
    if (isWaiting) this.nextLook = setTimeout(() => this.followSession(), LOOK_MS);
    const userId = isWaiting ? null : signedInUserId();
    if (userId === this.connectedUserId) return;
    this.connectedUserId = userId;
    if (userId === null) this.teardown();
    else this.createClients();
  }
}

/**
 * Asks who is signed in when a request is refused for want of a session: in a chat, nothing else
 * may ask for long.
 */
const send: typeof apiSend = async (...question) => {
  try {
    return await apiSend(...question);
  } catch (error) {
    if (error instanceof HttpError && error.response?.status === 401) void checkSession();
    throw error;
  }
};

const signedInUserId = () => currentUserRef.peek()?.peek().id ?? null;
const isTimedOut = () => AccountService.instance.isTimedOut;
