import { isMap, type JsonMap } from '@/core/jsonTypes';
import type { Ref } from '@/core/ref';
import { Community } from './community';
import { Game } from './game';
import { asRefOf } from './store/asRefOf';
import { int, oneOfKind, oneOrNull, text, texts, time, timeOrNull } from './store/fields';
import { record } from './store/record';

/** The kinds of thing one can collaborate on. The site knows more, which the app doesn't show. */
export const collaborationKind = ({ resource }: JsonMap) =>
  resource === 'Community' || resource === 'Game' ? resource : null;

/** Somebody who helps to run a community or a game, or who was asked to. */
export class Collaborator extends record('Collaborator', {
  resource: text,
  resourceId: int,
  resourceModel: oneOfKind(collaborationKind),
  userId: int,
  status: text,
  role: text,
  perms: texts,
  addedOn: time,
  acceptedOn: timeOrNull,
  community: oneOrNull('Community'),
  user: oneOrNull('User'),
  game: oneOrNull('Game'),
}) {
  static registerListForResources(list: readonly unknown[]): Ref<Ref<Collaborator>[]> {
    return Collaborator.registerList(
      list.filter((entry) => isMap(entry) && collaborationKind(entry)),
    );
  }

  static registerNullableForResource(map: unknown): Ref<Collaborator> | null {
    return isMap(map) && collaborationKind(map) ? Collaborator.registerNullable(map) : null;
  }

  /** The community, wherever the payload had it. */
  get communityRef(): Ref<Community> | null {
    return asRefOf(Community, this.community) ?? asRefOf(Community, this.resourceModel);
  }

  get gameRef(): Ref<Game> | null {
    return asRefOf(Game, this.game) ?? asRefOf(Game, this.resourceModel);
  }
}
