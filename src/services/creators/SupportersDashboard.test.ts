/*
 * Runs the dashboard on fake timers against a mocked transport that plays the site. One test loses
 * the answer to the sending request and follows the polling to its end; the other pages through 60
 * supporters and checks that thanks reach the rows without shortening the list.
 */
import { HttpError } from '@/core/failures';
import { registerService } from '@/core/services';
import { siteAnswer } from '@/core/testing';
import { ModelService, SupporterMessageModel } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { transport } from '@/platform/transport';
import { SupportersDashboard } from './SupportersDashboard';

test('thanks to everyone whose answer got lost are asked about until they are sent', async () => {
  jest.useFakeTimers();
  registerService(new ModelService());
  // One entry for each look, in order; null makes that look throw. The first look follows the lost
  // answer at once and the others come from the 5 s timer, so a failed look must not stop the
  // timer.
  const answers = [true, null, true, false];
  let looks = 0;
  jest.mocked(transport).mockImplementation(async ({ url, body }) => {
    // The closing brace tells a look from a first page, which asks for isSending too but with
    // canSendAll behind it.
    const isLook = String(body).includes('"isSending":true}');
    const isSending = isLook ? answers[looks++] : false;
    if (url.endsWith('send_all') || isSending === null) throw new HttpError('No answer');
    const text = JSON.stringify({ payload: { isSending, actions: [] } });
    return { status: 200, headers: { 'content-type': ['application/json'] }, text };
  });
  const dashboard = new SupportersDashboard();
  await dashboard.thankEveryone();
  expect(dashboard.isSending.peek()).toBe(true);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(dashboard.isSending.peek()).toBe(false);
  // A minute has room for twelve ticks, yet the count stays at 4 because the false answer stops
  // the timer.
  expect(looks).toBe(answers.length);
});

test('thanks leave the list as long as it was, and stand in all of its rows', async () => {
  jest.useFakeTimers();
  registerService(new ModelService());
  const thanks = (id: number) => ({ id, from_user: { id: 1 }, sent_on: 1, content: '' });
  const actions = Array.from({ length: 60 }, (_, i) => {
    return { id: i + 1, user: { id: 2 }, added_on: 1000 - i, message: {} };
  });
  jest.mocked(transport).mockImplementation(async ({ url, body }) => {
    if (url.endsWith('send_all')) {
      for (const action of actions) action.message = thanks(action.id);
      return siteAnswer({ success: true });
    }
    // A first page sends no pos, and a look sends no actions at all; both then start from the top.
    const { pos = Number.POSITIVE_INFINITY } = JSON.parse(String(body))._fields.actions ?? {};
    const page = actions.filter(({ added_on }) => added_on < pos).slice(0, 25);
    return siteAnswer({ success: true, actions: page });
  });
  const dashboard = new SupportersDashboard();
  const list = dashboard.actions;
  await list.refresh();
  await list.loadMore();
  await list.loadMore();
  const thanked = () => list.items.peek().map((it) => presentRef(it.peek().message) !== null);

  // Index 52 holds id 53, which lies in the third page of 25.
  const late = list.items.peek()[52];
  if (!late) throw new Error('The list is too short.');
  await dashboard.showThanks(late, SupporterMessageModel.register(thanks(53)));
  expect(thanked()).toEqual(actions.map(({ id }) => id === 53));
  await dashboard.thankEveryone();
  // The look at 5 s gets an answer without isSending, which counts as finished. The rows further
  // down are then read again from the ends of rows 25 and 50.
  await jest.advanceTimersByTimeAsync(6000);
  expect(thanked()).toEqual(actions.map(() => true));
});
