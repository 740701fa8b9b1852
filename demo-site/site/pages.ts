import type { IncomingMessage, ServerResponse } from 'node:http';
import type { Site } from './site.ts';

/** Pages that the app opens in a browser, by where their address begins, with what the real site has there. */
const pages: Record<string, string> = {
  '/terms': 'the Terms of Use',
  '/privacy': 'the Privacy Policy',
  '/creators': 'how creators earn money with charged stickers',
  '/help/guidelines': 'the Community Guidelines',
  '/help/': 'an article of the help center',
  '/moderate/': 'the tools of its moderators',
};

export const sitePages = Object.keys(pages);

export async function answerPage(_site: Site, req: IncomingMessage, res: ServerResponse) {
  const found = sitePages.find((start) => req.url?.startsWith(start)) ?? '';
  res.writeHead(200, { 'content-type': 'text/html; charset=utf-8' });
  res.end(
    `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width">` +
      `<title>Quorvel</title><p>On the real site, this page shows ${pages[found]}.`,
  );
}
