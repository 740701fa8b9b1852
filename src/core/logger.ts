import { developerLog } from '@/platform/developerLog';
import { addCrashLogLine, recordCrash } from './crashReports';
import { AppCancelTokenException, HttpError, OutdatedAppError, SignedOutError } from './failures';

const ORDINARY = [HttpError, AppCancelTokenException, OutdatedAppError, SignedOutError];

export type LogData = Record<string, unknown>;

const LogLevel = { FINE: 500, INFO: 800, WARNING: 900, SEVERE: 1000 } as const;
export type LogLevelName = keyof typeof LogLevel;

export interface LogRecord {
  level: LogLevelName;
  logger: string;
  message: string;
  data: LogData;
  time: Date;
  sequence: number;
  error?: unknown;
}

let rootLevel: number = LogLevel.INFO;
let printer: ((record: LogRecord) => void) | null = null;
let sequence = 0;

export function setRootLogLevel(level: LogLevelName): void {
  rootLevel = LogLevel[level];
}

export function attachLogPrinter(print: ((record: LogRecord) => void) | null): void {
  printer = print;
}

/** A named logger whose data goes along with every message. */
export class AppLogger {
  constructor(
    readonly name: string,
    readonly defaultData: LogData = {},
  ) {}

  /** The same logger with more data; what this one already says wins. */
  withData(data: LogData): AppLogger {
    return new AppLogger(this.name, { ...data, ...this.defaultData });
  }

  addData(data: LogData): void {
    Object.assign(this.defaultData, data);
  }

  fine(message: string, data?: LogData): void {
    this.log('FINE', message, data);
  }

  info(message: string, data?: LogData): void {
    this.log('INFO', message, data);
  }

  warning(message: string, data?: LogData): void {
    this.log('WARNING', message, data);
  }

  /** Also reports the error, unless it belongs to ordinary operation. */
  severe(message: string, error: unknown, data?: LogData): void {
    this.log('SEVERE', message, data, error);
    if (!ORDINARY.some((type) => error instanceof type)) recordCrash(error);
  }

  private log(level: LogLevelName, message: string, data?: LogData, error?: unknown): void {
    if (!printer || LogLevel[level] < rootLevel) return;
    printer({
      level,
      logger: this.name,
      message,
      data: data ? { ...this.defaultData, ...data } : this.defaultData,
      time: new Date(),
      sequence: sequence++,
      error,
    });
  }
}

export function logRecordPrinter(record: LogRecord): void {
  const text = recordText(record);
  developerLog(record, text);
  if (LogLevel[record.level] >= LogLevel.INFO) {
    addCrashLogLine(`[${record.logger}] (${record.level}): ${text}`);
  }
}

function recordText({ message, data }: LogRecord): string {
  if (Object.keys(data).length === 0) return message;
  try {
    return `${message} ${JSON.stringify(data)}`;
  } catch {
    return message;
  }
}
