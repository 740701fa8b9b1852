// Opens the app on this machine: `app.ts develop`, `app.ts preview` or `app.ts phone`, which also
// builds it for a phone: `app.ts phone android`, `app.ts phone ios`.
import { spawn } from 'node:child_process';
import { networkInterfaces } from 'node:os';
import { buildApp, isBuildStale, serveBuiltApp } from './builtApp.ts';
import { startDevelopmentApp } from './developmentApp.ts';
import { startGateway } from './gateway.ts';

const [mode, phone] = process.argv.slice(2);
/** Where a newly built app asks for its code; React Native comes to iOS compiled, with this port in it. */
const PHONE_PORT = 8081;
const port = phone ? PHONE_PORT : Number(process.env.PORT ?? 8080);

function networkAddress() {
  const addresses = Object.values(networkInterfaces()).flat();
  const own = addresses.find((address) => address?.family === 'IPv4' && !address.internal);
  if (!own) throw new Error("This machine isn't on a network, so no phone can reach it.");
  return own.address;
}

function openBrowser(url: string) {
  const opener = { darwin: 'open', win32: 'explorer' }[process.platform as string] ?? 'xdg-open';
  const hasScreen =
    process.platform !== 'linux' || process.env.DISPLAY || process.env.WAYLAND_DISPLAY;
  if (!process.stdout.isTTY || !hasScreen) return;
  spawn(opener, [url], { stdio: 'ignore', detached: true })
    .on('error', () => {})
    .unref();
}

/** Without a server of its own: the code that the app gets here names this address as its site. */
function buildForPhone(system: string) {
  const expo = ['node_modules/expo/bin/cli', `run:${system}`, '--no-bundler'];
  spawn(process.execPath, expo, { stdio: 'inherit' });
}

async function startApp() {
  if (mode === 'preview') {
    if (isBuildStale()) buildApp();
    return { app: serveBuiltApp(), host: '127.0.0.1' };
  }
  if (mode === 'phone') {
    const publicUrl = `http://${networkAddress()}:${port}`;
    const app = await startDevelopmentApp({ publicUrl, hasNativeApp: Boolean(phone) });
    return { app, host: '0.0.0.0', publicUrl };
  }
  return { app: await startDevelopmentApp(), host: '127.0.0.1' };
}

for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit(0));

const { app, host, publicUrl } = await startApp();
const { url } = await startGateway(app, { port, host }).catch((error) => {
  if (error.code !== 'EADDRINUSE') throw error;
  const advice = phone
    ? 'Phone builds always use it, so stop whatever is running there.'
    : 'Try another one: PORT=8081 npm start';
  console.error(`Port ${port} is already in use. ${advice}`);
  process.exit(1);
});

console.log(`
  Quorvel is at ${publicUrl ?? url}

  Log in as (username / password):
    demo / demo-pass
    staff / staff-pass
    creator / creator-pass

  Press Ctrl+C to stop.
`);
if (phone) buildForPhone(phone);
else if (!publicUrl) openBrowser(url);
