/*
 * Runs forms, their fields and the validators against a mocked transport, so that loads and
 * submits pass through the real request code. Each test queues its answers with `answerWith` in
 * the order in which the form will ask for them. An answer's `before` runs while its request is
 * under way, which is where tests type, dispose of the form or hold a reply back. Error messages
 * end up in `growls`, and both the queue and that list are emptied before each test.
 */
import { drawErrorGrowl } from '@/core/errors';
import type { JsonMap } from '@/core/jsonTypes';
import { transport } from '@/platform/transport';
import { AppForm } from './AppForm';
import type { FormField } from './FormField';
import type { TextInputHandle } from './inputs/AppTextInput';
import {
  availabilityValidator,
  emailPattern,
  hyphenPattern,
  maxLengthValidator,
  minLengthValidator,
  patternValidator,
  requiredValidator,
  uniqueValidator,
} from './validators';

const send = jest.mocked(transport);
const growls: string[] = [];
drawErrorGrowl.fill((text) => growls.push(text));

/**
 * Serves one request only. The payload is wrapped as `{ payload }` in the JSON text, and the
 * status is given even for failures, so that the request code has to tell them apart.
 */
function answerWith(payload: JsonMap, { status = 200, before = async () => {} } = {}) {
  send.mockImplementationOnce(async () => {
    await before();
    const headers = { 'content-type': ['application/json'] };
    return { status, headers, text: JSON.stringify({ payload }) };
  });
}

beforeEach(() => {
  // A reset also drops queued answers that no request has used, which would otherwise be served to
  // the next test.
  send.mockReset();
  // Emptied in place, because the callback given to `drawErrorGrowl` keeps pushing to this same
  // array.
  growls.length = 0;
});

test('validators say what is wrong, and an empty text only when one is needed', () => {
  const taken = uniqueValidator(['home']);
  // Two foxes are four UTF-16 units, so they pass a limit of 2 only if whole characters are
  // counted. Length and pattern checks let '' through: whether a value is needed is for
  // `requiredValidator` alone to say.
  const cases: [unknown, string | null][] = [
    [requiredValidator(''), 'You must enter a value.'],
    [requiredValidator(0), 'You must enter a value.'],
    [requiredValidator({ hasContent: false }), 'You must enter a value.'],
    [requiredValidator({ hasContent: true }), null],
    [minLengthValidator(3)(''), null],
    [minLengthValidator(3)('ab'), 'Please enter a value longer than or equal to 3 characters.'],
    [maxLengthValidator(2)('🦊🦊'), null],
    [
      maxLengthValidator(5)('abcdef'),
      'Please enter a value shorter than or equal to 5 characters.',
    ],
    [patternValidator(hyphenPattern)('a b'), hyphenPattern.message],
    [patternValidator(hyphenPattern)(''), null],
    [patternValidator(/^x/)('y'), 'Input contains one or more invalid characters.'],
    [patternValidator(emailPattern)('mila@Pixel.photography'), null],
    [patternValidator(emailPattern)('mila@pixel'), emailPattern.message],
    [taken('home'), 'Looks like you already have that. Inputs must be unique.'],
  ];
  for (const [actual, expected] of cases) expect(actual).toBe(expected);
});

test('a name is asked about on submit alone, and 404 means taken', async () => {
  const form = new AppForm({ submitUrl: '/save', onSubmitSuccess: () => {} });
  const name = form.field<string>('name', {
    initialValue: 'mila',
    asyncValidators: [
      availabilityValidator({ checkPath: '/check', label: 'username', initialValue: 'mila' }),
    ],
  });
  // An edit runs the plain validators at once but not the async ones, so nothing has been sent
  // yet.
  name.edit('milo');
  expect(send).not.toHaveBeenCalled();
  answerWith({}, { status: 404 });
  await form.submit();
  expect([send.mock.calls.length, name.visibleError]).toEqual([
    1,
    'This username is already in use.',
  ]);
  // This is the saved value again, so `validate` returns before it reaches any validator. The
  // second submit therefore makes no check, and its only answer goes to the save. That nothing is
  // dirty doesn't stop `submit`.
  name.edit('mila');
  answerWith({ success: true });
  await form.submit();
  expect(send.mock.calls.map(([call]) => new URL(call.url).pathname)).toEqual([
    '/site-api/check',
    '/site-api/save',
  ]);
});

