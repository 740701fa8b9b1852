/*
 * Rich text is written in a page of our own (`editor-page/`, made with ProseMirror), in a web
 * view on phones and in a sandboxed frame in browsers. A screen makes a
 * `ContentEditorController`, puts a `FormPageLayout` around what it shows, and in it a
 * `FormContentField` for a field that holds a `ContentDocument`:
 *
 * - In a form it is an input like any other and grows with its text. A composer that begins as
 *   one line gives it a `maxHeight`; with `fill` it takes the whole page and scrolls inside.
 * - `field.setValue(document)` puts another text into the editor at once. Never hand the editor its
 *   own text back.
 * - `AppForm.submit` first waits for the last letter and for the pictures that are still on their
 *   way, and stops when one fails. Whoever reads the text without a form calls `await
 *   controller.settle()` before. Nothing can be typed until the form is sent.
 * - What is in the text that this version doesn't know, or can't edit, is kept as it came: a
 *   journey types into every text of the demo site, in the real page.
 */

import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { hasSameEntries } from '@/core/sameEntries';
import type { Theme, User } from '@/models';
import { requestTempResourceId } from '@/services/content/requestTempResourceId';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import type { ContentModelData } from '@/services/emojis/ContentModelData';
import { ContentDocument } from '../document/ContentDocument';
import { ContentHydrationStore } from '../document/HydrationStore';
import {
  type ContentCapabilities,
  defaultCapabilities,
  hydrationTypes,
  isOneOf,
} from '../document/vocabulary';
import type { EditorPageHandle } from './editorPageProps';
import {
  type ContentEditorMessage,
  type ContentEditorMessageAction,
  type ContentEditorState,
  capabilityNames,
  type EditorContent,
  type EditorStart,
  noEditorMarks,
  noEditorState,
  readEditorMessage,
  readEditorScope,
} from './messages';

const logger = new AppLogger('ContentEditor');

/** A page that says nothing for so long has gone; what it told last is all there is. */
const ANSWER_MS = 3000;

/** The thing that the text belongs to, for requests that have to name it. */
export interface ContentEditorPageArgs {
  /** Null until it exists on the site. */
  id: number | null;
  data: ContentModelData;
  extra?: JsonMap;
}

interface ContentEditorEvents {
  onStateChanged?: (state: ContentEditorState) => void;
  onShownChanged?: (isShown: boolean) => void;
}

/** A picture that is on its way into the text. */
export interface ContentEditorUpload {
  readonly id: string;
  /** False when it could not be had, or was given up. */
  readonly done: Promise<boolean>;
  giveUp(): void;
}

/** The app's side of one rich-text editor: its text, and what its page tells of the cursor. */
export class ContentEditorController {
  readonly initialized = new Ref(false);
  readonly window = new Ref({ height: 0 });
  readonly state = new Ref(noEditorState);
  readonly marks = new Ref(noEditorMarks);
  readonly document = new Ref<ContentDocument | null>(null);
  readonly shown = new Ref(true);
  /** In browsers: the focus has gone by key from the text to the buttons after it, such as its tools. */
  readonly keysBeside = new Ref(false);
  readonly uploads = new Set<ContentEditorUpload>();
  /** Users by the part of a name that was asked for, in lower case. */
  readonly mentionCache = new Map<string, Ref<User>[]>();
  readonly capabilities: Ref<ContentCapabilities>;
  modelData: ContentEditorPageArgs | null = null;
  page: EditorPageHandle | null = null;
  onContentChanged: ((document: ContentDocument) => void) | null = null;
  private takenOutUploads: readonly string[] = [];
  private revision = 0;
  /** The text that code has set last. */
  private loaded: ContentDocument | null = null;
  private waiting: { revision: number; answered: () => void }[] = [];
  private tempResourceId: Promise<number> | null = null;

  constructor(
    capabilities: ContentCapabilities = defaultCapabilities,
    private readonly events: ContentEditorEvents = {},
  ) {
    this.capabilities = new Ref(capabilities);
  }

