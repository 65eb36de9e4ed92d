import type { CollectionChange, RecordChange } from "@/platform/database"

const ALL_KINDS = ["insertions", "deletions", "newModifications", "oldModifications"] as const

/**
 * Returns a function that tests whether a change is of one of these kinds. By default, any change
 * is.
 */
export const shouldUpdateCollection =
  (kinds: readonly (keyof CollectionChange)[] | null = ALL_KINDS) =>
  (changes: Partial<CollectionChange>): boolean =>
    (kinds ?? []).some((kind) => Boolean(changes[kind]?.length))

/** For lists that only have to render again when they contain other records than before. */
export const hasOtherRecords = shouldUpdateCollection(["insertions", "deletions"])

/**
 * Returns a function that tests whether a record was deleted or one of the properties has changed.
 * No screen uses this, because it is easy to forget a property: `hasNewDetails` names what to ignore.
 */
export const shouldUpdateObject =
  <Stored extends object = Record<never, never>>(
    properties: readonly (keyof NoInfer<Stored> & string)[] = [],
  ) =>
  ({ deleted, changedProperties = [] }: Partial<RecordChange>): boolean =>
    Boolean(deleted) || properties.some((property) => changedProperties.includes(property))

/** Splits a list into chunks. The given list is empty afterwards. */
export const chunkArray = <T>(list: T[], size: number): T[][] => {
  const chunks: T[][] = []
  for (let start = 0; start < list.length; start += size) {
    chunks.push(list.slice(start, start + size))
  }
  list.length = 0
  return chunks
}
