/*
 * Features say what they listen to (`onNotificationEvent`, `onCommentEvent`, `onBootstrap`). Many
 * can listen to one event, and who comes late is told the counts and balances as they are now;
 * what has to wait for them queues with `whenBootstrapped`. The connection is there while
 * somebody is signed in (`SessionGridService`), and each new socket gets new channels. In
 * browsers a worker holds the socket, since ten thousand messages would leave the page no time to
 * draw. `npm run soak:socket` throws trouble at it.
 */

import { defineHook } from '@/core/hook';
import { EventEmitter } from '@/core/reactions';
import { Ref } from '@/core/ref';
import { AppService } from '@/core/services';
import { openRoomId } from '@/models/chat/openRoom';
import type { Random } from '../backoff';
import type { PushResponse } from '../phoenix/push';
import { runTask, type Task, TaskQueue } from '../taskQueue';
import { type GridBootstrap, readGridBootstrap } from './bootstrap';
import { type GridEventListener, GridEvents } from './channel';
import { GridClient } from './client';
import { type CommentTarget, CommentWatches } from './commentWatches';
import { GridConnection, type GridConnectionClient, type GridEnvironment } from './connection';
import { gridLogger } from './logger';

/** A client that lives from sign-in to sign-out. */
export interface SessionClient extends GridConnectionClient {
  dispose(): void;
}

/** Chat lives on the same connection, but its code comes later; null while there is no chat. */
export const loadChatClient =
  defineHook<() => Promise<((connection: GridConnection) => SessionClient) | null>>(
    'loadChatClient',
  );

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

  private readonly gridClientRef = new Ref<GridClient | null>(null);
  private readonly taskQueue = new TaskQueue();
  private readonly notificationEvents = new GridEvents();
  private readonly commentEvents = new GridEvents();
  private readonly bootstraps = new EventEmitter<GridBootstrap>();
  /** The signed-in user's last one, with what was learned since. */
  private lastBootstrap: GridBootstrap | null = null;
  private readonly commentWatches = new CommentWatches();

  constructor(private readonly environment: GridEnvironment) {
    super();
    this.clientId = randomUuid(environment.random);
    this.connection = new GridConnection(environment);
    this.connection.addClient({
      // Starts chat again with each connection: its code may not have arrived the last time.
      onConnected: () => void this.startChat(),
      onDisconnected: () => this.bootstrapped.set(false),
    });
  }

  get gridClient(): GridClient | null {
    return this.gridClientRef.value;
  }

  /** Listens to one event of the signed-in user's notification channel, until told to stop. */
  onNotificationEvent(event: string, listener: GridEventListener): () => void {
    return this.notificationEvents.listen(event, listener);
  }

  /** Listens to one event about the comments that are being watched, until told to stop. */
  onCommentEvent(event: string, listener: GridEventListener): () => void {
    return this.commentEvents.listen(event, listener);
  }

  /**
   * Listens to the counts and balances that come with each connection, until told to stop. Who
   * comes later is told at once how they stand now.
   */
  onBootstrap(listener: (bootstrap: GridBootstrap) => void): () => void {
    const subscription = this.bootstraps.subscribe(listener);
    if (this.lastBootstrap) listener(this.lastBootstrap);
    return () => subscription.cancel();
  }

  /**
   * Runs each time that a lost connection is there again, until told to stop: nobody has told what
   * happened meanwhile.
   */
  onReconnected(listener: () => void): () => void {
    let wasConnected = false;
    return this.onBootstrap(() => {
      if (wasConnected) listener();
      wasConnected = true;
    });
  }

  /**
   * Keeps the last bootstrap up to date when a count or balance changes, for those who read it
   * later.
   */
  amendBootstrap(amend: (bootstrap: GridBootstrap) => Partial<GridBootstrap>): void {
    const last = this.lastBootstrap;
    if (last) this.lastBootstrap = { ...last, ...amend(last) };
  }

  /** Runs the task now, or once the counts have arrived. */
  whenBootstrapped<R>(task: Task<R>): Promise<R> {
    return this.bootstrapped.value ? runTask(task) : this.taskQueue.add(task);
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
    void this.startChat();
    this.connection.connect();
  }

  /** Ends it when the user signs out. */
  teardown(): void {
    const clients = [this.gridClientRef.peek(), this.chatClient.peek()];
    if (clients.every((client) => client === null)) return;
    this.taskQueue.refuseAll();
    this.connection.refuseTaskQueue();
    for (const client of clients) client?.dispose();
    this.gridClientRef.set(null);
    this.chatClient.set(null);
    this.lastBootstrap = null;
    this.connection.disconnect();
  }

  override onForeground(): void {
    this.connection.hydrate();
  }

  override onBackground(): void {
    this.connection.dehydrate();
  }

  private async startChat(): Promise<void> {
    const client = this.gridClientRef.peek();
    if (!client || this.chatClient.peek()) return;
    try {
      const makeChatClient = await loadChatClient();
      if (!makeChatClient || this.gridClientRef.peek() !== client || this.chatClient.peek()) return;
      const chat = makeChatClient(this.connection);
      this.chatClient.set(chat);
      if (this.connection.connected.peek()) chat.onConnected?.();
    } catch (error) {
      gridLogger.severe('Could not start the chat.', error);
    }
  }

  private receiveBootstrap({ response }: PushResponse): void {
    gridLogger.info('Received bootstrap.');
    const bootstrap = readGridBootstrap(response);
    this.lastBootstrap = bootstrap;
    try {
      this.bootstraps.emit(bootstrap);
    } catch (error) {
      gridLogger.severe('A listener failed on the bootstrap.', error);
    }
    this.bootstrapped.set(true);
    this.taskQueue.runAll();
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
