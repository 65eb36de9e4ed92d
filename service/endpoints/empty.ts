import type { Endpoints } from "../http/router.ts"

/**
 * Data that the service doesn't have, but that clients request when a session starts or a room
 * closes.
 */
export const empty: Endpoints = {
  "POST /v1/suggested-messages/sync": () => [],
  "POST /v1/medical-records/sync": () => ({ content: [] }),
}
