import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Profiler, type ReactNode } from 'react';
import type { JsonMap } from '@/core/jsonTypes';
import { getService, registerService } from '@/core/services';
import { ChatInviteModel, findRef, ModelService, User } from '@/models';
import { openSearchPage } from '@/pages/search';
import { transport } from '@/platform/transport';
import { AccountService } from '@/services/account/AccountService';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { KeepAwakeService } from '@/services/device/KeepAwakeService';
import { OrientationService } from '@/services/device/OrientationService';
import { ThemeService } from '@/services/ThemeService';
import { openLink as linkHook } from '@/ui/links/openLink';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { nodeTypes } from '../document/nodeKinds';
import { markTypes } from '../document/vocabulary';
import { ContentViewer } from './ContentViewer';

jest.mock('@/pages/search');

const send = jest.mocked(transport);
const openLink = jest.fn(async () => {});

beforeAll(() => {
  for (const service of [ModelService, AccountService, ThemeService, KeepAwakeService]) {
    registerService(new service());
  }
  registerService(new OrientationService());
  registerService(new ConnectivityService());
  linkHook.fill(openLink);
});
beforeEach(() => {
  openLink.mockClear();
  send.mockReset();
  send.mockResolvedValue({ status: 500, headers: {}, text: '' });
});

const documentOf = (content: unknown[], hydration: unknown[] = []) =>
  JSON.stringify({ version: '1.0.0', createdOn: 5, context: 'user-comment', content, hydration });
const text = (words: string, ...marks: JsonMap[]) => ({ type: 'text', text: words, marks });
const paragraph = (...content: unknown[]) => ({ type: 'paragraph', content });
const list = (type: string, ...items: unknown[][]) => ({
  type,
  content: items.map((content) => ({ type: 'listItem', content })),
});
const link = (words: string, href: string) => text(words, { type: 'link', attrs: { href } });

const answerOf = (payload: JsonMap) => ({
  status: 200,
  headers: { 'content-type': ['application/json'] },
  text: JSON.stringify({ payload }),
});

const draw = (children: ReactNode) => render(<AppThemeBuilder>{children}</AppThemeBuilder>);
const drawText = (...content: unknown[]) => draw(<ContentViewer content={documentOf(content)} />);

test('lists count for themselves, and bullets change with their depth', async () => {
  const item = (words: string) => paragraph(text(words));
  const inner = list('bulletList', [item('b'), list('bulletList', [item('c')])]);
  await drawText(
    list('bulletList', [item('a'), inner], [item('d')]),
    list('orderedList', [item('e')], [item('f'), list('orderedList', [item('g')])], [item('h')]),
  );
  const words = screen.getAllByText(/^([•◦]|\d\.|[a-h])$/).map(({ children }) => children.join(''));
  expect(words.join(' ')).toBe('• a ◦ b • c • d 1. e 2. f 1. g 3. h');
});

test('a spoiler keeps what it hides from taps until it is opened', async () => {
  await drawText({ type: 'spoiler', content: [paragraph(link('Read how', 'a.example'))] });
  expect(screen.queryByRole('link')).toBeNull();
  await fireEvent.press(screen.getByRole('button', { name: 'Spoiler: tap to view' }));
  await fireEvent.press(screen.getByRole('link'));
  expect(openLink).toHaveBeenCalledWith('http://a.example');
  expect(screen.queryByRole('button')).toBeNull();
});

test('text that has got into an odd place is still read', async () => {
  const cell = { type: 'tableCell', content: [paragraph(text('in a table'))] };
  const odd = [
    text('alone'),
    { type: 'table', content: [{ type: 'tableRow', content: [cell] }] },
    paragraph({ type: 'heading', content: [text('in a line')] }),
  ];
  await draw(<ContentViewer content={documentOf(odd)} />);
  for (const words of ['alone', 'in a table', 'in a line']) {
    expect(screen.getByText(words)).toBeTruthy();
  }
});

test('a text that is several things leads where the first of them does', async () => {
  const tag = { type: 'tag', attrs: { tag: 'gamedev' } };
  await drawText(
    paragraph(text('both', tag, { type: 'link', attrs: { href: 'https://b.example' } })),
    paragraph(text('#gamedev', tag)),
  );
  await fireEvent.press(screen.getByText('both'));
  expect(openLink).toHaveBeenCalledWith('https://b.example');
  expect(openSearchPage).not.toHaveBeenCalled();
  await fireEvent.press(screen.getByText('#gamedev'));
  expect(openSearchPage).toHaveBeenCalledWith('#gamedev');
});

test('a user mentioned in many texts is asked for once', async () => {
  const data = { id: 4, username: 'mila', display_name: 'Mila', img_avatar: '/mila.webp' };
  send.mockResolvedValue(answerOf({ data }));
  const mention = text('@mila', { type: 'mention', attrs: { username: 'mila' } });
  const texts = ['one', 'two', 'three'].map((words) => (
    <ContentViewer key={words} content={documentOf([paragraph(mention, text(words), mention)])} />
  ));
  await draw(texts);
  await waitFor(() => expect(screen.getAllByLabelText("Mila's profile")).toHaveLength(6));
  expect(send).toHaveBeenCalledTimes(1);
});

