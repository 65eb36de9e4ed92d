import { SUPPORT_EMAIL } from "../configuration"
import { i18n } from "./i18n"

/**
 * One entry of a text table: a function that gives the text of `id` in the language active at the
 * moment of the call, or `message`, the English default, where the language has no such entry.
 * It takes the values that the default names: "{name}", "{count, plural, one {…} other {…}}".
 * Only "{supportEmail}", the configured address, is always there.
 */
export const text = <Message extends string>(id: string, message: Message): Text<Message> =>
  ((values?: Given) => translate(id, message, values)) as Text<Message>

export const translate = (id: string, message?: string, values?: Given): string =>
  i18n._({ id, message, values: keepBackslashes({ supportEmail: SUPPORT_EMAIL, ...values }) })

export type Value = string | number

/** A value that is absent shows nothing. */
export type Given = Record<string, Value | undefined>

export type Text<Message extends string> = keyof Values<Message> extends never
  ? () => string
  : (values: Flat<Values<Message>>) => string

/** The values that a message names. A plural wants a number; its forms hold no further names. */
export type Values<Message extends string> = Message extends `${string}{${infer Head}}${infer Tail}`
  ? Head extends `${infer Count}, plural, ${string}`
    ? Record<Count, number> & (Tail extends `${string}}}${infer Rest}` ? Values<Rest> : unknown)
    : Record<Head, Value> & Values<Tail>
  : unknown

type Flat<T> = { [Key in keyof T]: T[Key] }

/** The library decodes "\x41" and "\u0041" in the finished text, in what people wrote too. */
const keepBackslashes = (values: Given) =>
  mapTexts(values, (written) => written.replaceAll("\\", "\\x5c"))

export const mapTexts = (values: Given, change: (text: string) => string): Given =>
  Object.fromEntries(
    Object.entries(values).map(([name, value]) => [
      name,
      typeof value === "string" ? change(value) : value,
    ]),
  )
