/**
 * Builds a path. Each inserted value is encoded, so that it can't add segments or a query: ids also
 * come from links, QR codes and mentions. Encoding doesn't change "." and "..", which `Http`
 * refuses.
 */
export const path = (parts: TemplateStringsArray, ...values: string[]): string =>
  String.raw({ raw: parts }, ...values.map(encodeURIComponent))
