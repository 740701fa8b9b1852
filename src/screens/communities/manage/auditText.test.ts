/*
 * Checks how audit steps are turned into sentences and how their reasons are found. Each case
 * registers an activity item as the server would send it, then compares the segments, flattened to
 * one marked string, with the expected text. The model service is registered before each test
 * because the items are made through it.
 */
import { registerService } from '@/core/services';
import { CommunityActivityItemModel, ModelService } from '@/models';
import { auditReason, auditSegments } from './auditText';

beforeEach(() => {
  registerService(new ModelService());
});

/**
 * Counts up across all tests, so no two items made by `itemOf` share an id and get mixed up in the
 * model registry.
 */
let lastId = 0;
/**
 * Objects are turned into JSON, the form in which the model holds its extra data; a string goes in
 * unchanged, which allows for malformed input.
 */
const itemOf = (type: string, extra: object | string = {}) =>
  CommunityActivityItemModel.register({
    id: ++lastId,
    type,
    extra_data: typeof extra === 'string' ? extra : JSON.stringify(extra),
  }).value;

const marks = { strong: '*', normal: '', italic: '_' };
/**
 * Segments come without outer spaces, so joining them with one space restores the sentence and the
 * marks show each segment's kind.
 */
const read = (item: CommunityActivityItemModel) =>
  auditSegments(item)
    .map(({ kind, text }) => marks[kind] + text + marks[kind])
    .join(' ');

test.each([
  ['community/created', {}, '*Created* this awesome community'],
  ['post/feature', { 'in-channel': 'runs' }, '*Featured* a post in the channel _runs_'],
  ['post/move', { 'to-channel': 'runs' }, '*Moved* a post to the channel _runs_'],
  ['mod/remove', {}, '*Removed* a moderator from this community'],
  [
    'mod/remove',
    { role: 'moderator' },
    '*Removed* a moderator with the role _moderator_ from this community',
  ],
  ['competition/entry/give-award', {}, '*Awarded* the _[Unknown]_ award to an entry'],
  [
    'competition/voting/set-active',
    { 'is-active': true },
    '*Activated* voting for a jam in this community',
  ],
  ['competition/voting/set-active', {}, '*Deactivated* voting for a jam in this community'],
])('%s %j reads "%s"', (type, extra, text) => {
  expect(read(itemOf(type, extra))).toBe(text);
});

test('a reason is read from a block or from what the step knows', () => {
  expect(auditReason(itemOf('post/eject', { reason: 'OFF_TOPIC' }))).toBe('Off Topic');
  expect(auditReason(itemOf('post/eject', { reason: 'Too many geese' }))).toBe('Too many geese');
  expect(auditReason(itemOf('post/eject'))).toBe('');
  // Here the reason sits on the block in `action_resource` and there is no extra data. The id 99
  // stays clear of the counter, which reaches 11 in this suite.
  const item = CommunityActivityItemModel.register({
    id: 99,
    type: 'block/user',
    action_resource: { id: 5, reason: 'spam', user: { id: 7 } },
  });
  expect(auditReason(item.value)).toBe('Spam');
});
