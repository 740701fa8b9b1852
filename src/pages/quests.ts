import type { Ref } from '@/core/ref';
import type { QuestModel } from '@/models';
import { type AddressArgs, defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';

export const myQuestsRoute = defineRoute('my-quests', { toAddress: () => ({}) });
export const openMyQuestsPage = () => pushRoute(myQuestsRoute);

export interface QuestTarget {
  id?: number;
  quest?: Ref<QuestModel>;
}
export const questRoute = defineRoute<QuestTarget>('quest', {
  toAddress: ({ id, quest }) => ({ id: (id ?? quest?.peek().id)?.toString() }),
  fromAddress: ({ id }: AddressArgs) => ({ id: Number(id) }),
});
export const openQuestPage = (target: QuestTarget) => pushRoute(questRoute, target);
