/*
 * Serves pictures and films under "/media/", whole or by byte range. A request first meets the
 * planned faults, then its path is reduced to a plain name, and findMedia turns that into a Media
 * from an upload, a file on disk or a cut made on the spot. All three sources share one shape, so
 * caching, ranges and streaming are handled once in serveMedia. A name that leads to nothing gets
 * a 404.
 */
import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname } from 'node:path';
import { Readable } from 'node:stream';
import { fileURLToPath } from 'node:url';
import { holdBack, replacesAnswer, sendFault, takeFault } from './faults.ts';
import { imageSize } from './imageSize.ts';
import type { Site } from './site.ts';

/**
 * Also the list of what is served from disk: a file whose extension is missing here is not found,
 * and the case of the letters counts.
 */
const types: Record<string, string> = {
  '.gif': 'image/gif',
  '.jpg': 'image/jpeg',
  '.m3u8': 'application/vnd.apple.mpegurl',
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.m4s': 'video/iso.segment',
  '.webp': 'image/webp',
};

const folder = new URL('../media/files/', import.meta.url);

/**
 * Both start and end are included in what read gives, as in a Range header; a new source must keep
 * to that.
 */
interface Media {
  size: number;
  tag: string;
  type: string;
  read(start: number, end: number): Readable;
}

/**
 * An address may name a size ("/media/1100/…", "/media/1100x2400/…"); one size serves them all.
 * Only plain names get through, so nothing outside the folder can be asked for.
 */
function mediaName(path: string): string | undefined {
  // "/media/1100x2400/a/b.jpg" becomes "a/b.jpg".
  const name = path.replace(/^\/media\//, '').replace(/^\d+(x\d+)?\//, '');
  return /^([\w-]+\/)*[\w-]+\.\w+$/.test(name) ? name : undefined;
}

/** Pictures aren't cut here: a drawing with the whole one in it shows the wanted part. */
async function cutPicture(site: Site, name: string): Promise<Media | undefined> {
  // "cut-10-20-110-70/a.jpg" asks for the part of a.jpg from (10, 20) to (110, 70), which is 100
  // wide and 50 high.
  const [, sides = '', whole = ''] = /^cut-([\d-]+)\/(.+)$/.exec(name) ?? [];
  const media = await findMedia(site, whole);
  const data = media && Buffer.concat(await media.read(0, media.size - 1).toArray());
  const size = data && imageSize(data);
  // This also ends a cut of a cut, since imageSize doesn't know the SVG that the inner one gives.
  if (!size) return undefined;
  // Sides that are left out fall back to the picture's own edges, so "cut-10" drops only the left
  // 10 pixels.
  const [x = 0, y = 0, x2 = size.width, y2 = size.height] = sides.split('-').map(Number);
  const [width, height] = [x2 - x, y2 - y];
  // The picture is embedded because browsers load no outside files for an SVG that is shown as an
  // image.
  const picture = `data:${media.type};base64,${data.toString('base64')}`;
  const drawing = Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" ` +
      `viewBox="${x} ${y} ${width} ${height}">` +
      `<image width="${size.width}" height="${size.height}" href="${picture}"/></svg>`,
  );
  return heldMedia(name, { type: 'image/svg+xml', data: drawing });
}

/**
 * The tag is made from the name alone, so a name has to keep standing for the same bytes.
 */
const heldMedia = (name: string, { type, data }: { type: string; data: Buffer }): Media => ({
  size: data.length,
  tag: `"${name}"`,
  type,
  // subarray leaves out its end, hence the one added.
  read: (start, end) => Readable.from([data.subarray(start, end + 1)]),
});

async function findMedia(site: Site, name: string): Promise<Media | undefined> {
  if (name.startsWith('cut-')) return cutPicture(site, name);
  // Uploads are looked up before the disk, so an upload hides a file of the same name.
  const uploaded = site.world.uploads.get(name);
  if (uploaded) return heldMedia(name, uploaded);
  const type = types[extname(name)];
  const file = fileURLToPath(new URL(name, folder));
  // A failing stat counts as not found.
  const info = type && (await stat(file).catch(() => undefined));
  if (!info) return undefined;
  return {
    size: info.size,
    tag: `"${info.size.toString(36)}-${Math.floor(info.mtimeMs).toString(36)}"`,
    type,
    read: (start, end) => createReadStream(file, { start, end }),
  };
}

/** The one range form that players and browsers send; "outside" when the file has no such bytes. */
function parseRange(
  header: string | undefined,
  size: number,
): { start: number; end: number } | 'outside' | undefined {
  // For a size of 1000, "bytes=200-" gives 200 to 999, "bytes=-100" gives 900 to 999, and
  // "bytes=0-5000" is cut to 0 to 999. "bytes=1000-" is outside. Any other form, such as a list of
  // ranges, is passed over and the whole file goes out.
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!from && !to) return undefined;
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1;
  return start > end ? 'outside' : { start, end };
}

export async function serveMedia(site: Site, req: IncomingMessage, res: ServerResponse) {
  const fault = takeFault(site, req);
  if (replacesAnswer(fault)) return sendFault(fault, req, res);
  await holdBack(fault);
  const name = mediaName(new URL(req.url ?? '/', 'http://site').pathname);
  const media = name && (await findMedia(site, name));
  if (!media) {
    res.writeHead(404).end();
    return;
  }
  const headers = {
    'accept-ranges': 'bytes',
    'access-control-allow-origin': '*',
    'cache-control': 'public, max-age=3600',
    'content-type': media.type,
    etag: media.tag,
    'x-content-type-options': 'nosniff',
  };
  // Compared before the range is looked at, so a caller with the current tag gets a 304 even when
  // it asks for a part.
  if (req.headers['if-none-match'] === media.tag) {
    res.writeHead(304, headers).end();
    return;
  }
  const range = parseRange(req.headers.range, media.size);
  if (range === 'outside') {
    res.writeHead(416, { 'content-range': `bytes */${media.size}` }).end();
    return;
  }
  const { start, end } = range ?? { start: 0, end: media.size - 1 };
  res.writeHead(range ? 206 : 200, {
    ...headers,
    'content-length': end - start + 1,
    ...(range && { 'content-range': `bytes ${start}-${end}/${media.size}` }),
  });
  // HEAD gets the same status and headers, length included, but nothing is read.
  if (req.method === 'HEAD') res.end();
  else
    media
      .read(start, end)
      .on('error', () => res.destroy())
      .pipe(res);
}
