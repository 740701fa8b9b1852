/*
 * `shownCommunity` is the one whose page is on top, and `findOpenCommunity` finds the one that
 * lies anywhere below. Pages that belong to a community stand in a `CommunityPageFrame`, in its
 * colors.
 */

import { apiPath, apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { type Community, CommunityChannel, Game, User } from '@/models';
import { FeedContext } from '@/services/feeds/FeedContext';
import { FeedController, type FeedSort } from '@/services/feeds/FeedController';
import { openingParts, readCommunity } from './communityFields';

/** Stands for the community's best posts, where a channel's id would stand. */
export const FRONTPAGE = -1;

type Channels = readonly Ref<CommunityChannel>[];

interface OpeningOptions {
  /** The path of the channel to begin with. */
  channel?: string;
  /** The site's answer, if it was read already to find the community. */
  answer?: JsonMap;
}

/**
 * All that an open community page knows. What changes the community's channels changes them here,
 * so that the page below needs no new load.
 */
export class OpenCommunity {
  /** Those that aren't archived. */
  readonly channels = new Ref<Channels>([]);
  readonly archivedChannels = new Ref<Channels>([]);
  readonly hasArchivedChannels = new Ref(false);
  readonly selectedId = new Ref(FRONTPAGE);
  /** By channel; each is made when it is first looked at. */
  readonly feeds = new Ref<ReadonlyMap<number, FeedController>>(new Map());

  readonly knownMembers = new Ref<readonly Ref<User>[]>([]);
  readonly knownMemberCount = new Ref(0);
  readonly isLoaded = new Ref(false);
  /** The owner, then those who help; null until they are known. */
  readonly staff = new Ref<readonly Ref<User>[] | null>(null);
  readonly games = new Ref<readonly Ref<Game>[]>([]);

  readonly errors = new ErrorController(() => this.load());
  readonly staffErrors = new ErrorController(() => this.loadStaff());
  /** The path of the channel to show once the channels are known. */
  private wanted: string | undefined;
  private answer: JsonMap | undefined;

  constructor(
    readonly community: Ref<Community>,
    { channel, answer }: OpeningOptions = {},
  ) {
    this.wanted = channel;
    this.answer = answer;
  }

  /** Reads the page, or reads it again; what is there stays when that fails. */
  readonly load = async (): Promise<void> => {
    const { id } = this.community.peek();
    if (this.wanted === undefined) this.select(this.selectedId.peek());
    try {
      const answer = this.answer ?? (await readCommunity(id, ...openingParts));
      this.answer = undefined;
      this.takeIn(answer);
      this.errors.issue.set(null);
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.isLoaded.peek());
      return;
    }
    void apiRequest(apiPath`/mobile/community/mark-viewed/${id}`, { data: {} }).catch(() => {});
    await this.loadStaff();
  };

  readonly loadStaff = async (): Promise<void> => {
    try {
      const { id } = this.community.peek();
      const answer = await readCommunity(id, 'owner', 'collaboratorUsers', 'games');
      const owner = User.registerNullable(answer.owner);
      const helpers = User.registerList(getPayloadList(answer.collaboratorUsers)).peek();
      this.games.set(Game.registerList(getPayloadList(answer.games)).peek());
      this.staff.set(owner ? [owner, ...helpers] : helpers);
      this.staffErrors.issue.set(null);
    } catch (error) {
      this.staffErrors.setUnlessLoaded(error, this.staff.peek() !== null);
    }
  };

  /** The path of the selected channel; undefined for the frontpage. A tracked read. */
  get channelPath(): string | undefined {
    const id = this.selectedId.value;
    if (!this.isLoaded.value) return this.wanted;
    return this.tiles.find((channel) => channel.peek().id === id)?.peek().title;
  }

  select(id: number): void {
    this.selectedId.set(id);
    if (!this.feeds.peek().has(id)) this.openFeed(id);
  }

  /** Goes to the channel of that path, or to the frontpage when none has a tile. */
  selectChannel(path: string): void {
    if (!this.isLoaded.peek()) {
      this.wanted = path;
      return;
    }
    const channel = this.tiles.find((it) => it.peek().title === path);
    this.select(channel?.peek().id ?? FRONTPAGE);
  }

  /**
   * Goes from the frontpage to the channel of a new post. The frontpage only shows posts that the
   * community's team chose.
   */
  leaveFrontpage(path: string): void {
    if (this.selectedId.peek() === FRONTPAGE) this.selectChannel(path);
  }

  sortBy(sort: FeedSort): void {
    const id = this.selectedId.peek();
    if (this.feeds.peek().get(id)?.sort !== sort) this.openFeed(id, sort);
  }

  /** The channels that have a tile, which game jams don't. A tracked read. */
  get tiles(): Channels {
    return this.channels.value.filter(({ value }) => value.type !== 'competition');
  }

  setChannels(channels: Channels): void {
    this.channels.set(channels);
    this.leaveMissingChannel();
    // Posts are read by the names of their community and channel, and somebody may have changed one.
    for (const [id, feed] of this.feeds.peek()) {
      if (!feed.context.equals(FeedContext.community(...this.placeOf(id)))) this.closeFeed(id);
    }
  }

  setArchivedChannels(channels: Channels): void {
    this.archivedChannels.set(channels);
    this.hasArchivedChannels.set(channels.length > 0);
  }

  /** Puts a channel where it belongs after it was made, changed, archived or restored. */
  placeChannel(channel: Ref<CommunityChannel>): void {
    const { id, isArchived } = channel.peek();
    const [to, from] = isArchived
      ? [this.archivedChannels, this.channels]
      : [this.channels, this.archivedChannels];
    from.set(without(from.peek(), id));
    if (!to.peek().some((it) => it.peek().id === id)) to.set([...to.peek(), channel]);
    this.hasArchivedChannels.set(this.archivedChannels.peek().length > 0);
    this.closeFeed(id);
    this.leaveMissingChannel();
  }

  /** Removes a channel. If its posts went to another one, that is read anew. */
  dropChannel(id: number, movedTo?: number): void {
    this.setChannels(without(this.channels.peek(), id));
    this.setArchivedChannels(without(this.archivedChannels.peek(), id));
    this.closeFeed(id);
    if (movedTo !== undefined) void this.feeds.peek().get(movedTo)?.reload();
  }

  close(): void {
    for (const feed of this.feeds.peek().values()) feed.detach();
    this.feeds.set(new Map());
  }

  private takeIn(answer: JsonMap): void {
    this.hasArchivedChannels.set(answer.hasArchivedChannels === true);
    this.knownMembers.set(User.registerList(getPayloadList(answer.knownMembers)).peek());
    this.knownMemberCount.set(getIfType(answer.knownMemberCount, payloadTypes.int) ?? 0);
    this.setChannels(CommunityChannel.registerList(getPayloadList(answer.channels)).peek());
    this.isLoaded.set(true);
    const { wanted } = this;
    this.wanted = undefined;
    if (wanted !== undefined) this.selectChannel(wanted);
  }

  private leaveMissingChannel(): void {
    const id = this.selectedId.peek();
    const isThere = this.tiles.some((channel) => channel.peek().id === id);
    if (id !== FRONTPAGE && !isThere) this.select(FRONTPAGE);
  }

  /** How the site calls the posts of a channel: the channel's name, and that of the community. */
  private placeOf(id: number): [channel: string, path: string] {
    const channel = this.channels.peek().find((it) => it.peek().id === id);
    return [channel?.peek().title ?? 'featured', this.community.peek().path];
  }

  private openFeed(id: number, sort?: FeedSort): void {
    // The site chooses what the frontpage shows first, until somebody sorts it.
    const choice = id === FRONTPAGE && !sort && { 'frontpage-feed-type': 'featured-hot' };
    const [channel, path] = this.placeOf(id);
    const feed = FeedController.forCommunity(path, channel, {
      sort,
      ...(choice && { extraQuery: choice }),
    });
    const feeds = this.feeds.peek();
    feeds.get(id)?.detach();
    this.feeds.set(new Map(feeds).set(id, feed));
  }

  /** It is read again when it is next looked at, which may be now. */
  private closeFeed(id: number): void {
    const feeds = new Map(this.feeds.peek());
    feeds.get(id)?.detach();
    feeds.delete(id);
    this.feeds.set(feeds);
    if (this.selectedId.peek() === id) this.select(id);
  }
}

const without = (channels: Channels, id: number) =>
  channels.filter((channel) => channel.peek().id !== id);
