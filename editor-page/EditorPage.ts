import type { Node } from 'prosemirror-model';
import { EditorState, Selection } from 'prosemirror-state';
import { EditorView } from 'prosemirror-view';
import type {
  CapabilityName,
  ContentEditorMessage,
  ContentEditorMessageAction,
  EditorContent,
  EditorStart,
} from '@/content/editor/messages';
import type { JsonMap } from '@/core/jsonTypes';
import { afterPaint } from './afterPaint.ts';
import { applyTheme } from './applyTheme.ts';
import { allows, marksAt } from './capabilities.ts';
import { commands, insertEmoji, insertMention } from './commands.ts';
import { readContent, writeContent } from './document.ts';
import { Hydration } from './hydration.ts';
import { looksAt } from './looks.ts';
import { typedNames } from './mentions.ts';
import { buildNodeViews, mentionView } from './nodeViews.ts';
import { PasteParser, pasting } from './pasting.ts';
import { schema } from './schema.ts';
import { readScope } from './scope.ts';
import { suggest, suggestedName, suggestions } from './suggestions.ts';
import { typing } from './typing.ts';
import { takenOutUploads, uploadActions, uploadPlaces } from './uploads.ts';
import { markNewWords, readLinks } from './words.ts';

/** One text in an editor, led by the messages of the app. */
export class EditorPage {
  private readonly view: EditorView;
  private readonly hydration: Hydration;
  private readonly answers: Partial<Record<ContentEditorMessageAction, (data: JsonMap) => void>> = {
    initialize: (data) => this.initialize(data as EditorStart),
    content: (data) => this.takeContent(data as EditorContent),
    theme: applyTheme,
    hydrationResponse: (data) => this.hydration.receive(data),
    emoji: ({ emoji }) => this.insertEmoji(emoji as JsonMap),
    mention: ({ username, ...found }) => {
      const { view } = this;
      if (username === undefined) suggest(view, found);
      else insertMention(String(username))(view.state, view.dispatch);
    },
  };
  private capabilities: ReadonlySet<CapabilityName> = new Set();
  /** The document's fields besides its content. */
  private head: JsonMap = {};
  private revision = 0;
  /** The text as the app last set it. */
  private loaded = readContent([]);
  /** Somebody has typed since the app last set the text. */
  private isEdited = false;
  private hasUnsent = false;
  /** Where the text ended as the app last had it. */
  private knownEnd = 0;
  /** A button of the mouse is down. */
  private isPressed = false;

  constructor(
    place: HTMLElement,
    private readonly send: (message: ContentEditorMessage) => void,
    emojis: Record<string, string>,
  ) {
    this.hydration = new Hydration(send);
    const capabilities = () => this.capabilities;
    this.view = new EditorView(place, {
      state: EditorState.create({
        doc: readContent([]),
        plugins: [
          typedNames(() => allows(this.capabilities, 'mention')),
          suggestions(),
          ...typing(capabilities, this.hydration),
          uploadPlaces(),
          pasting(capabilities, this.hydration),
        ],
      }),
      nodeViews: buildNodeViews(this.hydration, emojis),
      markViews: { mention: mentionView(this.hydration) },
      attributes: ({ doc }) => ({
        role: 'textbox',
        'aria-multiline': 'true',
        class: doc.childCount === 1 && doc.firstChild?.content.size === 0 ? 'empty' : '',
      }),
      dispatchTransaction: (tr) => {
        const before = this.view.state;
        this.view.updateState(before.apply(tr));
        this.knownEnd = tr.mapping.map(this.knownEnd, -1);
        if (this.view.state.doc !== before.doc) {
          this.isEdited = true;
          this.hasUnsent = true;
        }
        this.tellSoon();
      },
      handleDOMEvents: { focus: () => this.tellSoon(), blur: () => this.tell() },
    });
    new ResizeObserver(() => this.tellSize()).observe(this.view.dom);
    // A keyboard, tools or a notice have come, or the room that a new picture needed.
    window.addEventListener('resize', () => this.showCursor());
  }

  /** While a mouse selects, the app keeps its tools in place: they would move the text under it. */
  setPressed(isPressed: boolean): void {
    if (isPressed === this.isPressed) return;
    this.isPressed = isPressed;
    this.tellSoon();
  }

  /** The browser gives the focus to the page, which hands it on. */
  focus(): void {
    if (!this.view.hasFocus()) this.view.focus();
  }

