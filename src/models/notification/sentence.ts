import { Community } from '../community';
import { Game } from '../game';
import { EmberlitPost } from '../post';
import { oneLinePreview } from '../postPreview';
import { User } from '../user';
import type { NotificationModel } from './notification';

/** A piece of a notification's headline. The pieces stand one space apart. */
export interface SentencePart {
  text: string;
  isBold?: boolean;
  isItalic?: boolean;
}

export const bold = (text: string): SentencePart => ({ text, isBold: true });
export const italic = (text: string): SentencePart => ({ text, isItalic: true });

const nameOf = ({ displayName, username }: User) => `${displayName} (@${username})`;

/** The name of the one who did it. */
export function notificationSubjectName({
  subject,
  fromModel,
  toModel,
}: NotificationModel): string {
  const [from, to] = [fromModel.value, toModel.value];
  if (subject === 'actor') return from instanceof User ? nameOf(from) : 'Someone';
  if (subject === 'game' && to instanceof Game) return to.title;
  if (subject === 'community' && from instanceof Community) return from.name;
  return '';
}

/** The name of the thing that it was done to. */
export function notificationObjectName({ fromModel, toModel }: NotificationModel): string {
  const [from, to] = [fromModel.value, toModel.value];
  if (to instanceof Game) return to.title;
  if (to instanceof Community) return to.name;
  if (to instanceof EmberlitPost) return oneLinePreview(to);
  if (to instanceof User) return from instanceof User && from.id === to.id ? 'them' : nameOf(to);
  return '';
}

/** An amount of cents, with its cents only where there are any. */
export const formatSaleAmount = (cents: number): string =>
  `$${(cents / 100).toFixed(cents % 100 === 0 ? 0 : 2)}`;
