import { Ref } from '@/core/ref';
import { AppService } from '@/core/services';
import { openRoomId } from '@/models/chat/openRoom';
import type { Random } from '../backoff';
import type { PushResponse } from '../phoenix/push';
import { runTask, type Task, WaitingTasks } from '../waitingTasks';
import { type GridBootstrap, readGridBootstrap } from './bootstrap';
import type { GridEventHandler, GridEventHandlers } from './channel';
import { GridClient } from './client';
import { type CommentTarget, CommentWatches } from './commentWatches';
import { GridConnection, type GridConnectionClient, type GridEnvironment } from './connection';
import { gridLogger } from './logger';

/** A client that lives from sign-in to sign-out. */
export interface SessionClient extends GridConnectionClient {
  dispose(): void;
}

/** The app's one live connection, and what features hear and say on its standing channels. */
export class GridService extends AppService {
  static override readonly serviceName = 'GridService';

  readonly connection: GridConnection;
  /** The counts of this socket have arrived. */
  readonly bootstrapped = new Ref(false);
  readonly chatClient = new Ref<SessionClient | null>(null);
  readonly openChatRoomId = openRoomId;
  /** Tells this installation's own messages from those of the user's other devices. */
  readonly clientId: string;
  /** Filled by chat, which lives on the same connection. */
  makeChatClient: ((connection: GridConnection) => SessionClient) | null = null;

  private readonly gridClientRef = new Ref<GridClient | null>(null);
  private readonly waitingTasks = new WaitingTasks();
  private readonly notificationEvents: GridEventHandlers = new Map();
  private readonly commentEvents: GridEventHandlers = new Map();
  private readonly bootstrapReceivers: ((bootstrap: GridBootstrap) => void)[] = [];
  private readonly commentWatches = new CommentWatches();

  constructor(private readonly environment: GridEnvironment) {
    super();
    this.clientId = randomUuid(environment.random);
    this.connection = new GridConnection(environment);
    this.connection.addClient({ onDisconnected: () => this.bootstrapped.set(false) });
  }

  get gridClient(): GridClient | null {
    return this.gridClientRef.value;
  }

  /** Registers what hears one event of the signed-in user's notification channel. */
  onNotificationEvent(event: string, handler: GridEventHandler): void {
    this.notificationEvents.set(event, handler);
  }

  /** Registers what hears one event about the comments that are being watched. */
  onCommentEvent(event: string, handler: GridEventHandler): void {
    this.commentEvents.set(event, handler);
  }

  /** Registers a receiver of the counts and balances that come with each connection. */
  onBootstrap(receive: (bootstrap: GridBootstrap) => void): void {
    this.bootstrapReceivers.push(receive);
  }

  /** Runs the task now, or once the counts have arrived. */
  whenBootstrapped<R>(task: Task<R>): Promise<R> {
    return this.bootstrapped.value ? runTask(task) : this.waitingTasks.add(task);
  }

  followComment(target: CommentTarget): void {
    this.commentWatches.follow(target);
  }

  unfollowComment(target: CommentTarget): void {
    this.commentWatches.unfollow(target);
  }

  /** Without an id: whether any room is open. */
  isChatRoomOpen(roomId?: number): boolean {
    const open = this.openChatRoomId.value;
    return roomId === undefined ? open !== null : open === roomId;
  }

  /** Starts the live connection of the user who has just signed in. */
  createClients(): void {
    if (this.gridClientRef.peek()) reportLeftover('Grid');
    if (this.chatClient.peek()) reportLeftover('Chat');
    this.teardown();
    this.gridClientRef.set(
      new GridClient(this.connection, {
        userId: this.environment.signedInUserId,
        notificationEvents: this.notificationEvents,
        commentEvents: this.commentEvents,
        onNotificationsJoined: (reply) => this.receiveBootstrap(reply),
        onCommentsJoined: (channel) => this.commentWatches.onJoined(channel),
      }),
    );
    this.chatClient.set(this.makeChatClient?.(this.connection) ?? null);
    this.connection.connect();
  }

  /** Ends it when the user signs out. */
  teardown(): void {
    const clients = [this.gridClientRef.peek(), this.chatClient.peek()];
    if (clients.every((client) => client === null)) return;
    this.waitingTasks.refuseAll();
    this.connection.refuseWaitingTasks();
    for (const client of clients) client?.dispose();
    this.gridClientRef.set(null);
    this.chatClient.set(null);
    this.connection.disconnect();
  }

  override onForeground(): void {
    this.connection.hydrate();
  }

  override onBackground(): void {
    this.connection.dehydrate();
  }

  private receiveBootstrap({ response }: PushResponse): void {
    gridLogger.info('Received bootstrap.');
    const bootstrap = readGridBootstrap(response);
    for (const receive of this.bootstrapReceivers) receive(bootstrap);
    this.bootstrapped.set(true);
    this.waitingTasks.runAll();
  }
}

function reportLeftover(name: 'Grid' | 'Chat'): void {
  gridLogger.severe(
    `${name} client was already defined when creating a new one.`,
    new Error(`${name} client already initialized`),
  );
}

/** A version 4 UUID. */
function randomUuid(random: Random): string {
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (digit) => {
    const value = Math.floor(random() * 16);
    return (digit === 'x' ? value : (value & 3) | 8).toString(16);
  });
}
