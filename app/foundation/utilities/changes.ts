import type { CollectionChange, RecordChange } from "@/platform/database"

const ALL_KINDS = ["insertions", "deletions", "newModifications", "oldModifications"] as const

/** A test whether a change is one of the given kinds; without them, any change is. */
export const shouldUpdateCollection =
  (kinds: readonly (keyof CollectionChange)[] | null = ALL_KINDS) =>
  (changes: Partial<CollectionChange>): boolean =>
    (kinds ?? []).some((kind) => Boolean(changes[kind]?.length))

/**
 * A test whether a record was deleted or one of the given properties has changed. Only worth it for
 * records that change with every message; any other component should follow every change.
 */
export const shouldUpdateObject =
  <Stored extends object = Record<never, never>>(
    properties: readonly (keyof NoInfer<Stored> & string)[] = [],
  ) =>
  ({ deleted, changedProperties = [] }: Partial<RecordChange>): boolean =>
    Boolean(deleted) || properties.some((property) => changedProperties.includes(property))

/** Takes the items out of the given list, which is empty afterwards. */
export const chunkArray = <T>(list: T[], size: number): T[][] => {
  const chunks: T[][] = []
  for (let start = 0; start < list.length; start += size) {
    chunks.push(list.slice(start, start + size))
  }
  list.length = 0
  return chunks
}
