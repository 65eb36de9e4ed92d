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

/** Whether the viewer is changing the room or one of its topics. */
export const isBeingChanged = (roomId: string): boolean =>
  [...runningChanges].some((change) => change.roomId === roomId)