  /** For a tap below the text. Something other than words at its end gets a paragraph after it. */
  focusEnd(): void {
    const { state } = this.view;
    const { tr } = state;
    if (!state.doc.lastChild?.isTextblock)
      tr.insert(state.doc.content.size, schema.node('paragraph'));
    this.view.dispatch(tr.setSelection(Selection.atEnd(tr.doc)).scrollIntoView());
    this.focus();
  }

  run({ action, data }: ContentEditorMessage): void {
    const { view } = this;
    const values = data ?? {};
    const [own, upload, command] = [this.answers[action], uploadActions[action], commands[action]];
    if (own) own(values);
    else if (upload) upload(view, values, this.hydration);
    else command?.(values)(view.state, view.dispatch, view);
  }

  /** Inserts an emoji. The message brings its picture too, so the app needn't be asked for that. */
  private insertEmoji(emoji: JsonMap): void {
    this.hydration.answer('emoji-id', String(emoji.id), emoji);
    insertEmoji(emoji)(this.view.state, this.view.dispatch);
  }

  private initialize(start: EditorStart): void {
    this.capabilities = new Set(start.capabilities);
    this.view.setProps({ clipboardParser: new PasteParser(this.capabilities) });
    applyTheme(start);
    this.view.dom.style.setProperty('--placeholder', JSON.stringify(start.placeholder));
    this.view.dom.setAttribute('aria-label', start.placeholder || 'Text');
    this.revision = start.revision;
    this.load(start.initialContent);
    this.send({ action: 'initialized', data: null });
    this.tellSize();
  }

  private takeContent({ content, revision, keepsTyped }: EditorContent): void {
    this.revision = revision;
    const { doc } = this.view.state;
    const end = Selection.atEnd(doc).to;
    if (content === undefined) {
      this.knownEnd = end;
      this.tellContent({ isAsked: true });
      return;
    }
    const typed = keepsTyped && this.knownEnd < end && doc.slice(this.knownEnd, end);
    this.load(content);
    if (typed) this.view.dispatch(this.view.state.tr.replaceSelection(typed));
  }

  private load(json: string): void {
    const { content, ...head } = JSON.parse(json);
    this.head = head;
    this.isEdited = false;
    this.hasUnsent = false;
    const { plugins } = this.view.state;
    this.loaded = readContent(content);
    readLinks(this.loaded);
    // Behind the last words: a picture below them would be selected, with no tools and easily lost.
    const end = this.loaded.resolve(this.loaded.content.size);
    const selection = Selection.findFrom(end, -1, true) ?? Selection.atEnd(this.loaded);
    const storedMarks = looksAt(selection.$from);
    this.view.updateState(
      EditorState.create({ doc: this.loaded, selection, storedMarks, plugins }),
    );
    this.knownEnd = Selection.atEnd(this.loaded).to;
    this.tellSoon();
  }

  private showCursor(): void {
    const { view } = this;
    if (view.hasFocus()) view.dispatch(view.state.tr.scrollIntoView());
  }

  /** The letter is painted first; the app hears of it right after. */
  private readonly tellSoon = afterPaint(() => this.tell());

  private tell(): void {
    if (this.hasUnsent) this.tellContent();
    if (this.isPressed) return;
    const { view, capabilities } = this;
    this.send({
      action: 'scope',
      data: {
        s: readScope(view),
        c: { ...marksAt(view.state, capabilities), suggested: suggestedName(view.state) },
      },
    });
  }

  /**
   * Sends the text to the app. If the app asked for it, the text is about to be used, so its last
   * word counts as finished.
   */
  private tellContent({ isAsked = false } = {}): void {
    this.hasUnsent = false;
    const data: EditorContent = {
      revision: this.revision,
      takenOutUploads: takenOutUploads(this.view.state),
    };
    if (this.isEdited) {
      const { doc, tr } = this.view.state;
      data.content = this.writeDocument(
        isAsked ? markNewWords(this.loaded, tr, this.capabilities) : doc,
      );
    }
    this.send({ action: 'content', data });
  }

  private writeDocument(doc: Node): string {
    const { version, createdOn, context } = this.head;
    const head = JSON.stringify({ version, createdOn, context }).slice(0, -1);
    return `${head},"content":${writeContent(doc)},"hydration":[]}`;
  }

  private tellSize(): void {
    const { offsetWidth: width, offsetHeight: height } = this.view.dom;
    this.send({ action: 'window', data: { width, height } });
  }
}
