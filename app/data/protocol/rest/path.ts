/**
 * A path in which each inserted value stays one segment, whatever it holds: ids also come from
 * links, scanned codes and mentions. `Http` refuses the two that encoding can't tame, "." and "..".
 */
export const path = (parts: TemplateStringsArray, ...values: string[]): string =>
  String.raw({ raw: parts }, ...values.map(encodeURIComponent))
