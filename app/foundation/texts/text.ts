import { SUPPORT_EMAIL } from "../configuration"
import { i18n } from "./i18n"

/**
 * Creates an entry of a text table: a function that returns the text of `id` in the current
 * language or, if that has no such text, `message`, the English default. Its argument contains the
 * values for the placeholders in the default: "{name}", "{count, plural, one {…} other {…}}". Only
 * "{supportEmail}" is filled in automatically.
 */
export const text = <Message extends string>(id: string, message: Message): Text<Message> =>
  ((values?: Given) => translate(id, message, values)) as Text<Message>

export const translate = (id: string, message?: string, values?: Given): string =>
  i18n._({ id, message, values: keepBackslashes({ supportEmail: SUPPORT_EMAIL, ...values }) })

export type Value = string | number

/** Undefined values are shown as an empty text. */
export type Given = Record<string, Value | undefined>

export type Text<Message extends string> = keyof Values<Message> extends never
  ? () => string
  : (values: Flat<Values<Message>>) => string

/**
 * The values for a message's placeholders. A plural needs a number; its forms can't contain
 * placeholders.
 */
export type Values<Message extends string> = Message extends `${string}{${infer Head}}${infer Tail}`
  ? Head extends `${infer Count}, plural, ${string}`
    ? Record<Count, number> & (Tail extends `${string}}}${infer Rest}` ? Values<Rest> : unknown)
    : Head extends "supportEmail"
      ? Values<Tail>
      : Record<Head, Value> & Values<Tail>
  : unknown

type Flat<T> = { [Key in keyof T]: T[Key] }

/**
 * The library decodes "\x41" and "\u0041" in the finished text. Escape the backslashes in values,
 * so that users' texts stay unchanged.
 */
const keepBackslashes = (values: Given) =>
  mapTexts(values, (written) => written.replaceAll("\\", "\\x5c"))

export const mapTexts = (values: Given, change: (text: string) => string): Given =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      name,
      typeof value === "string" ? change(value) : value,
    ]),
  )
