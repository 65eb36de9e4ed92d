import type { StoredRecord } from "@/platform/database"

/** A change that the viewer already sees, but that the service has not confirmed yet. */
export type RunningChange = {
  record: StoredRecord
  /** The room that the record belongs to, if it arrives with the room. */
  roomId?: string
  /** The previous values of the changed fields. */
  before: Record<string, unknown>
  request: Promise<unknown>
}

/** Oldest first. */
export const runningChanges = new Set<RunningChange>()

/** The fields whose stored values the service may not know yet. */
export const getUnconfirmed = (record: StoredRecord): readonly string[] => {
  // This is called for thousands of records at once.
  if (!runningChanges.size) return NOTHING
  const changes = [...runningChanges].filter((change) => change.record === record)
  return changes.flatMap(({ before }) => Object.keys(before))
}

const NOTHING: readonly string[] = []

/**
 * Returns the received values of a record without the fields that the viewer is changing, because they
 * would jump back on the screen. If the service refuses the change, it is undone to these values.
 */
export const withoutUnconfirmed = <Received extends object>(
  record: StoredRecord | undefined,
  received: Received,
): Received => {
  const current = { ...received } as Record<string, unknown>
  for (const { before } of [...runningChanges].filter((change) => change.record === record))
    for (const field of Object.keys(before).filter((name) => name in current)) {
      before[field] = current[field]
      delete current[field]
    }
  return current as Received
}

/** Whether the viewer is changing the room or one of its topics. */
export const isBeingChanged = (roomId: string): boolean =>
  [...runningChanges].some((change) => change.roomId === roomId)
