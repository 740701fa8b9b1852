/*
 * Makes sample communities, channels, games and realms when the module loads, each wrapped in a
 * Ref. A small maker per kind fills in an id and a name, and pictures are assigned to the finished
 * records afterwards. The bare ones stay without a picture, to show what takes its place.
 */
import { Ref } from '@/core/ref';
import { Community, CommunityChannel, Game, Realm, Theme } from '@/models';
import { sampleItem } from './samples';

export const longName = 'The Society For Everything That Has To Do With Very Small Pictures';

/**
 * Shared by the four makers below, so no two records here get the same id, whatever their kind.
 */
let lastId = 0;

/**
 * The id is raised before the path is built, so both carry the same number: the first community
 * has id 1 and path c1. Extra fields come last and win over these.
 */
const community = (name: string, fields: object = {}) =>
  new Ref(Community.fromJson({ id: ++lastId, name, path: `c${lastId}`, ...fields }));

/** Communities of every kind, the longest name and the biggest number among them. */
export const communities = {
  pictured: community('Pixel Pals', { member_count: 12_345, is_verified: true }),
  joined: community('Jam Club', { member_count: 1, is_member: true }),
  bare: community(longName, { member_count: 123_456_789 }),
};
communities.pictured.value.thumbnail = sampleItem(150);
communities.pictured.value.header = sampleItem(30);
communities.joined.value.thumbnail = sampleItem(340);

const channel = (title: string, fields: object = {}) =>
  new Ref(CommunityChannel.fromJson({ id: ++lastId, title, ...fields }));

export const channels = {
  pictured: channel('devlogs', { display_title: 'Devlogs' }),
  bare: channel('a-channel-that-was-named-by-somebody-who-had-much-to-say'),
};
channels.pictured.value.background = sampleItem(280);

/**
 * One plain object serves as the developer of each game; its long name tries out how a line is cut
 * or wrapped.
 */
const developer = { id: 900_001, display_name: 'Studio Nine Of The Many Long Corridors' };

const game = (title: string, fields: object = {}) =>
  new Ref(Game.fromJson({ id: ++lastId, title, developer, ...fields }));

/**
 * The counts cover a plain number, a single follower, where the wording may differ, and one of
 * nine digits that tests the room.
 */
export const games = {
  pictured: game('Moth & Lantern', { follower_count: 1234 }),
  followed: game('Hop', { follower_count: 1, is_following: true }),
  bare: game(longName, { follower_count: 123_456_789 }),
};
games.pictured.value.thumbnailMediaItem = sampleItem(200);
games.followed.value.thumbnailMediaItem = sampleItem(20);

const realm = (name: string, fields: object = {}) =>
  new Ref(Realm.fromJson({ id: ++lastId, name, path: `r${lastId}`, ...fields }));

export const realms = {
  pictured: realm('Pixel Art'),
  followed: realm('Horror', { is_following: true }),
  bare: realm(longName),
};
realms.pictured.value.cover = sampleItem(260);
realms.followed.value.cover = sampleItem(0);

export const someTheme = new Ref<Theme | null>(Theme.withCustom('#ff7b00'));
