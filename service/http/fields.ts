/**
 * Request bodies are untrusted: these functions convert a value of any type to the expected one.
 */

export type Fields = Record<string, unknown>

export const asFields = (value: unknown): Fields =>
  typeof value === "object" && value !== null ? (value as Fields) : {}

export const asText = (value: unknown): string =>
  typeof value === "string" || typeof value === "number" ? String(value) : ""

export const asOptionalText = (value: unknown): string | null => asText(value) || null

export const asList = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

export const asTexts = (value: unknown): string[] => asList(value).map(asText).filter(Boolean)

/** The client keeps ids as strings, the service as numbers. */
export const asId = (value: unknown): number => (asText(value) ? Number(value) : Number.NaN)

export const asIds = (value: unknown): number[] => asTexts(value).map(Number)

export const asNumber = (value: unknown): number | undefined =>
  typeof value === "number" && Number.isFinite(value) ? value : undefined
