/*
 * Checks that phones hand over a file by its address, while browsers read its content first. The
 * phone cases pass the result of `uploadFileFromPath` through the real `transport` and look at the
 * form parts that a fake XMLHttpRequest catches. The browser case calls the web variant directly,
 * with `fetch` mocked.
 */
import { uploadFileFromPath } from './localFile';

const { transport } = jest.requireActual<typeof import('./transport')>('./transport');
const inBrowsers = jest.requireActual<typeof import('./localFile')>('./localFile.web.ts');

/** Sends a form as phones do, which hand its parts to the system. */
async function sentParts(file: Awaited<ReturnType<typeof uploadFileFromPath>>): Promise<object[]> {
  let parts: object[] = [];
  class Wire {
    onload = () => {};
    open() {}
    getAllResponseHeaders = () => '';
    send(form: { getParts(): object[] }) {
      parts = form.getParts();
      // Nothing goes over a network: the load is reported at once, after the parts are kept.
      this.onload();
    }
  }
  // `getParts` belongs to React Native's FormData; the standard one has none.
  const FormData = jest.requireActual('react-native/Libraries/Network/FormData').default;
  Object.assign(globalThis, { XMLHttpRequest: Wire, FormData });
  const body = { fields: {}, file };
  await transport({ url: '/', method: 'POST', headers: {}, body, timeoutMs: null });
  return parts;
}

test.each([
  ['/photos/owl.final.PNG', 'file:///photos/owl.final.PNG', 'image/png'],
  ['content://media/owl.mp4', 'content://media/owl.mp4', 'video/mp4'],
  ['file:///photos/owl', 'file:///photos/owl', 'application/octet-stream'],
])('phones send %s by its address, and say what it is', async (path, uri, type) => {
  const [part] = await sentParts(await uploadFileFromPath(path));
  // The greedy pattern cuts through the last slash, so '/photos/owl.final.PNG' must be named
  // 'owl.final.PNG'.
  expect(part).toMatchObject({ uri, type, name: path.replace(/.*\//, '') });
});

test('browsers send the content of a file', async () => {
  const content = new Blob(['hoot']);
  const answer = { blob: async () => content } as Response;
  const asked = jest.spyOn(globalThis, 'fetch').mockResolvedValue(answer);
  const file = await inBrowsers.uploadFileFromPath('blob:http://site/owl');
  expect(file).toEqual({ name: 'owl', blob: content });
  expect(asked).toHaveBeenCalledWith('blob:http://site/owl');
});
