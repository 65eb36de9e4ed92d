import { asId } from "../http/fields.ts"
import { notFound } from "../http/refusal.ts"
import type { Endpoints } from "../http/router.ts"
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

  "PUT /v1/notifications/preferences/mute/:kind/:id": ({ account, params }) => {
    mutedOf(account, params.kind).add(asId(params.id))
  },

  "PUT /v1/notifications/preferences/unmute/:kind/:id": ({ account, params }) => {
    mutedOf(account, params.kind).delete(asId(params.id))
  },

  "PUT /v1/notifications/preferences/follow/topics/:id": ({ account, params }) => {
    account.unfollowedTopics.delete(asId(params.id))
  },

  "PUT /v1/notifications/preferences/unfollow/topics/:id": ({ account, params }) => {
    account.unfollowedTopics.add(asId(params.id))
  },
}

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
