import { isMap, type JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { getPayloadList } from '@/core/payload';
import { type AnyNode, nodeHasContent, nodeLength, nodeToJson, parseNode } from './ContentNode';
import {
  type ContentContext,
  type ContentHydrationType,
  contentContexts,
  hydrationTypes,
  isOneOf,
} from './vocabulary';

/** An answer that the site has sent along about something in the document. */
export interface ContentHydration {
  readonly type: ContentHydrationType;
  readonly source: string;
  readonly data: unknown;
}

interface DocumentParts {
  version?: string;
  source?: string;
  hydration?: readonly ContentHydration[];
  /** Seconds since the epoch. */
  createdOn?: number | null;
  content?: readonly AnyNode[];
}

/** A piece of rich text: a tree of typed nodes, and answers about what they refer to. */
export class ContentDocument {
  readonly version: string;
  readonly source: string;
  readonly hydration: readonly ContentHydration[];
  readonly createdOn: number;
  readonly content: readonly AnyNode[];

  constructor(
    readonly context: ContentContext,
    { version = '1.0.0', source = '', hydration = [], createdOn, content = [] }: DocumentParts = {},
  ) {
    this.version = version;
    this.source = source;
    this.hydration = hydration;
    this.createdOn = createdOn ?? Math.trunc(Date.now() / 1000);
    this.content = content;
  }

  static chatMessage(): ContentDocument {
    return new ContentDocument('chat-message');
  }

  /** Fails for a text that is no document; damage inside one stays with the node that has it. */
  static fromJson(json: string): ContentDocument {
    if (json === '') throw new TypeError('json: Must not be null');
    const map: unknown = JSON.parse(json);
    if (!isMap(map)) throw new TypeError('A document is a map.');
    const { context, version, createdOn = null, content, hydration } = map;
    if (!isOneOf(contentContexts, context)) throw new TypeError('Unknown document context.');
    if (typeof version !== 'string') throw new TypeError('A document says its version.');
    if (createdOn !== null && !Number.isInteger(createdOn)) {
      throw new TypeError('A document says when it was written in whole seconds.');
    }
    return new ContentDocument(context, {
      version,
      source: json,
      createdOn: createdOn as number | null,
      content: getPayloadList(content).map((node) => parseNode(node)),
      hydration: getPayloadList(hydration).filter(isHydration),
    });
  }

  /** The document as the site stores it. Hydration is the site's own and never goes back. */
  toJsonText(): string {
    return JSON.stringify({
      version: this.version,
      createdOn: this.createdOn,
      context: this.context,
      content: this.content.map(nodeToJson),
      hydration: [],
    });
  }

  /** What viewers draw: with the answers that the site sent along, or they would ask for them. */
  get shownText(): string {
    return this.source || this.toJsonText();
  }

  get hasContent(): boolean {
    return this.content.some(nodeHasContent);
  }

  /** The length that limits count. */
  get contentLength(): number {
    return this.content.reduce((sum, item) => sum + nodeLength(item), 0);
  }
}

function isHydration(entry: unknown): entry is JsonMap & ContentHydration {
  return isMap(entry) && isOneOf(hydrationTypes, entry.type) && typeof entry.source === 'string';
}

const logger = new AppLogger('ContentEditor');
const MAX_REMEMBERED = 300;
const remembered = new Map<string, ContentDocument | null>();

/**
 * The document that a stored text holds, or null where it holds none: what is damaged is logged and
 * harms nothing around it. Lists draw the same texts again and again, so the last ones are kept.
 */
export function parseContent(json: string): ContentDocument | null {
  if (json === '') return null;
  const known = remembered.get(json);
  if (known !== undefined) {
    remembered.delete(json);
    remembered.set(json, known);
    return known;
  }
  let document: ContentDocument | null = null;
  try {
    document = ContentDocument.fromJson(json);
  } catch (error) {
    logger.severe('Skipped a document that does not parse.', error);
  }
  remembered.set(json, document);
  if (remembered.size > MAX_REMEMBERED) {
    const [oldest] = remembered.keys();
    if (oldest !== undefined) remembered.delete(oldest);
  }
  return document;
}
