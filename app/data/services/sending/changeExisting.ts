import type { DatabaseClient, Message, RecordValues } from "@/data/protocol"
import { MessageState } from "@/foundation"

/** Changes a stored message, unless the viewer has deleted it. Returns whether it was changed. */
export const changeExisting = (
  db: DatabaseClient,
  values: RecordValues<Message> & { id: string },
): boolean => {
  let isChanged = false
  db.safeSaveWithConditions("Message", values, (save) => {
    const stored = db.getById("Message", values.id)
    isChanged = stored !== undefined && stored.state !== MessageState.REMOVED
    if (isChanged) save()
  })
  return isChanged
}
