import { ROOM_CATEGORIES } from "../community.ts"
import type { Endpoints } from "../http/router.ts"

const VERSION = { version: "1.0.0", description: "", mandatory: false }

export const published: Endpoints = {
  "GET /v1/public/version/android": () => VERSION,
  "GET /v1/public/version/ios": () => VERSION,
  "GET /v1/public/room-categories": () => ROOM_CATEGORIES,
}
