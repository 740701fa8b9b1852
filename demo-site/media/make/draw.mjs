// Draws the demo site's pictures and films into ../files and lists them in ../catalog.json.
//
//   npm install --no-save $(cat demo-site/media/make/fonts.txt)
//   node demo-site/media/make/draw.mjs [part of a name …]
//
// It needs Chromium (the one of Playwright or the one that CHROMIUM names) and ffmpeg.
import { execFileSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { dirname, extname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';

const here = dirname(fileURLToPath(import.meta.url));
const files = join(here, '../files');
const fonts = process.env.FONTS ?? join(here, '../../../node_modules/@fontsource');
const wanted = process.argv.slice(2);

const types = { '.js': 'text/javascript', '.html': 'text/html', '.woff2': 'font/woff2' };
const server = createServer((req, res) => {
  const path = decodeURIComponent(req.url.split('?')[0]);
  const file = path.startsWith('/fonts/') ? join(fonts, path.slice(7)) : join(here, path);
  if (path === '/' || !existsSync(file)) {
    res
      .writeHead(path === '/' ? 200 : 404, { 'content-type': 'text/html' })
      .end('<meta charset=utf-8>');
    return;
  }
  res
    .writeHead(200, { 'content-type': types[extname(file)] ?? 'text/plain' })
    .end(readFileSync(file));
});
await new Promise((done) => server.listen(0, '127.0.0.1', done));

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM });
const page = await browser.newPage();
page.on('console', (message) => console.log(message.text()));
page.on('pageerror', (error) => console.error(error));
await page.goto(`http://127.0.0.1:${server.address().port}/`);
const plan = await page.evaluate(async () => {
  const { loadFonts } = await import('/lettering.js');
  await loadFonts();
  globalThis.gallery = await import('/catalog.js');
  return globalThis.gallery.pictures.map(({ name, frames, fps }) => ({ name, frames, fps }));
});

const catalogFile = join(here, '../catalog.json');
const catalog = existsSync(catalogFile) ? JSON.parse(readFileSync(catalogFile, 'utf8')) : {};

const names = new Set(plan.map(({ name }) => name));

function save() {
  const kept = Object.entries(catalog).filter(([name]) => names.has(name));
  const text = JSON.stringify(Object.fromEntries(kept.sort()), null, 1);
  writeFileSync(catalogFile, `${text}\n`);
}

function write(name, dataUrl) {
  const file = join(files, name);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, Buffer.from(dataUrl.slice(dataUrl.indexOf(',') + 1), 'base64'));
  return file;
}

const ffmpeg = (...args) => execFileSync('ffmpeg', ['-y', '-loglevel', 'error', ...args]);

async function film({ name, frames, fps }) {
  const folder = join(files, '.frames');
  mkdirSync(folder, { recursive: true });
  let info;
  for (let i = 0; i < frames; i++) {
    info = await page.evaluate(([n, t]) => globalThis.gallery.draw(n, t), [name, i / frames]);
    write(`.frames/${String(i).padStart(4, '0')}.jpg`, info.data);
  }
  const input = ['-framerate', String(fps), '-i', join(folder, '%04d.jpg')];
  const target = join(files, name);
  mkdirSync(dirname(target), { recursive: true });
  const encode = [
    '-c:v',
    'libx264',
    '-preset',
    'veryslow',
    '-crf',
    '27',
    '-g',
    String(fps * 2),
    '-pix_fmt',
    'yuv420p',
  ];
  ffmpeg(...input, ...encode, '-movflags', '+faststart', `${target}.mp4`);
  write(`${name}.webp`, info.poster);
  if (info.gif) {
    const palette = 'split[a][b];[a]palettegen=max_colors=48[p];[b][p]paletteuse=dither=none';
    ffmpeg(...input, '-vf', `scale=${info.gif}:-1:flags=neighbor,${palette}`, `${target}.gif`);
  }
  if (info.stream) {
    // One file for all parts: players ask for the bytes that they need.
    const parts = ['-hls_time', '2', '-hls_list_size', '0', '-hls_playlist_type', 'vod'];
    const form = ['-hls_segment_type', 'fmp4', '-hls_flags', 'single_file'];
    ffmpeg('-i', `${target}.mp4`, '-c', 'copy', ...parts, ...form, `${target}.m3u8`);
  }
  rmSync(folder, { recursive: true });
  return info;
}

for (const entry of plan) {
  if (wanted.length && !wanted.some((part) => entry.name.includes(part))) continue;
  const info = entry.frames
    ? await film(entry)
    : await page.evaluate((name) => globalThis.gallery.draw(name, 0), entry.name);
  if (!entry.frames) write(`${entry.name}.webp`, info.data);
  const { width, height, colour, transparent } = info;
  catalog[entry.name] = { width, height, colour, ...(transparent && { transparent }) };
  save();
  console.log(entry.name, `${width}x${height}`);
}
await browser.close();
server.close();
