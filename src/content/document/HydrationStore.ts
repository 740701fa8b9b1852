import { apiRequest } from '@/core/api';
import type { ContentDocument, ContentHydration } from './ContentDocument';
import type { ContentHydrationType } from './vocabulary';

const keyOf = (type: ContentHydrationType, source: string) => `${type} ${source}`;

/** Answers what nodes refer to: from the document itself, or else from the site, once for each. */
export class ContentHydrationStore {
  private readonly answers = new Map<string, Promise<unknown> | { data: unknown }>();

  constructor(entries: readonly ContentHydration[] = []) {
    for (const { type, source, data } of entries) {
      const key = keyOf(type, source);
      if (data !== null && data !== undefined && !this.answers.has(key)) {
        this.answers.set(key, { data });
      }
    }
  }

  static for(document: ContentDocument): ContentHydrationStore {
    return new ContentHydrationStore(document.hydration);
  }

  /** What is known without asking; undefined when the site has to be asked. */
  peek(type: ContentHydrationType, source: string): unknown {
    const answer = this.answers.get(keyOf(type, source));
    return answer && !(answer instanceof Promise) ? answer.data : undefined;
  }

  hydrate(type: ContentHydrationType, source: string): Promise<unknown> {
    const key = keyOf(type, source);
    const answer = this.answers.get(key);
    if (answer instanceof Promise) return answer;
    if (answer) return Promise.resolve(answer.data);

    const asked = apiRequest('/web/content/hydrate', { data: { type, source } }).then(
      ({ data = null }) => {
        this.answers.set(key, { data });
        return data;
      },
    );
    this.answers.set(key, asked);
    // A failure is not kept, so that whoever needs it next asks again.
    asked.catch(() => this.answers.delete(key));
    return asked;
  }
}
