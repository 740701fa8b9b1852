import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';

export type JsonMap = Record<string, unknown>;

export interface UploadedFile {
  field: string;
  name: string;
  type: string;
  data: Buffer;
}

export interface RequestBody {
  fields: JsonMap;
  files: UploadedFile[];
}

/** One line of the record that `GET /demo/requests` shows. */
export interface RequestRecord {
  method: string;
  path: string;
  headers: IncomingHttpHeaders;
  body: unknown;
  status?: number;
}

const BODY_LIMIT = 256 * 1024 * 1024;

export class BadRequest extends Error {}

export function cookieValue(req: IncomingMessage, name: string): string | undefined {
  for (const part of (req.headers.cookie ?? '').split(';')) {
    const at = part.indexOf('=');
    if (part.slice(0, at).trim() === name) return part.slice(at + 1).trim();
  }
  return undefined;
}

/** The address under which the caller reached the site, for links that it must be able to open. */
export function requestOrigin(req: IncomingMessage): string {
  const host = req.headers.host ?? '';
  return `http://${/^[\w.:[\]-]+$/.test(host) ? host : 'localhost'}`;
}

/** Pictures live beside the API; a phone needs their whole address, also inside stored texts. */
export function withOrigin(json: string, origin: string): string {
  return json.replace(/(\\*")\/media\//g, `$1${origin}/media/`);
}

async function readAll(req: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of req) {
    size += chunk.length;
    if (size > BODY_LIMIT) throw new BadRequest('The body is too large.');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
}

export async function readBody(req: IncomingMessage): Promise<RequestBody> {
  const type = req.headers['content-type'] ?? '';
  const data = await readAll(req);
  const boundary = /^multipart\/form-data;.*boundary="?([^";]+)/i.exec(type)?.[1];
  if (boundary) return parseMultipart(data, boundary);
  if (data.length === 0) return { fields: {}, files: [] };
  try {
    const value: unknown = JSON.parse(data.toString());
    if (value && typeof value === 'object') return { fields: value as JsonMap, files: [] };
  } catch {
    // told below
  }
  throw new BadRequest('The body is no JSON object.');
}

function parseMultipart(data: Buffer, boundary: string): RequestBody {
  const body: RequestBody = { fields: {}, files: [] };
  const delimiter = Buffer.from(`--${boundary}`);
  let start = data.indexOf(delimiter);
  while (start >= 0) {
    const next = data.indexOf(delimiter, start + delimiter.length);
    if (next < 0) break;
    // A part stands between "\r\n" after its delimiter and "\r\n" before the next one.
    addPart(body, data.subarray(start + delimiter.length + 2, next - 2));
    start = next;
  }
  return body;
}

function addPart(body: RequestBody, part: Buffer) {
  const headEnd = part.indexOf('\r\n\r\n');
  if (headEnd < 0) return;
  const head = part.subarray(0, headEnd).toString();
  const data = part.subarray(headEnd + 4);
  const field = /\bname="([^"]*)"/i.exec(head)?.[1] ?? '';
  const name = /\bfilename="([^"]*)"/i.exec(head)?.[1];
  if (name === undefined) {
    body.fields[field] = data.toString();
    return;
  }
  const type = /^content-type:\s*(\S+)/im.exec(head)?.[1] ?? 'application/octet-stream';
  body.files.push({ field, name, type, data });
}

/** The body as the record keeps it: a file by its name and size only, and no password. */
export function describeBody({ fields: typed, files }: RequestBody): unknown {
  if (Array.isArray(typed)) return typed;
  const fields = Object.fromEntries(
    Object.entries(typed).filter(([name]) => !name.includes('password')),
  );
  if (files.length === 0) return fields;
  const described = files.map(({ field, name, type, data }) => [
    field,
    { name, type, size: data.length },
  ]);
  return { ...fields, ...Object.fromEntries(described) };
}
