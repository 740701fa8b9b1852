/*
 * Serves a small page with two invented accounts and passes the choice to the window that opened
 * it. Picking "wren" for Google posts the token "google-wren", while Cancel carries no token and
 * posts null. The message is addressed to the page's own origin, so the opener must share it.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';

const PEOPLE = ['wren', 'otto'];

const page = (service: string) => `<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Choose an account</title>
<style>
  body { font: 16px system-ui; margin: 0; padding: 32px; background: #f4f4f8; color: #222 }
  button { display: block; width: 100%; margin: 8px 0; padding: 16px; font: inherit;
    text-align: left; border: 1px solid #ccc; border-radius: 8px; background: #fff }
</style>
<h1>Choose an account</h1>
<p>This window plays the other service's part. Nothing leaves this machine.</p>
${PEOPLE.map((name) => `<button data-token="${service}-${name}">${name}@${service}.example</button>`).join('\n')}
<button>Cancel</button>
<script>
  for (const button of document.querySelectorAll('button')) {
    button.onclick = () => opener.postMessage({ token: button.dataset.token ?? null }, origin);
  }
</script>`;

/** `/demo/sign-in/google`: stands in for the window in which people choose an account elsewhere. */
export function answerAccountChooser(req: IncomingMessage, res: ServerResponse): boolean {
  // Anchored at both ends, so a query string or any other service gives false and leaves the
  // response untouched for the caller.
  const service = /^\/demo\/sign-in\/(google|apple)$/.exec(req.url ?? '')?.[1];
  if (!service) return false;
  res.writeHead(200, { 'content-type': 'text/html; charset=utf-8' });
  res.end(page(service));
  return true;
}
