import type { DatabaseClient, Reaction, RecordValues } from "@/data/protocol"

/** Adds or removes the viewer's reaction. Returns true if it was added. */
export const toggle = (
  db: DatabaseClient,
  reaction: RecordValues<Reaction> & { id: string },
): boolean => {
  const stored = db.getById("Reaction", reaction.id)
  const changed = toggled(stored)
  db.safeSave("Reaction", { ...reaction, ...changed, toggles: (stored?.toggles ?? 0) + 1 })
  return changed.own
}

/**
 * Undoes a failed toggle by toggling the current state again. This also works if the user has
 * toggled several times and only some of the requests failed.
 */
export const toggleBack = (db: DatabaseClient, id: string): void => {
  const reaction = db.getById("Reaction", id)
  // The state that was received since already lacks the failed toggle.
  if (!reaction?.toggles) return
  db.safeSave("Reaction", { id, ...toggled(reaction), toggles: reaction.toggles - 1 })
}

/** The service has confirmed a toggle without sending the current state. */
export const confirmToggle = (db: DatabaseClient, id: string): void => {
  const toggles = db.getById("Reaction", id)?.toggles
  if (toggles) db.safeSave("Reaction", { id, toggles: toggles - 1 })
}

type Counted = Pick<Reaction, "count" | "own">

const toggled = ({ count, own }: Counted = { count: 0, own: false }): Counted => ({
  count: own ? count - 1 : count + 1,
  own: !own,
})
