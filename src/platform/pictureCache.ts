import { File } from 'expo-file-system';
import { Image } from 'expo-image';
import { openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite';

let opened: Promise<SQLiteDatabase> | undefined;

async function openRecord(): Promise<SQLiteDatabase> {
  const database = await openDatabaseAsync('pictures.db');
  await database.execAsync(
    'CREATE TABLE IF NOT EXISTS pictures (url TEXT PRIMARY KEY, fetched_on INTEGER NOT NULL)',
  );
  return database;
}

function record(): Promise<SQLiteDatabase> {
  opened ??= openRecord().catch((error) => {
    opened = undefined;
    throw error;
  });
  return opened;
}

/** A page brings dozens of pictures, and each write is one to the disk. */
const GATHERED_FOR_MS = 2000;

const unwritten = new Map<string, number>();
let writing: ReturnType<typeof setTimeout> | undefined;

/** Remembers when a picture came from the site. Its file lies in the image cache. */
export function recordFetchedPicture(url: string, fetchedOn = Date.now()): void {
  unwritten.set(url, fetchedOn);
  // A picture without a record merely stays until the system wants its space.
  writing ??= setTimeout(() => void writeRecords().catch(() => {}), GATHERED_FOR_MS);
}

async function writeRecords(): Promise<void> {
  clearTimeout(writing);
  writing = undefined;
  const rows = [...unwritten];
  unwritten.clear();
  if (rows.length === 0) return;
  const places = rows.map(() => '(?, ?)').join(', ');
  const database = await record();
  await database.runAsync(
    `INSERT OR REPLACE INTO pictures (url, fetched_on) VALUES ${places}`,
    ...rows.flat(),
  );
}

/**
 * Fetches pictures ahead, so that they are there when they come into view. iPhones would fetch those
 * again that they have, and keep all of them decoded in a memory that no view reads.
 */
export async function warmPictures(urls: string[]): Promise<void> {
  const wanted = urls.filter(Boolean);
  const cached = await Promise.all(wanted.map((url) => Image.getCachePathAsync(url)));
  const missing = wanted.filter((_, i) => !cached[i]);
  // Asked for nothing, it never answers.
  if (missing.length === 0) return;
  await Image.prefetch(missing, 'disk');
  for (const url of missing) recordFetchedPicture(url);
}

export async function dropPicturesFetchedBefore(time: number): Promise<void> {
  await writeRecords();
  const database = await record();
  const old = await database.getAllAsync<{ url: string }>(
    'SELECT url FROM pictures WHERE fetched_on < ?',
    time,
  );
  for (const { url } of old) await dropFile(url);
  await database.runAsync('DELETE FROM pictures WHERE fetched_on < ?', time);
}

async function dropFile(url: string): Promise<void> {
  const path = await Image.getCachePathAsync(url);
  if (!path) return;
  const file = new File(path.startsWith('file:') ? path : `file://${path}`);
  if (file.exists) file.delete();
}
