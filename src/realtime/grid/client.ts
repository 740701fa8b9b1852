/*
 * Gives the signed-in user a notification and a comment channel on each socket. The client
 * registers with the connection, which calls it when a socket opens or is dropped. Channels belong
 * to one socket, so they are made anew and forgotten with it, while the event listeners in the
 * hooks outlast them.
 */
import type { PushResponse } from '../phoenix/push';
import { GridChannel, type GridEvents } from './channel';
import type { GridConnection, GridConnectionClient } from './connection';
import { gridLogger } from './logger';

export interface GridClientHooks {
  /**
   * Asked at each opening, so the topic follows whoever is signed in then.
   */
  userId: () => number | null;
  notificationEvents: GridEvents;
  commentEvents: GridEvents;
  /**
   * Runs for every join, also when a channel joins again on the same socket.
   */
  onNotificationsJoined: (reply: PushResponse) => void;
  onCommentsJoined: (channel: GridChannel) => void;
}

/** The signed-in user's two standing channels; each new socket gets them anew. */
export class GridClient implements GridConnectionClient {
  notificationChannel: GridChannel | null = null;
  commentChannel: GridChannel | null = null;
  private readonly leaveConnection: () => void;

  constructor(
    private readonly connection: GridConnection,
    private readonly hooks: GridClientHooks,
  ) {
    // Registering doesn't replay an opening: a client added to an open connection waits for the
    // next socket.
    this.leaveConnection = connection.addClient(this);
  }

  onConnected(): void {
    const { connection, hooks } = this;
    const userId = hooks.userId();
    if (userId === null) return;
    const notifications = new GridChannel(
      connection,
      `notifications:${userId}`,
      hooks.notificationEvents,
    );
    const comments = new GridChannel(connection, 'comment', hooks.commentEvents);
    // Both fields are set before joining, so the join hooks already find them.
    this.notificationChannel = notifications;
    this.commentChannel = comments;
    join(notifications, hooks.onNotificationsJoined);
    join(comments, () => hooks.onCommentsJoined(comments));
  }

  onDisconnected(): void {
    this.notificationChannel = null;
    this.commentChannel = null;
  }

  dispose(): void {
    gridLogger.info('Disposing grid client.');
    this.leaveConnection();
    // Once it has left, the connection no longer calls this, so the channels are cleared by hand.
    this.onDisconnected();
  }
}

function join(channel: GridChannel, onJoined: (reply: PushResponse) => void): void {
  channel
    .join({
      onJoined,
      onJoinFailed: ({ status }) => channel.logger.warning('Could not join.', { status }),
    })
    // The connection went first; the next one joins again.
    .catch(() => {});
}
