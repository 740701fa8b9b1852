import { registerService } from '@/core/services';
import { EmberlitPost, ModelService, User } from '@/models';
import { transport } from '@/platform/transport';
import { currentGrowl } from '@/ui/growl/showGrowlSnackbar';
import { makeReportForm } from './reportForm';
import { reportDataFor } from './reportReasons';

const send = jest.mocked(transport);
const headers = { 'content-type': ['application/json'] };
const answerWith = (payload: object) =>
  send.mockResolvedValueOnce({ status: 200, headers, text: JSON.stringify({ payload }) });
const sent = () => JSON.parse(String(send.mock.calls.at(-1)?.[0].body));

beforeEach(() => {
  registerService(new ModelService());
  send.mockReset();
});

test('a report says only what its reason asks for', async () => {
  const user = User.register({ id: 7, username: 'spammy' });
  const report = makeReportForm(reportDataFor({ user }));
  answerWith({ maxLengthDescription: 5, maxLengthSource: 9 });
  await report.form.load();
  report.chooseReason('spam');
  report.context.edit(['user/posts', 'user/bio']);
  report.chooseReason('impersonation');
  expect(report.context.value.peek()).toEqual([]);
  report.source.edit('https://elsewhere.example');
  expect(report.form.canSubmit).toBe(false);
  report.chooseReason('harassment');
  report.description.edit('too long');
  expect(report.form.canSubmit).toBe(false);
  report.description.edit('rude');

  answerWith({ success: true });
  await report.form.submit();
  expect(sent()).toEqual({
    reason: 'harassment',
    description: 'rude',
    resourceName: 'User',
    resourceId: 7,
  });
  expect(currentGrowl.peek()?.message).toBe('Successfully reported the User');
});

test('a refused report says so and keeps its text', async () => {
  const user = User.register({ id: 8 });
  const report = makeReportForm(reportDataFor({ user }));
  report.chooseReason('impersonation');
  report.source.edit('the real one');
  answerWith({ success: false, errors: { source: true } });
  await report.form.submit();
  expect(currentGrowl.peek()).toMatchObject({
    type: 'error',
    message: 'Something is wrong with the stolen source of your report.',
  });
  expect([report.source.value.peek(), report.form.dirty.peek()]).toEqual(['the real one', true]);
});

test('a post that only adults see may be explicit', () => {
  const game = { id: 1, velna_age: 3, developer: { id: 1 } };
  const reasonsFor = (post: object) =>
    reportDataFor({ post: EmberlitPost.register({ hash: 'x', user: { id: 1 }, game, ...post }) })
      .reasons.length;
  expect(reasonsFor({ id: 1, communities: [] })).toBe(5);
  expect(reasonsFor({ id: 2, communities: [], post_to_user_profile: true })).toBe(6);
});
