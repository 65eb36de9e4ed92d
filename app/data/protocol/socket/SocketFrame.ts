import type { EventContentType, EventType } from "@/foundation"

/** What goes over the websocket, in both directions. */
export type SocketFrame<Data = unknown> = {
  /** Absent in the heartbeat. */
  event?: EventType
  contentType: EventContentType
  /** Ties the service's answers to a request. */
  requestId?: string
  data: Data
}