  send(action: ContentEditorMessageAction, data: JsonMap | null = null): void {
    if (!this.page) {
      logger.warning('Tried sending message to editor when no webview loaded in.', { action });
      return;
    }
    logger.info('Sending message to content editor.', { action });
    this.page.run({ action, data });
  }

  /** Takes a message of the page. What is wrong with one is logged and changes nothing. */
  receive(text: string): void {
    let message: ContentEditorMessage;
    try {
      message = readEditorMessage(text);
    } catch (error) {
      logger.severe('Error parsing received message content.', error);
      return;
    }
    const { action, data } = message;
    logger.fine('Got a message from the content editor.', { action });
    try {
      this.handlers[action]?.(data ?? {});
    } catch (error) {
      logger.severe('Could not use a message of the content editor.', error, { action });
    }
  }

  /**
   * A text that code has set, in place of the one in the editor. Once that was sent, what people have
   * typed after it since stays.
   */
  load(document: ContentDocument, { keepsTyped = false } = {}): void {
    this.document.set(document);
    if (this.initialized.peek()) this.syncContent(document, keepsTyped);
  }

  sendInitialize(document: ContentDocument, placeholder: string, look: EditorLook): void {
    this.setLoaded(document);
    this.send('initialize', {
      context: document.context,
      capabilities: [...new Set(this.capabilities.peek())].map((type) => capabilityNames[type]),
      initialContent: document.toJsonText(),
      placeholder,
      ...themeData(look),
      revision: ++this.revision,
    } satisfies EditorStart);
  }

  sendTheme(look: EditorLook): void {
    this.send('theme', themeData(look));
  }

  /** Hides the keyboard. */
  blur(): void {
    this.page?.blur();
  }

  focus(): void {
    this.page?.focus();
  }

  /** Whether somebody writes, be it that they are about to use a tool. A tracked read. */
  get isInUse(): boolean {
    return this.state.value.isFocused || this.keysBeside.value;
  }

  /** Gives the focus back to the text after a button beside it was pressed by key. */
  goOnWriting(): void {
    if (this.keysBeside.peek()) this.focus();
  }

  /** Once this resolves, `document` has every letter that was typed until it was called. */
  async readLatest(): Promise<void> {
    if (!this.page || !this.initialized.peek()) return;
    const revision = ++this.revision;
    await new Promise<void>((resolve) => {
      const giveUp = setTimeout(() => {
        logger.warning('The page of the editor does not answer.');
        resolve();
      }, ANSWER_MS);
      const answered = () => {
        clearTimeout(giveUp);
        resolve();
      };
      this.waiting.push({ revision, answered });
      this.send('content', { revision } satisfies EditorContent);
    });
  }

  /** A picture that belongs in the text has not arrived yet. */
  get isUnderWay(): boolean {
    return this.awaited.length > 0;
  }

  /** The pictures on their way without those that were taken out of the text again. */
  get awaited(): ContentEditorUpload[] {
    return [...this.uploads].filter(({ id }) => !this.takenOutUploads.includes(id));
  }

  /** Another text comes in place of the one that they belong to. */
  giveUpUploads(): void {
    for (const upload of this.uploads) this.giveUp(upload);
  }

  private giveUp(upload: ContentEditorUpload): void {
    upload.giveUp();
    this.uploads.delete(upload);
  }

  /** Before the text is sent anywhere: false when a picture that belongs in it did not arrive. */
  async settle(): Promise<boolean> {
    const awaited = new Set(this.awaited);
    const arrived: boolean[] = [];
    // Without any the page is asked at once, and can answer while the next view is drawn.
    for (const { done } of awaited) {
      arrived.push(await done);
      for (const added of this.awaited) awaited.add(added);
    }
    await this.readLatest();
    // One that arrives after the page has gone comes into no text.
    return arrived.every(Boolean) && (this.page !== null || arrived.length === 0);
  }

