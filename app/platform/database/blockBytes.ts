import type { BlockContent, BlockPart } from "./blockContent"
import type { StoredValue } from "./columns"

/** Texts longer than this are stored outside of the JSON. */
const LONG = 64

/**
 * Serialises a block: the JSON of its records, then their long texts. Most of a database is the
 * text of messages, and cutting it out of one string takes a third of the time that a JSON parser
 * needs. ASCII texts and others are kept apart, because one emoji doubles the memory of its whole
 * string.
 */
export const toBytes = (content: BlockContent): Uint8Array<ArrayBuffer> => {
  const plain: string[] = []
  const others: string[] = []
  const shorten = (value: StoredValue): StoredValue => {
    if (typeof value !== "string" || value.length <= LONG) return value
    if (PLAIN.test(value)) {
      plain.push(value)
      return value.length
    }
    // Half an emoji, left over when a text was cut, can't be encoded as UTF-8, but JSON escapes it.
    if (!value.isWellFormed()) return value
    others.push(value)
    return -value.length
  }
  const parts = content.map((part) => {
    const columns = textColumns(part.columns)
    const rows = part.rows.map((row) => {
      const short = row.slice()
      for (const column of columns) short[column] = shorten(row[column]!)
      return short
    })
    return { ...part, rows }
  })
  return join([JSON.stringify(parts), plain.join(""), others.join("")])
}

export const fromBytes = (bytes: ArrayBuffer): BlockContent => {
  const [json, plain, others] = split(bytes)
  const parts: (Omit<BlockPart, "rows"> & { rows: StoredValue[][] })[] = JSON.parse(json)
  const nextPlain = cutInto(plain)
  const nextOther = cutInto(others)
  for (const { columns, rows } of parts) {
    const texts = textColumns(columns)
    for (const row of rows) {
      for (const column of texts) {
        const length = row[column]
        if (typeof length !== "number") continue
        row[column] = length > 0 ? nextPlain(length) : nextOther(-length)
      }
    }
  }
  return parts
}

/** Positions of the text columns in a row. A number there is the length of a long text. */
const textColumns = (columns: string[]): number[] =>
  columns.flatMap((column, index) => (/ text\??$/.test(column) ? [index + 1] : []))

const cutInto = (text: string) => {
  let position = 0
  return (length: number): string => {
    const start = position
    position += length
    return text.substring(start, position)
  }
}

/** Joins the texts, preceded by their lengths. */
const join = (texts: [string, string, string]): Uint8Array<ArrayBuffer> => {
  const encoded = texts.map((text) => new TextEncoder().encode(text))
  const lengths = new Uint32Array(encoded.map(({ length }) => length))
  const total = encoded.reduce((sum, { length }) => sum + length, lengths.byteLength)
  const bytes = new Uint8Array(total)
  let position = 0
  for (const part of [new Uint8Array(lengths.buffer), ...encoded]) {
    bytes.set(part, position)
    position += part.length
  }
  return bytes
}

const split = (bytes: ArrayBuffer): [string, string, string] => {
  const [json, plain, others] = new Uint32Array(bytes, 0, 3) as unknown as [number, number, number]
  // By default, the decoder drops a byte order mark at the beginning, and all positions change.
  const decoder = new TextDecoder("utf-8", { ignoreBOM: true })
  const decode = (start: number, length: number) =>
    decoder.decode(new Uint8Array(bytes, start, length))
  return [decode(12, json), decode(12 + json, plain), decode(12 + json + plain, others)]
}

// biome-ignore lint/suspicious/noControlCharactersInRegex: all of ASCII is meant
const PLAIN = /^[\x00-\x7f]*$/
