/*
 * Defines the routes for the list of one's own quests, which needs no arguments, and for a single
 * quest, which is found by its id.
 */
import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { type AddressArgs, defineRoute, idInAddress } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';

export const myQuestsRoute = defineRoute('my-quests', { toAddress: () => ({}) });
export const openMyQuestsPage = () => pushRoute(myQuestsRoute);

export interface QuestTarget {
  id?: number;
  quest?: Ref<QuestModel>;
}
export const questRoute = defineRoute<QuestTarget>('quest', {
  paths: ['/quests/{id:number}'],
  // An id in the target goes before that of a loaded quest. Reading the address gives back the id
  // only, so the page has to load the quest itself then.
  toAddress: ({ id, quest }) => ({ id: (id ?? quest?.peek().id)?.toString() }),
  fromAddress: ({ id }: AddressArgs) => (idInAddress(id) ? { id: idInAddress(id) } : null),
});
export const openQuestPage = (target: QuestTarget) => pushRoute(questRoute, target);
