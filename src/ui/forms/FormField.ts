import type { RefObject } from 'react';
import { Computed } from '@/core/reactions';
import { Ref } from '@/core/ref';
import type { InputValues } from '@/routes/AppRoute';
import type { AppForm } from './AppForm';
import type { TextInputHandle } from './inputs/AppTextInput';
import { type AsyncValidator, isBlankText, requiredValidator, type Validator } from './validators';

export interface FieldOptions<T> {
  initialValue?: T | null;
  validators?: Validator<T>[];
  /** Run only on submit, after the others. */
  asyncValidators?: AsyncValidator<T>[];
  /** May stay empty; truth values may unless this says otherwise. */
  optional?: boolean;
  /** Leaves out the blanks around a name or an address, as phones' keyboards add one after it. */
  trims?: boolean;
  /** Turns the value into what the site gets. */
  encode?: (value: T | null) => unknown;
  /** Writes and reads the value for keeping it unsent, where it is more than texts and records. */
  keeps?: { write: (value: T | null) => unknown; read: (kept: unknown) => T };
  /** Compares two values as the site would, where they are more than texts, numbers or lists. */
  isSame?: (a: T | null, b: T | null) => boolean;
}

/** One named value of a form, with its error and whether it differs from what is saved. */
export class FormField<T> {
  readonly value: Ref<T | null>;
  readonly error = new Ref<string | null>(null);
  /** What it is typed into. */
  readonly input: RefObject<TextInputHandle | null> = { current: null };
  /** Written by hand, and not chosen. */
  isTyped = false;
  /** A password or the like, which is written down nowhere. */
  isSecret = false;
  /** The value as a page of its own is changing it, until that page saves it into the field. */
  draft: Ref<T | null> | null = null;
  private readonly saved: Ref<T | null>;
  private readonly dirty: Computed<boolean>;
  /** The value at the time of the last submit, until its outcome is known. */
  private snapshot: T | null = null;
  private editedSinceSnapshot = false;

  constructor(
    readonly form: AppForm,
    readonly name: string,
    private readonly options: FieldOptions<T>,
  ) {
    const initial = options.initialValue ?? null;
    this.value = new Ref(initial);
    this.saved = new Ref(initial);
    this.dirty = new Computed(() => !this.isSame(this.value.value, this.saved.value));
    if (initial !== null) void this.validate();
  }

  get isDirty(): boolean {
    return this.dirty.value;
  }

  /** The error as its input shows it: not before the user has been there, or tried to submit. */
  get visibleError(): string | null {
    return this.isDirty || this.form.showsAllErrors.value ? this.error.value : null;
  }

  get sentValue(): unknown {
    const value = this.given;
    return this.options.encode ? this.options.encode(value) : value;
  }

  /** Sets a value from code. */
  setValue(value: T | null): void {
    this.editedSinceSnapshot = false;
    this.store(value);
  }

  /** Takes what the user entered. */
  edit(value: T | null): void {
    this.editedSinceSnapshot = true;
    this.store(value);
  }

  /** Sets a value that came from the site, which counts as saved. */
  load(value: T | null): void {
    this.saved.set(value);
    this.setValue(value);
  }

  async validate({ includeAsync = false } = {}): Promise<boolean> {
    const value = this.given;
    if (this.isOnlySentBack) return this.settle(null);
    const { validators = [], asyncValidators = [] } = this.options;
    const checks: Validator<T>[] = this.isOptional
      ? validators
      : [requiredValidator, ...validators];
    for (const check of checks) {
      const error = check(value);
      if (error !== null) return this.settle(error);
    }
    if (includeAsync) {
      for (const check of asyncValidators) {
        const error = await check(value);
        // The value was changed while the site checked it, so the answer no longer counts.
        if (!this.isSame(value, this.given)) return this.error.peek() === null;
        if (error !== null) return this.settle(error);
      }
    }
    return this.settle(null);
  }

  /** Its name with what was changed and not saved; empty where there is nothing to keep. */
  get unsent(): [name: string, value: unknown][] {
    const value = (this.draft ?? this.value).peek();
    if (this.isSecret || this.isSame(value, this.saved.peek())) return [];
    const { keeps } = this.options;
    return [[this.name, keeps ? keeps.write(value) : value]];
  }

  takeBack(written: InputValues): void {
    if (!(this.name in written)) return;
    // Written by the same field before, so it has the right type.
    const value = written[this.name];
    delete written[this.name];
    const { keeps } = this.options;
    this.edit(keeps ? keeps.read(value) : (value as T | null));
  }

  get isAsInSnapshot(): boolean {
    return this.isSame(this.snapshot, this.value.peek());
  }

  takeSnapshot(): void {
    this.snapshot = this.value.peek();
    this.editedSinceSnapshot = false;
  }

  /** The snapshot was saved. What a callback has set since counts as saved too. */
  keepSnapshot(): void {
    this.saved.set(this.editedSinceSnapshot ? this.snapshot : this.value.peek());
  }

  private isSame(a: T | null, b: T | null): boolean {
    return (this.options.isSame ?? sameValue)(a, b) || (isBlankText(a) && isBlankText(b));
  }

  /** What is checked and sent. */
  private get given(): T | null {
    const value = this.value.peek();
    return this.options.trims && typeof value === 'string' ? (value.trim() as T) : value;
  }

  /**
   * The site has this value, whatever the form's own rules say: a save that changes something else
   * is no reason to refuse it. Nothing at all is no such value.
   */
  private get isOnlySentBack(): boolean {
    const value = this.value.peek();
    const isEmpty = Array.isArray(value) ? value.length === 0 : requiredValidator(value) !== null;
    return !isEmpty && this.isSame(value, this.saved.peek());
  }

  private get isOptional(): boolean {
    return this.options.optional ?? typeof this.value.peek() === 'boolean';
  }

  private store(value: T | null): void {
    if (sameValue(value, this.value.peek())) return;
    this.value.set(value);
    void this.validate();
  }

  private settle(error: string | null): boolean {
    this.error.set(error);
    return error === null;
  }
}

function sameValue(a: unknown, b: unknown): boolean {
  if (Array.isArray(a) && Array.isArray(b)) {
    return a.length === b.length && a.every((item, i) => Object.is(item, b[i]));
  }
  return Object.is(a, b);
}
