import { CancellationFlag } from '@/core/async';
import { Ref } from '@/core/ref';
import { Backoff, retryWithBackoff } from '../backoff';
import type { PhoenixChannel } from '../phoenix/channel';
import { PhoenixException } from '../phoenix/errors';
import { PhoenixSocket, type SocketEnvironment } from '../phoenix/socket';
import { runTask, TaskQueue } from '../taskQueue';
import { gridLogger } from './logger';
import { type GridServer, type GridServerSettings, selectServer } from './server';

const SOCKET_SETTINGS = {
  timeout: 10_000,
  heartbeatInterval: 25_000,
  reconnectDelays: [60_000],
} as const;

/** Abilities of this app beyond the first version of the live connection, as told to the site. */
const FEATURES = ['chat_member_watching'];

/** A socket that stayed open this long counts as a good one. */
const STEADY_MS = 30_000;

/** Attempts that began later than this are still in their short pauses. */
const NEW_ATTEMPT_MS = 10_000;

export interface GridEnvironment extends SocketEnvironment, GridServerSettings {
  appVersion: string;
  /** The app connects only while somebody is signed in. */
  signedInUserId: () => number | null;
  isTimedOut: () => boolean;
  /** The session token, or null where no script ever sees it and a cookie speaks for the user. */
  readAuthToken: () => Promise<string | null>;
}

/** Something that lives on the connection and starts anew with each socket. */
export interface GridConnectionClient {
  onConnected?(): void;
  onDisconnected?(): void;
  onDehydrate?(): void;
}

/** Holds one live connection open for as long as the app wants it, whatever happens to sockets. */
export class GridConnection {
  readonly connected = new Ref(false);
  /** The app is in the background, where it holds no socket. */
  readonly dehydrated = new Ref(false);
  /** Closed on purpose: nobody is signed in, so it is not opened again by itself. */
  readonly closedByUs = new Ref(true);

  private socket: PhoenixSocket | null = null;
  private flag = new CancellationFlag();
  private readonly clients = new Set<GridConnectionClient>();
  private readonly taskQueue = new TaskQueue();
  private readonly restartPauses: Backoff;
  private openedAt: number | null = null;
  private restarts = 0;
  private lastAttemptAt = 0;
  private cancelRestart = () => {};

  constructor(private readonly environment: GridEnvironment) {
    this.restartPauses = new Backoff(environment.random);
  }

  addClient(client: GridConnectionClient): () => void {
    this.clients.add(client);
    return () => this.clients.delete(client);
  }

  connect(): void {
    this.closedByUs.set(false);
    if (this.dehydrated.peek()) return;
    this.restarts = 0;
    void this.openSocket();
  }

  disconnect(): void {
    gridLogger.info('Disconnecting socket.');
    this.closedByUs.set(true);
    this.dropSocket();
  }

  dehydrate(): void {
    if (this.dehydrated.peek()) return;
    gridLogger.info('Dehydrating.');
    this.socket?.workOff();
    this.dehydrated.set(true);
    for (const client of [...this.clients]) client.onDehydrate?.();
    this.dropSocket();
  }

  hydrate(): void {
    if (!this.dehydrated.peek()) return;
    gridLogger.info('Hydrating.');
    this.dehydrated.set(false);
    if (!this.closedByUs.peek()) this.connect();
  }

  /**
   * The device has another network, or one again: goes on at once with what waits in a long pause,
   * and finds out whether the socket is still alive.
   */
  onNetworkChanged(): void {
    if (this.closedByUs.peek() || this.dehydrated.peek()) return;
    if (this.socket) this.socket.probe();
    // A device at the edge of its Wi-Fi changes again and again.
    else if (this.environment.clock.now() - this.lastAttemptAt >= NEW_ATTEMPT_MS)
      void this.openSocket();
  }

  /** Runs the task now, or once the connection is up. */
  whenConnected<R>(task: (connection: GridConnection) => R | Promise<R>): Promise<R> {
    const run = () => task(this);
    return this.connected.value ? runTask(run) : this.taskQueue.add(run);
  }

  /** Rejects the tasks that still wait for a connection, as at a sign-out. */
  refuseTaskQueue(): void {
    this.taskQueue.refuseAll();
  }

  addChannel(topic: string): PhoenixChannel {
    if (!this.socket) throw new PhoenixException();
    return this.socket.addChannel(topic);
  }

  private async openSocket(): Promise<void> {
    this.dropSocket();
    gridLogger.info('Connecting.');
    const { environment, flag } = this;
    this.lastAttemptAt = environment.clock.now();
    try {
      const server = await retryWithBackoff(flag, () => this.findServer(flag), environment);
      if (server) this.startSocket(server);
    } catch (error) {
      if (flag.cancelled) gridLogger.info('Aborted.');
      else gridLogger.severe('Error during socket connect', error);
    }
  }

  /** Null when nobody is signed in, or the account is timed out. */
  private async findServer(flag: CancellationFlag): Promise<GridServer | null> {
    const { environment } = this;
    const authToken = await environment.readAuthToken();
    flag.throwIfCanceled();
    const userId = environment.signedInUserId();
    if (userId === null || authToken === '') {
      gridLogger.warning('Not logged in, aborted connection.');
      return null;
    }
    if (environment.isTimedOut()) return null;
    gridLogger.info('Authing to server.');
    return selectServer(environment, flag, { authToken: authToken ?? '', userId });
  }

  private startSocket({ endpoint, token }: GridServer): void {
    gridLogger.info('Selected server.', { host: endpoint });
    const params = {
      token,
      qv_platform: 'app',
      qv_platform_version: this.environment.appVersion,
      ...Object.fromEntries(FEATURES.map((feature) => [`${feature}_support`, 'true'])),
    };
    const socket = new PhoenixSocket(endpoint, { ...SOCKET_SETTINGS, params }, this.environment);
    this.socket = socket;
    socket.opened.subscribe(() => {
      if (socket === this.socket) this.onOpened();
    });
    socket.failed.subscribe((error) => {
      gridLogger.warning('Got error from socket.', { error: String(error) });
    });
    socket.closed.subscribe(({ code }) => {
      if (socket === this.socket) this.onLost(code);
    });
    socket.connect();
  }

  private onOpened(): void {
    gridLogger.info('Connected to socket.');
    this.openedAt = this.environment.clock.now();
    this.connected.set(true);
    for (const client of [...this.clients]) client.onConnected?.();
    this.taskQueue.runAll();
  }

  private onLost(code: number | null): void {
    gridLogger.warning('Socket closed unexpectedly.', { code });
    gridLogger.info('Closing client.');
    const pause = this.restartPause();
    this.dropSocket();
    this.cancelRestart = this.environment.clock.after(pause, () => void this.openSocket());
  }

  /** None after a good socket; then growing ones, so that a site in trouble isn't stormed. */
  private restartPause(): number {
    const { clock } = this.environment;
    if (this.openedAt !== null && clock.now() - this.openedAt >= STEADY_MS) this.restarts = 0;
    if (this.restarts++ > 0) return this.restartPauses.next();
    this.restartPauses.reset();
    return 0;
  }

  /** Closes the socket and cancels what is under way for it; its later events are ignored. */
  private dropSocket(): void {
    this.flag.cancel();
    this.flag = new CancellationFlag();
    this.cancelRestart();
    const { socket } = this;
    this.socket = null;
    this.openedAt = null;
    this.connected.set(false);
    socket?.dispose();
    if (socket) for (const client of [...this.clients]) client.onDisconnected?.();
  }
}
