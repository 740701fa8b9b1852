import { apiRequest } from '@/core/api';
import { sleep } from '@/core/async';
import { ErrorController, showErrorGrowl } from '@/core/errors';
import { HttpError } from '@/core/failures';
import type { JsonMap } from '@/core/jsonTypes';
import { Computed, EventEmitter } from '@/core/reactions';
import { Ref } from '@/core/ref';
import type { InputValues } from '@/routes/AppRoute';
import { hideErrorGrowl } from '@/ui/growl/showGrowlSnackbar';
import { type FieldOptions, FormField } from './FormField';

type MaybePromise<T> = T | Promise<T>;

export interface AppFormOptions {
  /** Read when the form loads; without it the form starts from an empty map. */
  loadUrl?: string;
  /** Receives the values, unless `onSubmit` sends them itself. Read after `onBeforeSubmit`. */
  submitUrl?: string;
  /**
   * Fills the fields from what was loaded. Whoever asks for more first fills them only if this is
   * still the latest load.
   */
  onLoad?: (payload: JsonMap, isLatest: () => boolean) => MaybePromise<void>;
  /** The last word before sending: anything but true cancels silently. May change the values. */
  onBeforeSubmit?: (values: JsonMap) => MaybePromise<boolean>;
  onSubmitSuccess?: (payload: JsonMap) => MaybePromise<void>;
  /**
   * Asks the site whether a request without a good answer has worked. Gives the answer that it
   * would have sent; null if it hasn't.
   */
  findAnswer?: (values: JsonMap) => Promise<JsonMap | null>;
  /** Whether an answer is a success; unless this says otherwise, one whose "success" isn't false. */
  isSuccess?: (payload: JsonMap) => boolean;
  /** Hears of an answer that is none; without it the user is told that something went wrong. */
  onSubmitError?: (payload: JsonMap) => MaybePromise<void>;
  /** Submits in a way of its own, in place of all the above. */
  onSubmit?: () => MaybePromise<void>;
  popOnSuccess?: boolean;
  /** The form can be sent without a change. */
  submitsUnchanged?: boolean;
  /** Ask before unsaved changes are left behind. */
  confirmDiscard?: boolean;
}

/** Work that has to end before the values are whole, such as an upload. */
export interface Preparation {
  readonly isUnderWay: boolean;
  /** False stops the submit. */
  settle(): Promise<boolean>;
}

/** Tells the pages of phones that the input with the cursor has to come back into view. */
export const cursorSought = new EventEmitter<void>();

const FAILED = 'Something went wrong. Check your connection and try again.';

/**
 * Behind every editing screen: where the values come from, where they go, and what the views show
 * meanwhile. A submit takes a snapshot: what was sent is saved, what is typed meanwhile is not.
 */
export class AppForm {
  readonly errorController = new ErrorController(() => this.load());
  readonly fields = new Ref<FormField<never>[]>([]);
  readonly loaded: Ref<boolean>;
  readonly submitting = new Ref(false);
  /** A submit was refused by the fields, so that each shows its error, touched or not. */
  readonly showsAllErrors = new Ref(false);
  readonly firstError = new Computed<string | null>(
    () => this.fields.value.find((field) => field.error.value !== null)?.error.value ?? null,
  );
  readonly dirty = new Computed(() => this.fields.value.some((field) => field.isDirty));

  /** Closes the page or pane of the form, while that is on top. */
  close: () => void = () => {};
  isOnTop = (): boolean => false;
  readonly preparations = new Set<Preparation>();
  private disposed = false;
  private loads = 0;
  private written: InputValues = {};

  constructor(readonly options: AppFormOptions = {}) {
    // With nothing to wait for, the first drawing shows the inputs.
    this.loaded = new Ref(!options.loadUrl && !options.onLoad);
  }

  field<T>(name: string, options: FieldOptions<T> = {}): FormField<T> {
    const field = new FormField<T>(this, name, options);
    this.fields.update((fields) => [...fields, field as unknown as FormField<never>]);
    return field;
  }

  get hasErrors(): boolean {
    return this.firstError.value !== null;
  }

  get canSubmit(): boolean {
    return (this.dirty.value || this.options.submitsUnchanged === true) && !this.hasErrors;
  }

  /** Something that belongs in its values has not arrived yet. */
  get isUnderWay(): boolean {
    return [...this.preparations].some((one) => one.isUnderWay);
  }

  get asksBeforeLeaving(): boolean {
    return (this.dirty.peek() || this.isUnderWay) && this.options.confirmDiscard !== false;
  }

  get values(): JsonMap {
    return Object.fromEntries(this.fields.peek().map((field) => [field.name, field.sentValue]));
  }

  /**
   * Changed values that aren't saved, without secrets. Empty unless some of them were written by
   * hand.
   */
  get unsent(): InputValues {
    const fields = this.fields.peek();
    const written = fields.filter(({ isTyped }) => isTyped).flatMap((field) => field.unsent);
    if (written.length === 0) return {};
    return Object.fromEntries([...written, ...fields.flatMap((field) => field.unsent)]);
  }