test('a value typed while the site checks the last one has to pass too', async () => {
  const form = new AppForm({ submitUrl: '/save', onSubmitSuccess: () => {} });
  const name = form.field<string>('name', {
    validators: [maxLengthValidator(8)],
    asyncValidators: [availabilityValidator({ checkPath: '/check', label: 'username' })],
  });
  const type = (text: string) => ({ before: async () => name.edit(text) });

  // The edit during the check stores an error of its own, 12 characters against a limit of 8. The
  // answer about "mila" no longer counts, and the field reports the newer error.
  name.edit('mila');
  answerWith({}, type('far too long'));
  await form.submit();
  expect(name.error.peek()).toMatch('shorter than');

  // Here the newer text passes the plain rules, so the round about "mila" succeeds. The value then
  // differs from the snapshot, which sends the form round again, and the second check refuses
  // "taken" before any save.
  name.edit('mila');
  answerWith({}, type('taken'));
  answerWith({}, { status: 404 });
  await form.submit();
  expect(name.error.peek()).toBe('This username is already in use.');
  expect(send.mock.calls.every(([call]) => call.url.endsWith('/check'))).toBe(true);
});

test('the blank that a phone adds after a name is neither checked nor sent', async () => {
  const form = new AppForm({ submitUrl: '/save', onSubmitSuccess: () => {} });
  const name = form.field<string>('name', {
    trims: true,
    validators: [patternValidator(hyphenPattern)],
  });
  name.edit('mila ');
  answerWith({ success: true });
  await form.submit();
  // Only what is checked and sent is trimmed. The field keeps the blank, so that text isn't
  // changed under the cursor.
  expect([send.mock.calls[0]?.[0].body, name.value.peek()]).toEqual([
    expect.stringMatching(/"mila"/),
    'mila ',
  ]);
  name.edit(' ');
  expect(name.error.peek()).toBe('You must enter a value.');
});

test('the save button has something to do only after a valid change', async () => {
  const form = new AppForm({
    // Can name fields that are declared further down, because it runs only once `form.load()` is
    // called.
    onLoad: ({ title }) => {
      name.load((title as string) ?? '');
      news.load(true);
    },
  });
  const news = form.field<boolean>('news');
  const name = form.field<string>('name', { validators: [maxLengthValidator(5)] });
  const tags = form.field<string[]>('tags', { initialValue: [], optional: true });
  await form.load();
  // Each step goes on from the one before. An emptied name equals the loaded '' again, so its
  // error is hidden but still blocks. A new empty list counts as unchanged because lists are
  // compared item by item, and false is a full answer for `news`, since truth values are optional
  // by default.
  const states: [() => void, boolean, string | null][] = [
    [() => {}, false, null],
    [() => name.edit('Mila'), true, null],
    [
      () => name.edit('Mila the fox'),
      false,
      'Please enter a value shorter than or equal to 5 characters.',
    ],
    [() => name.edit(''), false, null],
    [() => name.edit('Fox'), true, null],
    [() => name.load('Fox'), false, null],
    [() => tags.edit(['pixel']), true, null],
    [() => tags.edit([]), false, null],
    [() => news.edit(false), true, null],
    [() => news.edit(true), false, null],
  ];
  for (const [change, canSubmit, error] of states) {
    change();
    // Can be read right after the change: without async checks, `validate` sets the error before
    // it first gives way.
    expect([form.canSubmit, name.visibleError]).toEqual([canSubmit, error]);
  }
});

test('what the site holds keeps no save back, whatever the rules of the form, unless it is nothing', async () => {
  const form = new AppForm({ submitUrl: '/save', onSubmitSuccess: () => {} });
  const title = form.field<string>('title', { validators: [maxLengthValidator(30)] });
  const posting = form.field<string>('posting');
  const long = 'Tiny Jam 27: "It was like this when I got here"';
  title.load(long);
  posting.load('all');
  posting.edit('mods');
  // The title is 47 characters long against a limit of 30, yet passes while it equals what is
  // saved. One character more and the rule applies. An empty title is refused even when it was
  // loaded, because nothing at all doesn't count as a value that the site holds.
  const states: [() => void, boolean][] = [
    [() => {}, true],
    [() => title.edit(`${long}!`), false],
    [() => title.edit(long), true],
    [() => title.load(''), false],
    [() => title.load(long), true],
  ];
  for (const [change, canSubmit] of states) {
    change();
    expect(form.canSubmit).toBe(canSubmit);
  }
  answerWith({ success: true });
  await form.submit();
  // All fields are sent, including the title that wasn't changed.
  expect(JSON.parse(send.mock.calls[0]?.[0].body as string)).toEqual({
    title: long,
    posting: 'mods',
  });
});

