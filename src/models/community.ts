/*
 * Keeps what is known of a community, along with two preset channels that are worked out from the
 * record instead of being read as fields. Each preset sits in a ref of its own that lives as long
 * as the record. When a payload is taken in, refreshDerived fills both refs again from the id and
 * the two background fields.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { keepOpenChanges } from '@/core/optimisticChange';
import { Ref } from '@/core/ref';
import type { MediaItem } from './mediaItem';
import { flag, int, many, oneOrNull, text, texts, time } from './store/fields';
import { record } from './store/record';

export type CommunityChannelPresetType = 'featured' | 'all';

/** A channel that every community has, shown beside its own ones. */
export interface CommunityPresetChannel {
  readonly communityId: number;
  readonly key: CommunityChannelPresetType;
  readonly title: string;
  readonly background: Ref<MediaItem | null>;
}

export class Community extends record('Community', {
  name: text,
  path: text,
  postPlaceholderText: text,
  descriptionContent: text,
  isVerified: flag,
  memberCount: int,
  isMember: flag,
  addedOn: time,
  /** The signed-in user's permissions here; "all" stands for every one. */
  perms: texts,
  thumbnail: oneOrNull('MediaItem'),
  header: oneOrNull('MediaItem'),
  theme: oneOrNull('Theme'),
  games: many('Game'),
  featuredBackground: oneOrNull('MediaItem'),
  allBackground: oneOrNull('MediaItem'),
  /** The block that keeps the signed-in user out. */
  userBlock: oneOrNull('UserBlock'),
}) {
  /**
   * Starts with an empty background of its own; refreshDerived later puts the community's
   * background ref in its place.
   */
  readonly featuredPresetChannel = new Ref<CommunityPresetChannel>(
    this.presetChannel('featured', new Ref<MediaItem | null>(null)),
  );
  readonly allPresetChannel = new Ref<CommunityPresetChannel>(
    this.presetChannel('all', new Ref<MediaItem | null>(null)),
  );

  protected override refreshDerived(map: JsonMap): void {
    if ('is_member' in map) keepOpenChanges(this, 'membership');
    // Both are set whatever the payload held. With { id: 5, all_background: { id: 8 } } the "all"
    // channel shows background 8 while the featured one still has null.
    this.featuredPresetChannel.set(this.presetChannel('featured', this.featuredBackground));
    this.allPresetChannel.set(this.presetChannel('all', this.allBackground));
  }

  private presetChannel(
    key: CommunityChannelPresetType,
    background: Ref<MediaItem | null>,
  ): CommunityPresetChannel {
    const title = key === 'featured' ? 'Featured' : 'All Posts';
    return { communityId: this.id, key, title, background };
  }
}
