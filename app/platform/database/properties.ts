import type { Property } from "./types"

type Options<T> = {
  /** The property may be null, which is also its default. */
  optional?: boolean
  /** Speeds up filters that compare the property for equality. */
  indexed?: boolean
  /**
   * The value of new records that don't set the property. Without it, a required property must be
   * set.
   */
  default?: NoInfer<T>
}
type Optional<T> = Options<T> & { optional: true }

export function text<T extends string = string>(options: Optional<T>): Property<T | null>
export function text<T extends string = string>(options?: Options<T>): Property<T>
export function text(options?: Options<string>): Property {
  return scalar("text", options)
}

/** A whole number; a fraction is cut off. */
export function integer(options: Optional<number>): Property<number | null>
export function integer(options?: Options<number>): Property<number>
export function integer(options?: Options<number>): Property {
  return scalar("integer", options)
}

export function double(options: Optional<number>): Property<number | null>
export function double(options?: Options<number>): Property<number>
export function double(options?: Options<number>): Property {
  return scalar("double", options)
}

export function boolean(options: Optional<boolean>): Property<boolean | null>
export function boolean(options?: Options<boolean>): Property<boolean>
export function boolean(options?: Options<boolean>): Property {
  return scalar("boolean", options)
}

/** A point in time. It can be set as a `Date` or as an ISO 8601 string, and is read as a `Date`. */
export function date<T extends Date = Date>(options: Optional<Date | string>): Property<T | null>
export function date<T extends Date = Date>(options?: Options<Date | string>): Property<T>
export function date(options?: Options<Date | string>): Property {
  return scalar("date", options)
}

/** A list of texts, empty by default. To change it, assign a new list. */
export function textList(options: { nullElements: true }): Property<readonly (string | null)[]>
export function textList(): Property<readonly string[]>
export function textList(options?: { nullElements: true }): Property {
  return { kind: "textList", optional: false, indexed: false, ...options }
}

/** A record of the named class, or null. */
export const link = <T>(target: string): Property<T | null> => ({
  kind: "link",
  target,
  optional: true,
  indexed: false,
})

/** Records of the named class, without deleted ones. */
export const links = <T>(target: string): Property<readonly T[]> => ({
  kind: "links",
  target,
  optional: false,
  indexed: false,
})

const scalar = (kind: Property["kind"], options: Options<unknown> = {}): Property => ({
  kind,
  optional: options.optional ?? false,
  indexed: options.indexed ?? false,
  default: options.default,
})
