import { Game, type StoreModel, User } from '@/models';

export interface LinkField {
  label: string;
  url: string;
}

/** The website that a user or game names. */
export function linkFieldOf(model: StoreModel): LinkField | null {
  if (model instanceof User) return { label: 'Website', url: model.webSite };
  if (model instanceof Game) return { label: 'Game Website', url: model.webSite };
  return null;
}
