import { HttpError } from '@/core/failures';
import { registerService } from '@/core/services';
import { ModelService } from '@/models';
import { transport } from '@/platform/transport';
import { SupportersDashboard } from './SupportersDashboard';

test('thanks to everyone whose answer got lost are asked about until they are sent', async () => {
  jest.useFakeTimers();
  registerService(new ModelService());
  const answers = [true, null, true, false];
  let looks = 0;
  jest.mocked(transport).mockImplementation(async ({ url, body }) => {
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
  expect(looks).toBe(answers.length);
});