test('missing data is asked for again once the connection is back', async () => {
  const { online } = ConnectivityService.instance;
  await drawText({ type: 'chatInvite', attrs: { id: 9 } });
  await waitFor(() => expect(send).toHaveBeenCalled());
  await act(async () => online.set(false));
  send.mockResolvedValue(answerOf({ data: { id: 9, status: 'declined' } }));
  await act(async () => online.set(true));
  await waitFor(() => expect(screen.getByText('You declined this invite.')).toBeTruthy());
});

test('an answer that came with a text never takes back what has happened since', async () => {
  const data = { id: 8, status: 'open', room_title: 'Jam', inviter_user: null };
  const content = documentOf(
    [{ type: 'chatInvite', attrs: { id: 8 } }],
    [{ type: 'chat-invite', source: '8', data }],
  );
  const first = await draw(<ContentViewer content={content} />);
  expect(screen.getByText('Someone invited you to a group chat.')).toBeTruthy();
  await act(async () => void ChatInviteModel.register({ id: 8, status: 'declined' }));
  await first.unmount();
  await draw(<ContentViewer content={content} />);
  expect(screen.getByText('You declined this invite.')).toBeTruthy();
});

test('an invite that was answered elsewhere says so as soon as a text tells of it', async () => {
  const textThatTells = (status: string) => {
    const data = { id: 6, status, room_title: 'Jam', inviter_user: null };
    const hydration = [{ type: 'chat-invite', source: '6', data }];
    const content = documentOf([{ type: 'chatInvite', attrs: { id: 6 } }], hydration);
    return (
      <AppThemeBuilder>
        <ContentViewer content={content} />
      </AppThemeBuilder>
    );
  };
  const view = await render(textThatTells('open'));
  expect(screen.getByRole('button', { name: 'Accept' })).toBeTruthy();
  for (const status of ['accepted', 'open']) {
    await view.rerender(textThatTells(status));
    expect(screen.getByText('You accepted this invite.')).toBeTruthy();
  }
});

test('a text that comes later changes no record that is there, and leaves none after signing out', async () => {
  const store = getService(ModelService);
  const mila = User.register({ id: 4, username: 'mila', is_following: true });
  const data = { id: 4, username: 'mila', display_name: 'Mila', is_following: false };
  const mention = text('@mila', { type: 'mention', attrs: { username: 'mila' } });
  const content = documentOf([paragraph(mention)], [{ type: 'username', source: 'mila', data }]);
  const view = await draw(<ContentViewer content={content} />);
  expect(mila.peek().isFollowing).toBe(true);
  store.clear();
  await view.rerender(
    <AppThemeBuilder>
      <ContentViewer content={content} style={{ maxLines: 2 }} />
    </AppThemeBuilder>,
  );
  expect(findRef(User, 4)).toBeNull();
});

test('a picture that is said to be endless leaves room for what follows', async () => {
  const picture = { type: 'mediaItem', attrs: { id: 3, width: 300, height: 30_000_000 } };
  await drawText(picture);
  const [, aspectRatio] = /"aspectRatio":([\de.-]+)/.exec(JSON.stringify(screen.toJSON())) ?? [];
  expect(Number(aspectRatio)).toBeGreaterThan(0.1);
});

test('a text with many emojis asks for a few at a time, and is drawn a few times', async () => {
  let open = 0;
  let mostOpen = 0;
  send.mockImplementation(async ({ body }) => {
    mostOpen = Math.max(mostOpen, ++open);
    await new Promise((resolve) => setTimeout(resolve, 5));
    open--;
    const { source } = JSON.parse(body as string);
    return answerOf({
      data: { id: Number(source), img_url: `/${source}.webp`, short_name: source },
    });
  });
  const emojis = Array.from({ length: 40 }, (_, i) => ({ type: 'qvEmoji', attrs: { id: i + 1 } }));
  const onRender = jest.fn();
  await draw(
    <Profiler id="text" onRender={onRender}>
      <ContentViewer content={documentOf([paragraph(...emojis)])} />
    </Profiler>,
  );
  await waitFor(() => expect(screen.getAllByLabelText(/^\d+$/)).toHaveLength(40), {
    timeout: 10_000,
  });
  expect([mostOpen <= 6, onRender.mock.calls.length < 20]).toEqual([true, true]);
});

/** The same numbers every time, so that a failure can be looked at again. */
function random(seed: number) {
  let state = seed;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}

test('no document breaks the screen around it', async () => {
  const next = random(23);
  const pick = <T,>(items: readonly T[]) => items[Math.floor(next() * items.length)] as T;
  const oddities = [null, -1, 0, 0.5, 7, '', '..', 'x', 'youtube-video', true, [], {}, { mp4: 1 }];
  const attrs = () =>
    Object.fromEntries(
      ['id', 'type', 'source', 'width', 'height', 'media', 'href', 'username', 'tag', 'level'].map(
        (name) => [name, pick(oddities)],
      ),
    );
  const node = (depth: number): JsonMap => ({
    type: pick(nodeTypes),
    attrs: attrs(),
    text: pick(['', 'words']),
    content: depth > 0 ? Array.from({ length: 3 }, () => node(depth - 1)) : [],
    marks: next() < 0.3 ? [{ type: pick(markTypes), attrs: attrs() }] : [],
  });
  for (let i = 0; i < 60; i++) {
    const view = await drawText(node(2), node(2), paragraph(text(`last ${i}`)));
    expect(screen.getByText(`last ${i}`)).toBeTruthy();
    await view.unmount();
  }
});
