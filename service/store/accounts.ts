/*
 * Builds account records and keeps the follower links between them. `newAccount` only creates a
 * record; `addUser` also puts it into the store.
 */
import { randomBytes } from "node:crypto"
import { UserType } from "../../app/foundation/constants/enums.ts"
import type { Account } from "./records.ts"
import { now, type Store } from "./store.ts"

/** A phone number in its international form. */
export const PHONE = /^\+\d{7,15}$/

export const newAccount = (id: number, authOrigin: string, type: UserType): Account => {
  // Read once, so that all three times of a new account are equal.
  const created = now()
  return {
    id,
    created,
    modified: created,
    lastSeen: created,
    type,
    authOrigin,
    profile: { isFavorite: false, numberAvailability: false, oneOnOneAvailability: true },
    salt: randomBytes(32).toString("hex"),
    isSimulated: false,
    mutedRooms: new Set(),
    mutedTopics: new Set(),
    mutedUsers: new Set(),
    unfollowedTopics: new Set(),
    blockedUsers: new Set(),
    followings: new Set(),
    followers: new Set(),
    nameAliases: new Map(),
    knownOrigins: new Set(),
    readUntil: new Map(),
    boughtPosts: new Set(),
  }
}

/**
 * The alias contains the id, so the record is built first: id 42 gives "member42".
 */
export const addUser = (store: Store, authOrigin: string): Account => {
  const account = newAccount(store.nextId(), authOrigin, UserType.USER)
  return store.addAccount({ ...account, linkAlias: `member${account.id}` })
}

/**
 * Changes both accounts together, since each holds one side of the link. Following twice has no
 * further effect, because both sides are sets.
 */
export const follow = (follower: Account, followed: Account): void => {
  follower.followings.add(followed.id)
  followed.followers.add(follower.id)
}

/**
 * Does nothing if there was no link.
 */
export const unfollow = (follower: Account, followed: Account): void => {
  follower.followings.delete(followed.id)
  followed.followers.delete(follower.id)
}

/** The account of every request without credentials. It is a member of no room. */
export const GUEST: Account = newAccount(0, "", UserType.GUEST)
