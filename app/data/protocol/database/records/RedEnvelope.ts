import type { ProductState } from "@/foundation"
import { date, double, integer, recordClass, text } from "@/platform/database"

/** An amount of money that the owner gives to the first members of a room who open it. */
export class RedEnvelope extends recordClass("RedEnvelope", "id", {
  id: text({ indexed: true }),
  name: text({ indexed: true }),
  description: text({ indexed: true }),
  /** How many members can still open it. */
  quantity: integer(),
  state: text<ProductState>({ optional: true }),
  created: date(),
  /** The number of the cover picture. */
  cover: integer({ default: 1 }),
  price: double({ default: 0 }),
  roomId: text({ indexed: true }),
  ownerId: text({ indexed: true }),
}) {}
