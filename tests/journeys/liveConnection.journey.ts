import type { Page, WebSocket } from '@playwright/test';
import { expect, faults, signIn, test } from './journey.ts';

type Frame = [string | null, string | null, string, string, unknown];

/** The live connections that the page opens, with the topics that it joins on them. */
function followSockets(page: Page) {
  const sockets: { socket: WebSocket; joined: string[] }[] = [];
  page.on('websocket', (socket) => {
    const entry = { socket, joined: [] as string[] };
    sockets.push(entry);
    socket.on('framesent', ({ payload }) => {
      const [, , topic, event] = JSON.parse(String(payload)) as Frame;
      if (event === 'phx_join') entry.joined.push(topic);
    });
  });
  return sockets;
}

const standing = ['notifications:1', 'comment'];

test('whoever is signed in is connected, also after the connection was lost', async ({ page }) => {
  const sockets = followSockets(page);
  await signIn(page, 'demo');
  await page.goto('/');
  await expect.poll(() => sockets.map(({ joined }) => joined)).toEqual([standing]);
  await faults(page, { match: 'socket', socket: 'cut', times: 1 });
  await expect.poll(() => sockets.map(({ joined }) => joined)).toEqual([standing, standing]);
  expect(sockets.map(({ socket }) => socket.isClosed())).toEqual([true, false]);
});

test('nobody is connected who is not signed in', async ({ page }) => {
  const sockets = followSockets(page);
  await page.goto('/');
  await page.waitForLoadState('networkidle');
  expect(sockets).toEqual([]);
});