test('a refused submit shows every error, also of fields nobody touched', async () => {
  const form = new AppForm({ submitUrl: '/save', onSubmitSuccess: () => {} });
  const fields = [form.field<string>('a'), form.field<string>('b')];
  // Without an initial value a field isn't validated when it is made, so there is no error yet,
  // hidden or not.
  expect(fields.map((field) => field.visibleError)).toEqual([null, null]);
  await form.submit();
  expect(fields.map((field) => field.visibleError)).toEqual(
    Array(2).fill('You must enter a value.'),
  );
  expect(send).not.toHaveBeenCalled();
});

const inputStub = (isFocused: boolean, focus = () => {}) =>
  ({ focus, isFocused: () => isFocused }) as TextInputHandle;
const goInto = ({ input }: FormField<string>) => {
  input.current = inputStub(true);
};

// The last column is how often the refused field is focused. Each of the lower three rows breaks
// one condition of `leadToError`: the cursor is where it was, the values are those of the
// snapshot, the form is on top.
test.each([
  ['leads to the first field that the site refuses', true, () => {}, 1],
  ['leaves alone who is in another input meanwhile', true, goInto, 0],
  ['leaves alone who types on meanwhile', true, (other: FormField<string>) => other.edit('b'), 0],
  ['leaves alone who has opened another page', false, () => {}, 0],
])('a submit %s', async (_what, isOnTop, meanwhile, times) => {
  const form = new AppForm({ submitUrl: '/save', onSubmitSuccess: () => {} });
  form.isOnTop = () => isOnTop;
  const other = form.field<string>('other', { initialValue: 'a' });
  // Runs within the submit, after the snapshot was taken and the focused field noted, so
  // `meanwhile` acts as a user would during the check.
  const refuse = async () => {
    meanwhile(other);
    return 'Taken.';
  };
  const name = form.field<string>('name', { initialValue: 'a', asyncValidators: [refuse] });
  name.edit('mila');
  const focus = jest.fn();
  name.input.current = inputStub(false, focus);
  await form.submit();
  expect([name.visibleError, focus.mock.calls.length]).toEqual(['Taken.', times]);
});

test('an input that was left with Enter gets the cursor back if its value is refused', async () => {
  const form = new AppForm({ submitUrl: '/save' });
  // By default a form takes itself not to be on top, and then leaves the cursor alone.
  form.isOnTop = () => true;
  let isFocused = true;
  const focus = jest.fn();
  const input = { focus, isFocused: () => isFocused } as unknown as TextInputHandle;
  form.field<string>('name').input.current = input;
  // As browsers do, right after they have told of the key.
  setTimeout(() => {
    // This timer is set before the submit starts its own `sleep(0)`, so the input has lost the
    // cursor by the time the form looks. Without that wait it would still seem focused and never
    // be focused again.
    isFocused = false;
  });
  await form.submit();
  expect(focus).toHaveBeenCalledTimes(1);
});

test('two taps send one request, and what is typed meanwhile stays unsaved', async () => {
  const form = new AppForm({
    submitUrl: '/save',
    onSubmitSuccess: (payload) => {
      slug.setValue(payload.slug as string);
      // The save itself has worked by now, so the snapshot has to be kept although this callback
      // fails.
      throw new Error('the page could not follow');
    },
  });
  const title = form.field<string>('title', { initialValue: 'old' });
  const slug = form.field<string>('slug', { initialValue: 'old' });
  title.edit('new');
  answerWith({ slug: 'new-1' }, { before: async () => title.edit('newer') });
  // The first call sets `submitting` before it waits for anything, so the second returns at once.
  await Promise.all([form.submit(), form.submit()]);
  expect(send).toHaveBeenCalledTimes(1);
  expect(JSON.parse(send.mock.calls[0]?.[0].body as string)).toEqual({ title: 'new', slug: 'old' });
  // "newer" was typed after the snapshot, so only "new" counts as saved. The slug was set from
  // code by the callback, and its new value counts as saved too.
  expect([title.isDirty, slug.isDirty, form.asksBeforeLeaving]).toEqual([true, false, true]);
  title.edit('new');
  expect(form.dirty.peek()).toBe(false);
});

