import type { DatabaseClient, Reaction } from "@/data/protocol"

type Counted = Pick<Reaction, "count" | "own">

/** A reaction after the viewer has given it, or taken it back. */
export const toggled = ({ count, own }: Counted = { count: 0, own: false }): Counted => ({
  count: own ? count - 1 : count + 1,
  own: !own,
})

/**
 * Undoes a toggle that failed. It starts from the present state, so that of several quick toggles
 * each can fail on its own.
 */
export const toggleBack = (db: DatabaseClient, id: string): void => {
  const reaction = db.getById("Reaction", id)
  if (reaction) db.safeSave("Reaction", { id, ...toggled(reaction) })
}
