import type { DatabaseClient, Reaction, RecordValues } from "@/data/protocol"

/** Adds or removes the viewer's reaction. Returns true if it was added. */
export const toggle = (
  db: DatabaseClient,
  reaction: RecordValues<Reaction> & { id: string },
): boolean => {
  const changed = toggled(db.getById("Reaction", reaction.id))
  db.safeSave("Reaction", { ...reaction, ...changed })
  const stored = db.getById("Reaction", reaction.id)
  if (stored) togglesSinceReceived.set(stored, (togglesSinceReceived.get(stored) ?? 0) + 1)
  return changed.own
}

/**
 * Undoes a failed toggle by toggling the current state again. This also works if the user has
 * toggled several times and only some of the requests failed.
 */
export const toggleBack = (db: DatabaseClient, id: string): void => {
  const reaction = db.getById("Reaction", id)
  if (!reaction || togglesSinceReceived.get(reaction) === 0) return
  db.safeSave("Reaction", { id, ...toggled(reaction) })
  togglesSinceReceived.set(reaction, (togglesSinceReceived.get(reaction) ?? 1) - 1)
}

/**
 * Call this for reactions whose current state has just been received from the service. It already
 * includes all toggles.
 */
export const confirm = (reactions: Iterable<Reaction>): void => {
  for (const reaction of reactions)
    if (togglesSinceReceived.has(reaction)) togglesSinceReceived.set(reaction, 0)
}

/** The number of toggles of a reaction since its state was last received from the service. */
const togglesSinceReceived = new WeakMap<Reaction, number>()

type Counted = Pick<Reaction, "count" | "own">

const toggled = ({ count, own }: Counted = { count: 0, own: false }): Counted => ({
  count: own ? count - 1 : count + 1,
  own: !own,
})
