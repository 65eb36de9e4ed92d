import type { DatabaseClient, Reaction, RecordValues } from "@/data/protocol"

/** Gives the viewer's reaction or takes it back, and answers whether it is given now. */
export const toggle = (
  db: DatabaseClient,
  reaction: RecordValues<Reaction> & { id: string },
): boolean => {
  const changed = toggled(db.getById("Reaction", reaction.id))
  db.safeSave("Reaction", { ...reaction, ...changed })
  const stored = db.getById("Reaction", reaction.id)
  if (stored) ahead.set(stored, (ahead.get(stored) ?? 0) + 1)
  return changed.own
}

/**
 * Undoes a toggle that failed. It starts from the present state, so that of several quick toggles
 * each can fail on its own.
 */
export const toggleBack = (db: DatabaseClient, id: string): void => {
  const reaction = db.getById("Reaction", id)
  if (!reaction || ahead.get(reaction) === 0) return
  db.safeSave("Reaction", { id, ...toggled(reaction) })
  ahead.set(reaction, (ahead.get(reaction) ?? 1) - 1)
}

/** The service has told the state of these: no earlier toggle shows in them any more. */
export const confirm = (reactions: Iterable<Reaction>): void => {
  for (const reaction of reactions) if (ahead.has(reaction)) ahead.set(reaction, 0)
}

/** How many toggles a reaction shows beyond what the service last told. */
const ahead = new WeakMap<Reaction, number>()

type Counted = Pick<Reaction, "count" | "own">

const toggled = ({ count, own }: Counted = { count: 0, own: false }): Counted => ({
  count: own ? count - 1 : count + 1,
  own: !own,
})