  /** The id that pictures are uploaded under while the text is not saved yet. All uploads share one. */
  getTempResourceId(): Promise<number> {
    const document = this.document.peek();
    if (!this.modelData || !document) {
      return Promise.reject(new Error('Data was not set on this content editor controller.'));
    }
    const { id, extra = {} } = this.modelData;
    if (id !== null) return Promise.resolve(id);
    this.tempResourceId ??= requestTempResourceId(document.context, extra).catch((error) => {
      this.tempResourceId = null;
      throw error;
    });
    return this.tempResourceId;
  }

  setShown(isShown: boolean): void {
    if (isShown === this.shown.peek()) return;
    if (!isShown) this.initialized.set(false);
    this.shown.set(isShown);
    this.events.onShownChanged?.(isShown);
  }

  /** The view with the page has gone; the next one starts from `document`. */
  forgetPage(): void {
    this.page = null;
    this.initialized.set(false);
    this.state.set(noEditorState);
  }

  private syncContent(document: ContentDocument, keepsTyped = false): void {
    this.setLoaded(document);
    const content = document.toJsonText();
    const revision = ++this.revision;
    this.send('content', { content, revision, keepsTyped } satisfies EditorContent);
  }

  /** Undo doesn't reach behind it: what was taken out before must not come into the text now. */
  private setLoaded(document: ContentDocument): void {
    this.loaded = document;
    const awaited = this.awaited;
    for (const upload of this.uploads) if (!awaited.includes(upload)) this.giveUp(upload);
  }

  private readonly handlers: Partial<Record<ContentEditorMessageAction, (data: JsonMap) => void>> =
    {
      initialized: () => this.takeStart(),
      window: ({ height }) => this.window.set({ height: typeof height === 'number' ? height : 0 }),
      scope: (data) => {
        const [state, marks] = readEditorScope(data);
        this.state.set(state);
        // The cursor moves with every letter, what may be done there hardly ever changes.
        if (!hasSameEntries(marks, this.marks.peek())) this.marks.set(marks);
        this.events.onStateChanged?.(state);
      },
      content: (data) => this.takeContent(data as EditorContent),
      hydrationRequest: ({ type, source }) => void this.hydrate(type, source),
      debug: (data) => logger.info('Got debug message from ContentEditorController', data),
    };

  private takeStart(): void {
    this.initialized.set(true);
    // A text may have been sent while its page was starting.
    const document = this.document.peek();
    if (document && document !== this.loaded) this.syncContent(document);
  }

  private takeContent({ content, revision, takenOutUploads = [] }: EditorContent): void {
    // Typed before the app set another text: that one holds.
    if (revision < this.revision) return;
    this.takenOutUploads = takenOutUploads;
    if (content !== undefined) this.setDocument(this.documentOf(content));
    for (const { answered } of this.waiting.filter((one) => one.revision <= revision)) answered();
    this.waiting = this.waiting.filter((one) => one.revision > revision);
  }

  /** A text that was changed back is the one from before, and nothing to ask about. */
  private documentOf(json: string): ContentDocument {
    const { loaded } = this;
    return loaded && json === loaded.toJsonText() ? loaded : ContentDocument.fromJson(json);
  }

  private setDocument(document: ContentDocument): void {
    if (document === this.document.peek()) return;
    this.document.set(document);
    this.onContentChanged?.(document);
  }

  private async hydrate(type: unknown, source: unknown): Promise<void> {
    if (!isOneOf(hydrationTypes, type) || typeof source !== 'string') return;
    const { page } = this;
    try {
      const hydrationData = await new ContentHydrationStore().hydrate(type, source);
      if (this.page) this.send('hydrationResponse', { type, source, hydrationData });
    } catch (error) {
      logger.warning('Could not fetch what the editor shows.', { type, error });
      // The page asks only once, and would wait for good. Another one asks for itself.
      const stop = ConnectivityService.instance.whenBackOnline(() => {
        stop();
        if (page && page === this.page) void this.hydrate(type, source);
      });
    }
  }
}

/** The colors around the editor, and how many times their size its letters are. */
export interface EditorLook {
  theme: Theme;
  isDark: boolean;
  textScale: number;
}

const themeData = ({ theme, isDark, textScale }: EditorLook) => ({
  theme: theme.toJson(),
  lightMode: !isDark,
  textScale,
});
