import type { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"

/** What travels over the websocket, both ways, as JSON text. */
export type Frame = {
  event?: EventType
  contentType: EventContentType
  /** Given by the client; the answer carries it back to the connection that asked. */
  requestId?: string
  data: unknown
}