  /**
   * Never fails: what goes wrong stands in `errorController`. What was `written` on the page before
   * takes the place of what is loaded. Only the latest load counts, or a late answer would take the
   * place of what was typed since.
   */
  async load(written = this.written): Promise<void> {
    this.written = written;
    const { loadUrl, onLoad } = this.options;
    const load = ++this.loads;
    const isLatest = () => load === this.loads && !this.disposed;
    this.disposed = false;
    try {
      const payload = loadUrl === undefined ? {} : await apiRequest(loadUrl);
      if (!isLatest()) return;
      await onLoad?.(payload, isLatest);
      if (!isLatest()) return;
      for (const field of this.fields.peek()) field.takeBack(this.written);
      await this.validateAll();
      if (isLatest()) this.loaded.set(true);
    } catch (error) {
      if (isLatest()) this.errorController.setFromError(error);
    }
  }

  /** Validates every field, so that all of them show what is wrong. */
  async validateAll({ includeAsync = false } = {}): Promise<boolean> {
    const results = await Promise.all(
      this.fields.peek().map((field) => field.validate({ includeAsync })),
    );
    return results.every(Boolean);
  }

  /** Never fails, and runs once at a time. */
  async submit(): Promise<void> {
    if (this.submitting.peek()) return;
    this.submitting.set(true);
    hideErrorGrowl();
    try {
      if (await this.send()) {
        this.submitting.set(false);
        if (this.options.popOnSuccess && !this.disposed) this.close();
      }
    } catch (error) {
      showErrorGrowl(error, { message: FAILED });
    } finally {
      this.submitting.set(false);
    }
  }

  /** Its screen is gone: a load that is still under way changes nothing any more. */
  dispose(): void {
    this.disposed = true;
  }

  private async send(): Promise<boolean> {
    const ready = await Promise.all([...this.preparations].map((one) => one.settle()));
    if (ready.includes(false)) return false;
    const fields = this.fields.peek();
    do {
      for (const field of fields) field.takeSnapshot();
      const typedIn = this.fieldInFocus;
      if (!(await this.validateAll({ includeAsync: true }))) {
        this.showsAllErrors.set(true);
        // Enter takes the cursor out of its input right after this.
        await sleep(0);
        this.leadToError(typedIn);
        return false;
      }
      // Values typed while the site checked the last ones have to be checked as well.
    } while (!fields.every((field) => field.isAsInSnapshot));
    const { onSubmit, onBeforeSubmit, onSubmitSuccess, onSubmitError } = this.options;
    if (onSubmit) {
      await onSubmit();
      this.keepSnapshot();
      return true;
    }

    const values = this.values;
    if (onBeforeSubmit && (await onBeforeSubmit(values)) !== true) return false;
    const { submitUrl } = this.options;
    if (submitUrl === undefined) throw new Error('A form without submitUrl needs onSubmit.');
    const payload = await this.request(submitUrl, values);
    if (!this.isSuccess(payload)) {
      if (onSubmitError) await onSubmitError(payload);
      else showErrorGrowl(null, { message: FAILED });
      return false;
    }
    try {
      await onSubmitSuccess?.(payload);
    } finally {
      this.keepSnapshot();
    }
    return true;
  }

  /**
   * What the site has refused may stand far up the page. Whoever has gone on meanwhile, here or
   * elsewhere, is left alone.
   */
  private leadToError(typedIn: FormField<never> | undefined): void {
    const fields = this.fields.peek();
    const isInPlace = [undefined, typedIn].includes(this.fieldInFocus);
    const isWaitedFor =
      isInPlace && this.isOnTop() && fields.every((field) => field.isAsInSnapshot);
    const refused = fields.find((field) => field.error.peek() !== null);
    const input = isWaitedFor ? refused?.input.current : null;
    // People can scroll away from it with the keyboard open, and to focus it again would do nothing.
    if (input?.isFocused()) cursorSought.emit();
    else input?.focus();
  }

  private get fieldInFocus(): FormField<never> | undefined {
    return this.fields.peek().find(({ input }) => input.current?.isFocused());
  }

  /**
   * A lost answer may have been a good one. So may the first of two, where a browser has sent again
   * what a closing connection left unanswered, and was refused then.
   */
  private async request(url: string, values: JsonMap): Promise<JsonMap> {
    const find = async () => this.options.findAnswer?.(values).catch(() => null);
    let payload: JsonMap;
    try {
      payload = await apiRequest(url, { data: values });
    } catch (error) {
      const found = error instanceof HttpError && (await find());
      if (found) return found;
      throw error;
    }
    return this.isSuccess(payload) ? payload : ((await find()) ?? payload);
  }

  private isSuccess(payload: JsonMap): boolean {
    return this.options.isSuccess?.(payload) ?? payload.success !== false;
  }

  private keepSnapshot(): void {
    for (const field of this.fields.peek()) field.keepSnapshot();
    this.showsAllErrors.set(false);
  }
}
