import { apiRequest } from '@/core/api';
import { apiSend, HttpError } from '@/core/http';
import { siteBaseUrl } from '@/platform/addresses';

/** Gives the text to show under the input, or null when the value is fine. */
export type Validator<T> = (value: T | null) => string | null;
export type AsyncValidator<T> = (value: T | null) => Promise<string | null>;

/** A value that knows by itself whether there is anything in it, as rich text does. */
interface Fillable {
  readonly hasContent: boolean;
}

export const requiredValidator: Validator<unknown> = (value) =>
  isMissing(value) ? 'You must enter a value.' : null;

function isMissing(value: unknown): boolean {
  if (value === null || value === undefined || value === '' || value === 0 || value === false) {
    return true;
  }
  return isBlankText(value);
}

/** Rich text without a word, whatever was typed and deleted in it. */
export const isBlankText = (value: unknown): boolean =>
  typeof value === 'object' &&
  value !== null &&
  'hasContent' in value &&
  !(value as Fillable).hasContent;

const lengthOf = (text: string | null) => [...(text ?? '')].length;

export const tooLong = (max: number) =>
  `Please enter a value shorter than or equal to ${max} characters.`;

export const maxLengthValidator =
  (max: number): Validator<string> =>
  (value) =>
    lengthOf(value) > max ? tooLong(max) : null;

export const minLengthValidator =
  (min: number): Validator<string> =>
  (value) =>
    value && lengthOf(value) < min
      ? `Please enter a value longer than or equal to ${min} characters.`
      : null;

/** For rich text, which counts its own length, and one more for the paragraph that it begins with. */
export const maxContentLengthValidator =
  (max = 1000): Validator<{ readonly contentLength: number }> =>
  (value) =>
    value && value.contentLength - 1 > max ? tooLong(max) : null;

export interface TextPattern {
  readonly expression: RegExp;
  readonly message: string;
}

export const hyphenPattern: TextPattern = {
  expression: /^[\w-]+$/,
  message: 'Please use only letters, numbers, and hyphens (-).',
};
/** @public */
export const underscorePattern: TextPattern = {
  expression: /^\w+$/,
  message: 'Please use only letters, numbers, and underscores (_).',
};
export const hyphenUnderscorePattern: TextPattern = {
  expression: /^[\w-]+$/,
  message: 'Please use only letters, numbers, hyphens (-), and underscores (_).',
};
export const emailPattern: TextPattern = {
  expression: /^[A-Z0-9._%+-]+@[A-Z0-9.-]+\.[A-Z]{2,}$/i,
  message: 'Please enter a valid email address.',
};

/** The empty text passes: whether a value is needed is another question. */
export const patternValidator =
  (pattern: TextPattern | RegExp, message?: string): Validator<string> =>
  (value) => {
    if (!value) return null;
    const expression = pattern instanceof RegExp ? pattern : pattern.expression;
    if (expression.test(value)) return null;
    if (message) return message;
    return pattern instanceof RegExp
      ? 'Input contains one or more invalid characters.'
      : pattern.message;
  };

export const uniqueValidator =
  (existing: readonly string[]): Validator<string> =>
  (value) =>
    value !== null && existing.includes(value)
      ? 'Looks like you already have that. Inputs must be unique.'
      : null;

interface AvailabilityOptions {
  /** The address that answers 404 for a value that is taken. */
  checkPath: string;
  /** The name of the value in messages, as in "This username is already in use." */
  label: string;
  /** The value that the user already has. */
  initialValue?: string | null;
  allowEmpty?: boolean;
}

export const availabilityValidator =
  ({ checkPath, label, initialValue, allowEmpty }: AvailabilityOptions): AsyncValidator<string> =>
  async (value) => {
    if (value === (initialValue ?? null) || (allowEmpty && value === '')) return null;
    return (await isTaken(checkPath, value)) ? `This ${label} is already in use.` : null;
  };

/** Asks the site whether somebody has a value already. */
export async function isTaken(checkPath: string, value: unknown): Promise<boolean> {
  try {
    await apiSend(`${siteBaseUrl}/site-api${checkPath}`, { data: { value }, withAuth: true });
    return false;
  } catch (error) {
    const status = error instanceof HttpError ? error.response?.status : null;
    if (status === 404) return true;
    // The session has ended. This way of asking heeds what an answer says about that.
    if (status === 401) await apiRequest(checkPath, { data: { value } });
    throw error;
  }
}
