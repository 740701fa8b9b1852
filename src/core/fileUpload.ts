import { isAppAway, onLifecycleChange, untilOpened } from '@/platform/lifecycle';
import { apiRequest } from './api';
import { AppCancelTokenException, HttpError } from './failures';
import type { UploadFile } from './http';
import type { JsonMap } from './jsonTypes';
import { Ref } from './ref';

export enum FileUploadRequestState {
  none = 'none',
  uploading = 'uploading',
  /** All bytes are out, and the site works on them. */
  processing = 'processing',
  done = 'done',
  canceled = 'canceled',
}

const { none, uploading, processing, done, canceled } = FileUploadRequestState;

/** From here on the rest of the way is the site's. */
const SENT_FRACTION = 0.99;

/**
 * No answer came, or a server in front of the site has waited too long for the rest of the file. After
 * any other answer the site may have it.
 */
const isCut = (error: unknown): boolean =>
  error instanceof HttpError && (!error.response || error.response.status === 408);

/** One file on its way to the site, with what a view needs to show it and to stop it. */
export class FileUploadRequest {
  readonly state = new Ref(none);
  /** The file is being made ready. */
  readonly busy = new Ref(false);
  readonly sentBytes = new Ref(0);
  readonly totalBytes = new Ref(0);
  /** From 0 to 1. */
  readonly progress = new Ref(0);
  private readonly transfer = new AbortController();

  constructor(
    private readonly path: string,
    private readonly file: Promise<UploadFile>,
    private readonly data: JsonMap = {},
  ) {
    // Without this a file that fails before the start would count as an unhandled error.
    file.catch(() => {});
  }

  /** Gives back the answer's payload. An upload that fails ends as canceled, and fails here too. */
  async start(): Promise<JsonMap> {
    if (this.state.peek() !== none) throw new Error('Already started file upload request.');
    this.state.set(uploading);
    try {
      const file = await this.preparedFile();
      const payload = await this.send(file).finally(() => file.removeCopy?.());
      this.throwIfCanceled();
      this.sentBytes.set(this.totalBytes.peek());
      this.state.set(done);
      return payload;
    } catch (error) {
      this.throwIfCanceled();
      this.state.set(canceled);
      throw error;
    }
  }

  /** Stops the transfer, wherever it is. */
  cancel(): void {
    if (this.state.peek() === done) return;
    this.state.set(canceled);
    this.transfer.abort();
  }

  private async preparedFile(): Promise<UploadFile> {
    this.busy.set(true);
    try {
      return await this.file;
    } finally {
      this.busy.set(false);
    }
  }

  /**
   * Phones cut the connection of an app that nobody looks at, iPhones within seconds. What got no
   * answer then is sent once more when people are back: a file that arrived twice shows up once.
   */
  private async send(file: UploadFile): Promise<JsonMap> {
    let wasLeft = isAppAway();
    const unfollow = onLifecycleChange((state) => {
      wasLeft ||= state === 'paused';
    });
    try {
      for (;;) {
        try {
          return await this.transferFile(file);
        } catch (error) {
          if (!wasLeft || !isCut(error)) throw error;
          await untilOpened();
          wasLeft = false;
        }
      }
    } finally {
      unfollow();
    }
  }

  private async transferFile(file: UploadFile): Promise<JsonMap> {
    this.throwIfCanceled();
    this.state.set(uploading);
    return apiRequest(this.path, {
      data: this.data,
      uploadFile: file,
      onSendProgress: (sent, total) => this.showProgress(sent, total),
      signal: this.transfer.signal,
    });
  }

  private showProgress(sent: number, total: number): void {
    if (this.state.peek() === canceled) return;
    this.sentBytes.set(sent);
    this.totalBytes.set(total);
    this.progress.set(total > 0 ? sent / total : 0);
    if (this.progress.peek() >= SENT_FRACTION) this.state.set(processing);
  }

  private throwIfCanceled(): void {
    if (this.state.peek() === canceled) throw new AppCancelTokenException();
  }
}
