/*
 * Reads and changes the sets of muted, unfollowed and blocked ids kept on the account. Each change
 * picks one set, adds or removes the id from the path, and then tells the user's devices.
 */
import { tellDevices } from "../actions/tell.ts"
import { asId } from "../http/fields.ts"
import { notFound } from "../http/refusal.ts"
import type { Call, Endpoints } from "../http/router.ts"
import type { Account } from "../store/records.ts"

/** The user's notification settings. */
export const preferences: Endpoints = {
  "GET /v1/notifications/preferences": ({ account }) => ({
    mutedRooms: [...account.mutedRooms],
    mutedTopics: [...account.mutedTopics],
    mutedUsers: [...account.mutedUsers],
    unfollowedTopics: [...account.unfollowedTopics],
  }),

  "GET /v1/notifications/preferences/blocked/users": ({ account }) => [...account.blockedUsers],

  "PUT /v1/notifications/preferences/mute/:kind/:id": (call) =>
    change(call, mutedOf(call.account, call.params.kind), true),

  "PUT /v1/notifications/preferences/unmute/:kind/:id": (call) =>
    change(call, mutedOf(call.account, call.params.kind), false),

  "PUT /v1/notifications/preferences/follow/topics/:id": (call) =>
    change(call, call.account.unfollowedTopics, false),

  "PUT /v1/notifications/preferences/unfollow/topics/:id": (call) =>
    change(call, call.account.unfollowedTopics, true),
}

/**
 * Adding an id twice or removing an absent one does no harm, as these are sets. Following a topic
 * means removing it from `unfollowedTopics`.
 */
const change = ({ service, account, params }: Call, ids: Set<number>, isAdded: boolean): void => {
  if (isAdded) ids.add(asId(params.id))
  else ids.delete(asId(params.id))
  // Comes after the change, and also runs when the set stayed the same.
  tellDevices(service, account)
}

/**
 * Returns the account's own set, not a copy, because `change` edits it in place. An unknown kind
 * throws before `change` starts.
 */
const mutedOf = (account: Account, kind: string | undefined): Set<number> => {
  switch (kind) {
    case "rooms":
      return account.mutedRooms
    case "topics":
      return account.mutedTopics
    case "users":
      return account.mutedUsers
    default:
      throw notFound("Preference")
  }
}
