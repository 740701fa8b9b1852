/** Writes one log record where developers read it. */
export function developerLog(
  record: { level: string; logger: string; error?: unknown },
  text: string,
): void {
  // Levels other than these two, unknown ones included, go to `console.info`.
  const write =
    record.level === 'SEVERE'
      ? console.error
      : record.level === 'WARNING'
        ? console.warn
        : console.info;
  const line = `[${record.logger}] ${text}`;
  // Passed on only when present, or the console would print "undefined" after the text.
  if (record.error === undefined) write(line);
  else write(line, record.error);
}
