/*
 * Declares the quests page; an empty object, unlike null, gives it an address.
 */
import { defineRoute } from './defineRoute';
import { pushRoute } from './pushRoute';

export const myQuestsRoute = defineRoute('my-quests', { toAddress: () => ({}) });
export const openMyQuestsPage = () => pushRoute(myQuestsRoute);
