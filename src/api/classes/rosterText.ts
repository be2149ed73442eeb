/**
 * A roster as the service reads it: one pupil a line, the name before the number. Some teachers type
 * several on one line: 张三 1201 李四 1202.
 */
export const toRosterText = (typed: string) =>
  typed
    .split('\n')
    .map((line) =>
      /^(?:\D+\s\d+\s)+\D+\s\d+\s*$/.test(line)
        ? line.replace(/(\d)\s+(?=[^\s\d])/g, '$1\n')
        : line,
    )
    .join('\n')
