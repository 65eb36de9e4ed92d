import type { ProductState } from "@/foundation"
import { date, double, integer, recordClass, text } from "@/platform/database"

/** An amount that its owner offers to the first of a room's members who take a share. */
export class RedEnvelope extends recordClass("RedEnvelope", "id", {
  id: text({ indexed: true }),
  name: text({ indexed: true }),
  description: text({ indexed: true }),
  /** How many may take a share. */
  quantity: integer(),
  state: text<ProductState>({ optional: true }),
  created: date(),
  /** Number of the cover picture. */
  cover: integer({ default: 1 }),
  price: double({ default: 0 }),
  roomId: text({ indexed: true }),
  ownerId: text({ indexed: true }),
}) {}