// Only an explicit `success: false` is a refusal, so an empty answer saves. The refusal is
// reported from within `send`, the failure by the catch in `submit`, both with the same text.
test.each<[string, JsonMap, number, boolean, string[]]>([
  ['no "success"', {}, 200, false, []],
  [
    'a refusal',
    { success: false },
    200,
    true,
    ['Something went wrong. Check your connection and try again.'],
  ],
  ['a failure', {}, 500, true, ['Something went wrong. Check your connection and try again.']],
])('an answer with %s', async (_what, payload, status, dirty, expected) => {
  const form = new AppForm({ submitUrl: '/save', onSubmitSuccess: () => {} });
  form.field<string>('a').edit('b');
  answerWith(payload, { status });
  await form.submit();
  expect([form.dirty.peek(), form.submitting.peek(), growls]).toEqual([dirty, false, expected]);
});

test('a failed load can be tried again, and one that ends after its page is gone changes nothing', async () => {
  const onLoad = jest.fn();
  const form = new AppForm({ loadUrl: '/load', onLoad: (payload) => onLoad(payload) });
  answerWith({}, { status: 500 });
  await form.load();
  expect([form.loaded.peek(), form.errorController.issue.peek()]).toEqual([
    false,
    'generalConnection',
  ]);
  answerWith({ a: 1 });
  await form.errorController.retry();
  expect([form.loaded.peek(), form.errorController.issue.peek()]).toEqual([true, null]);
  // Has to be disposed of while the request runs, because `load` marks the form as alive again
  // when it starts.
  answerWith({ a: 2 }, { before: async () => form.dispose() });
  await form.load();
  expect(onLoad.mock.calls).toEqual([[{ a: 1 }]]);
});

test.each([200, 500])(
  'a try that hangs until a later one has worked changes nothing: %s',
  async (status) => {
    const form = new AppForm({ loadUrl: '/load', onLoad: ({ name }) => field.load(String(name)) });
    const field = form.field<string>('name');
    const { retryNow, issue } = form.errorController;
    answerWith({}, { status: 500 });
    await form.load();

    let goOn = () => {};
    const hanging = new Promise<void>((resolve) => {
      goOn = resolve;
    });
    // This is the second load and hangs, while the next retry becomes the third and ends first.
    // When the second goes on, it is no longer the latest, so neither its value nor its error may
    // touch the form.
    answerWith({ name: 'old' }, { status, before: () => hanging });
    const first = retryNow();
    answerWith({ name: 'new' });
    await retryNow();
    field.edit('typed');
    goOn();
    await first;
    expect([field.value.peek(), form.loaded.peek(), issue.peek()]).toEqual(['typed', true, null]);
  },
);

// `found` is what the site says when asked afterwards, and `saved` holds the keys of the payload
// that reaches `onSubmitSuccess`. After a good answer nobody asks, so the last row gives "name"
// and not "id".
test.each<[string, status: number, answer: JsonMap, found: JsonMap | null, saved: string[]]>([
  ['a lost answer to a save that was taken', 502, {}, { id: 1 }, ['id']],
  ['a lost answer to one that was not', 502, {}, null, []],
  ['a refusal that is the second answer', 200, { success: false }, { id: 1 }, ['id']],
  ['a refusal', 200, { success: false }, null, []],
  ['a good answer', 200, { name: 'x' }, { id: 1 }, ['name']],
])('%s', async (_, status, answer, found, saved) => {
  let told: string[] = [];
  const form = new AppForm({
    submitUrl: '/save',
    findAnswer: async () => found,
    onSubmitSuccess: (payload) => {
      told = Object.keys(payload);
    },
  });
  answerWith(answer, { status });
  await form.submit();
  // What was saved brings no message; what wasn't brings exactly one.
  expect([told, growls.length]).toEqual([saved, saved.length === 0 ? 1 : 0]);
});
