import type { EventContentType, EventType } from "@/foundation"

/** A message of the websocket, in either direction. */
export type SocketFrame<Data = unknown> = {
  /** Absent in the heartbeat. */
  event?: EventType
  contentType: EventContentType
  /** Set by the sender of a request. The service repeats it in its answers. */
  requestId?: string
  data: Data
}

/** A frame without its data. */
export type FrameHead = Omit<SocketFrame, "data">
