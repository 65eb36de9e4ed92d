/*
 * Answers both mobile version checks with the service's own version and hands out the room
 * categories.
 */
import { ROOM_CATEGORIES } from "../community/script.ts"
import type { Endpoints } from "../http/router.ts"

export const published: Endpoints = {
  "GET /v1/public/version/android": ({ service }) => service.version,
  "GET /v1/public/version/ios": ({ service }) => service.version,
  "GET /v1/public/room-categories": () => ROOM_CATEGORIES,
}
