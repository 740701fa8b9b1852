import type { ContentHydrationType } from '@/content/document/vocabulary';
import type { ContentEditorMessage } from '@/content/editor/messages';
import type { JsonMap } from '@/core/jsonTypes';

type Take = (data: unknown) => void;

const keyOf = (type: unknown, source: unknown) => `${type} ${source}`;

/** The things that a text refers to; the app is asked for each once. */
export class Hydration {
  private readonly answers = new Map<string, unknown>();
  private readonly waiting = new Map<string, Take[]>();

  constructor(private readonly send: (message: ContentEditorMessage) => void) {}

  ask(type: ContentHydrationType, source: string, take: Take): void {
    const key = keyOf(type, source);
    const others = this.waiting.get(key);
    if (this.answers.has(key)) take(this.answers.get(key));
    else if (others) others.push(take);
    else {
      this.waiting.set(key, [take]);
      this.send({ action: 'hydrationRequest', data: { type, source } });
    }
  }

  /** Keeps an answer of the app, or what came along with a thing that was just inserted. */
  answer(type: unknown, source: unknown, data: unknown): void {
    const key = keyOf(type, source);
    this.answers.set(key, data);
    for (const take of this.waiting.get(key) ?? []) take(data);
    this.waiting.delete(key);
  }

  receive({ type, source, hydrationData }: JsonMap): void {
    this.answer(type, source, hydrationData);
  }
}
