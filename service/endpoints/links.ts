/*
 * Turns rooms, topics, messages and users into links for sharing, and turns such links back into
 * paths of the client. Links take one of two forms: paths with ids, which start with "room/", or
 * short ones made of aliases. `answerLink` returns the first form as it is and looks up the
 * second. It is called directly for its path and not through the `links` endpoints, so it writes
 * the response itself.
 */
import type { IncomingMessage, ServerResponse } from "node:http"
import { findMessage, findRoom, findTopic } from "../actions/find.ts"
import { sendJson } from "../http/exchange.ts"
import { asId } from "../http/fields.ts"
import { notFound } from "../http/refusal.ts"
import type { Endpoints } from "../http/router.ts"
import type { Service } from "../service.ts"
import type { Store } from "../store/store.ts"
import { LINK_HOST } from "../store/wire.ts"

/** Creates links for sharing. Each contains the path that the client opens. */
export const links: Endpoints = {
  "GET /v1/public/links/direct": ({ service: { store }, query }) => {
    const account = store.accounts.get(asId(query.get("talkTo")))
    if (!account) throw notFound("User")
    return { chatLink: `${LINK_HOST}/room/members/direct/${account.id}` }
  },

  "GET /v1/public/links/room": ({ service: { store }, account, query }) => {
    const room = findRoom(store, account, query.get("roomId"))
    const topicId = query.get("topicId")
    const uuid = query.get("messageUuid")
    const creator = store.accounts.get(room.creatorId)
    // The short form needs an alias of both the room and its creator, and it has no place for a
    // topic.
    if (!topicId && room.linkAlias && creator?.linkAlias)
      return { chatLink: `${LINK_HOST}/${creator.linkAlias}/${room.linkAlias}` }
    // The order is room, topic, message. Each id comes from a record that was found, so an unknown
    // one is refused instead of ending up in a link.
    const path = [
      room.id,
      ...(topicId ? [findTopic(store, room, topicId).id] : []),
      ...(uuid ? [findMessage(store, room, uuid).uuid] : []),
    ]
    return { chatLink: `${LINK_HOST}/room/${path.join("/")}` }
  },
}

/** Answers "/v1/url", which resolves a shared link to the client's path. */
export const answerLink = (
  { store }: Service,
  request: IncomingMessage,
  response: ServerResponse,
  { pathname, searchParams }: URL,
): void => {
  const link = searchParams.get("url") ?? ""
  // The slash after the host keeps out longer host names that merely begin with it.
  if (pathname !== "/v1/url" || !link.startsWith(`${LINK_HOST}/`)) throw notFound("Link")
  // Drops the query and one slash at each end: "/anna.b/" becomes "anna.b".
  const path = new URL(link).pathname.replace(/^\/|\/$/g, "")
  const found = path.startsWith("room/") ? path : findByNames(store, path)
  sendJson(request, response, 200, { data: { $canonical_identifier: found } })
}

/** Resolves "<user alias>" to the user's profile and "<user alias>/<room alias>" to the room. */
const findByNames = (store: Store, path: string) => {
  // Decoded after splitting, so that an encoded slash can't add a segment. Decoding is needed
  // because `URL` encodes letters outside ASCII, which aliases may contain.
  const [person, roomAlias] = path.split("/").map(decodeURIComponent)
  const owner = [...store.accounts.values()].find(({ linkAlias }) => linkAlias === person)
  // The second test refuses an empty name.
  if (!owner || !person) throw notFound("Link")
  if (!roomAlias) return `room/members/profile/${owner.id}`
  const room = [...store.rooms.values()].find(({ linkAlias }) => linkAlias === roomAlias)
  if (!room) throw notFound("Link")
  return `room/${room.id}`
}
