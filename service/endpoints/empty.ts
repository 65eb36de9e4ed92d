import type { Endpoints } from "../http/router.ts"

/** What there is nothing of yet, but clients ask for when a session starts or a room closes. */
export const empty: Endpoints = {
  "POST /v1/suggested-messages/sync": () => [],
  "POST /v1/medical-records/sync": () => ({ content: [] }),
}
