import type { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"

/** A message over the websocket in either direction, sent as JSON. */
export type Frame = {
  event?: EventType
  contentType: EventContentType
  /** Chosen by the client. The answer to that connection repeats it. */
  requestId?: string
  data: unknown
}
