import { AppState, type AppStateStatus } from 'react-native';
import { type HttpCall, transport } from '@/platform/transport';
import { AppCancelTokenException, HttpError } from './failures';
import { FileUploadRequest, FileUploadRequestState as State } from './fileUpload';

const send = jest.mocked(transport);
const photo = { name: 'owl.png', uri: 'file:///owl.png' };

/** An upload whose transfer is in the test's hands. */
async function startedUpload(file = Promise.resolve(photo)) {
  send.mockReset();
  let call: HttpCall | undefined;
  let finish: (body: string, status?: number) => void = () => {};
  let fail: (error: Error) => void = () => {};
  send.mockImplementation((sent) => {
    call = sent;
    sent.signal?.addEventListener('abort', () => fail(new Error('aborted')));
    return new Promise((resolve, reject) => {
      fail = reject;
      finish = (text, status = 200) =>
        resolve({ status, headers: { 'content-type': ['application/json'] }, text });
    });
  });
  const upload = new FileUploadRequest('/web/posts/manage/add-media/5', file, { type: 'comment' });
  const result = upload.start().catch((error) => error);
  await settle();
  return {
    ...{ upload, result, call: () => call },
    finish: (body: string, status?: number) => finish(body, status),
    fail: (error: Error) => fail(error),
  };
}

const settle = () => new Promise((resolve) => setTimeout(resolve, 0));

test('an upload goes from its first byte to the payload of the answer', async () => {
  const { upload, result, call, finish } = await startedUpload();
  const states: State[] = [];
  upload.state.addListener(() => states.push(upload.state.value));
  expect(call()?.body).toEqual({ fields: { type: 'comment' }, file: photo });

  call()?.onSendProgress?.(989, 1000);
  expect(upload.state.value).toBe(State.uploading);
  call()?.onSendProgress?.(990, 1000);
  finish('{"payload":{"mediaItems":[]}}');

  expect(await result).toEqual({ mediaItems: [] });
  expect(states).toEqual([State.processing, State.done]);
  expect(upload.sentBytes.value).toBe(1000);
  upload.cancel();
  expect(upload.state.value).toBe(State.done);
  await expect(upload.start()).rejects.toThrow('Already started file upload request.');
});

test('cancelling ends the transfer, for good', async () => {
  const { upload, result, call } = await startedUpload();
  upload.cancel();
  expect(call()?.signal?.aborted).toBe(true);
  call()?.onSendProgress?.(1000, 1000);
  expect(await result).toBeInstanceOf(AppCancelTokenException);
  expect(upload.state.value).toBe(State.canceled);
});

test('an upload canceled while its file was being made ready is never sent', async () => {
  let ready: (file: typeof photo) => void = () => {};
  const { upload, result } = await startedUpload(new Promise((resolve) => (ready = resolve)));
  expect(upload.busy.value).toBe(true);
  upload.cancel();
  ready(photo);
  expect(await result).toBeInstanceOf(AppCancelTokenException);
  expect(send).not.toHaveBeenCalled();
});

test('a failed upload is over, and says why', async () => {
  const { upload, result, fail } = await startedUpload();
  fail(new Error('offline'));
  expect(await result).toBeInstanceOf(HttpError);
  expect(upload.state.value).toBe(State.canceled);
});

describe('an upload that is cut while nobody looks at the app', () => {
  let goTo: (state: AppStateStatus) => void = () => {};
  beforeEach(() => {
    const listeners = new Set<(state: AppStateStatus) => void>();
    jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
      listeners.add(listener as never);
      return { remove: () => listeners.delete(listener as never) } as never;
    });
    goTo = (state) => {
      AppState.currentState = state;
      for (const listener of [...listeners]) listener(state);
    };
  });
  afterEach(() => goTo('active'));

  test('is sent once more when people are back', async () => {
    const { upload, result, call, fail } = await startedUpload();
    call()?.onSendProgress?.(1000, 1000);
    goTo('background');
    fail(new Error('cut'));
    await settle();
    expect(send).toHaveBeenCalledTimes(1);
    goTo('active');
    await settle();
    expect(send).toHaveBeenCalledTimes(2);
    expect(upload.state.value).toBe(State.uploading);
    fail(new Error('offline'));
    expect(await result).toBeInstanceOf(HttpError);
    expect(send).toHaveBeenCalledTimes(2);
  });

  test('is sent once more after a time-out before the site, and after no other answer', async () => {
    const { result, finish } = await startedUpload();
    const leaveAndAnswer = async (status: number) => {
      goTo('background');
      goTo('active');
      finish('', status);
      await settle();
    };
    await leaveAndAnswer(408);
    expect(send).toHaveBeenCalledTimes(2);
    await leaveAndAnswer(502);
    expect(await result).toBeInstanceOf(HttpError);
    expect(send).toHaveBeenCalledTimes(2);
  });

  test('stays away if it was canceled', async () => {
    const { upload, result } = await startedUpload();
    goTo('background');
    upload.cancel();
    goTo('active');
    expect(await result).toBeInstanceOf(AppCancelTokenException);
    expect(send).toHaveBeenCalledTimes(1);
  });
});
