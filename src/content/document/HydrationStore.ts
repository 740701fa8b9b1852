import { RequestQueue } from '@/core/RequestQueue';
import { rememberForUser } from '@/services/account/rememberForUser';
import { fetchReferredData } from '@/services/content/fetchReferredData';
import type { ContentDocument, ContentHydration } from './ContentDocument';
import type { ContentHydrationType } from './vocabulary';

type Answers = Map<string, Promise<unknown> | { data: unknown }>;

/** Browsers let a site have six open requests, and some must stay free for the screens. */
const requests = new RequestQueue({ atOnce: 4, gatherMs: 250 });

const keyOf = (type: ContentHydrationType, source: string) => `${type} ${source}`;

/** Answers what nodes refer to: from the document itself, or else from the site, once for each. */
export class ContentHydrationStore {
  private readonly answers: Answers = new Map();

  /** Without `asked` the store shares no answers with others, and so always asks the site first. */
  constructor(
    entries: readonly ContentHydration[] = [],
    private readonly asked: Answers = new Map(),
  ) {
    for (const { type, source, data } of entries) {
      const key = keyOf(type, source);
      if (data !== null && data !== undefined && !this.answers.has(key)) {
        this.answers.set(key, { data });
      }
    }
  }

  /** For a text on the screen, where others may refer to the same person or emoji. */
  static for(document: ContentDocument): ContentHydrationStore {
    return new ContentHydrationStore(document.hydration, answersForEverybody());
  }

  /** The answer if it is known already; undefined when the site has to be asked. */
  peek(type: ContentHydrationType, source: string): unknown {
    const answer = this.find(keyOf(type, source));
    return answer && !(answer instanceof Promise) ? answer.data : undefined;
  }

  hydrate(type: ContentHydrationType, source: string): Promise<unknown> {
    const key = keyOf(type, source);
    const answer = this.find(key);
    if (answer instanceof Promise) return answer;
    if (answer) return Promise.resolve(answer.data);

    const { asked } = this;
    const request = requests
      .run(() => fetchReferredData(type, source))
      .then((data) => {
        asked.set(key, { data });
        return data;
      });
    asked.set(key, request);
    // A failure is not kept, so that whoever needs it next asks again.
    request.catch(() => asked.delete(key));
    return request;
  }

  private find(key: string) {
    return this.answers.get(key) ?? this.asked.get(key);
  }
}

/**
 * The answers that all texts share, kept for one user: the site may answer the next one
 * differently.
 */
const answersForEverybody = rememberForUser((): Answers => new Map());
