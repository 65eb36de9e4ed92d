/**
 * Builds a path. Each inserted value is encoded, so that it can't add segments or a query: ids also
 * come from links, QR codes and mentions. Encoding doesn't change "." and "..", which `Http`
 * refuses, and would throw for half of a character pair.
 */
export const path = (parts: TemplateStringsArray, ...values: string[]): string =>
  String.raw({ raw: parts }, ...values.map((value) => encodeURIComponent(wellFormed(value))))

const wellFormed = (value: string) => String(value).replace(/\p{Surrogate}/gu, "\ufffd")
