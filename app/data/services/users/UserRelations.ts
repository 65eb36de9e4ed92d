/*
 * Sends what the viewer does with other users to the service: following, inviting, naming and
 * muting them. Where stored users are affected, the methods pass the request to `storeReply` with
 * a callback that writes to the database, while invitations and the list of followers are just
 * handed through. Most methods check their arguments first. As none of them is async, a missing
 * argument throws at the call instead of rejecting the promise.
 */
import { type HttpClient, Query } from "@/data/protocol"
import type { HttpResponse } from "@/platform/http"
import type { Api } from "../Api"
import { toggleMuted } from "../preferences/toggleMuted"
import { storeReply } from "../storeReply"
import { beginFlag } from "../synchronisation/beginFlag"

export type GetMyPeople = Parameters<HttpClient["getMyFollowings"]>[0]
/** A page of user ids. */
export type MyPeopleResponse = Awaited<ReturnType<HttpClient["getMyFollowings"]>>["data"]
export type InviteUsersByIds = Parameters<HttpClient["inviteUsersByIds"]>[0]

/** Following, inviting, renaming and muting other users. */
export class UserRelations {
  /** Sets the name that the viewer sees for a user. */
  updateUserNameAlias(
    this: Api,
    { alias, aliasFor }: { alias: string; aliasFor: string },
  ): ReturnType<HttpClient["updateUserNameAlias"]> | Promise<void> {
    if (!alias || !aliasFor)
      throw new Error("Api::updateUserNameAlias - alias/aliasFor are required")
    const { db } = this
    // For a user who isn't stored, no request is sent and the promise resolves without a reply.
    if (!db.getById("User", aliasFor)) return Promise.resolve()
    return storeReply(this.http.updateUserNameAlias({ alias, aliasFor }), () =>
      db.safeSave("User", { id: aliasFor, nameAlias: alias }),
    )
  }

  /** Mutes or unmutes the user. */
  toggleUserNotificationsPreferences(this: Api, { id }: { id: string }): Promise<HttpResponse> {
    if (!id) throw new Error("Api::toggleUserNotificationsPreferences - id is required")
    return toggleMuted(this, "User", id)
  }

  inviteUsers(this: Api, invitation: InviteUsersByIds): ReturnType<HttpClient["inviteUsersByIds"]> {
    if (!invitation.roomId) throw new Error("Api::inviteUsers - roomId is required")
    return this.http.inviteUsersByIds(invitation)
  }

  /** Fetches the phone numbers and user names that were invited to a room. */
  getInvitedUsers(
    this: Api,
    { roomId }: { roomId: string },
  ): ReturnType<HttpClient["getInvitedUsers"]> {
    if (!roomId) throw new Error("Api::getInvitedUsers - roomId is required")
    return this.http.getInvitedUsers(roomId)
  }

  /** Without a page, all followed users are fetched. */
  getMyFollowings(this: Api, page?: GetMyPeople): ReturnType<HttpClient["getMyFollowings"]> {
    const { db } = this
    const follow = beginFlag(db, "User", "isFavorite", [true, false])
    return storeReply(this.http.getMyFollowings(page), ({ data }) => {
      // Only the complete list can show who is no longer followed. A page just sets the flag for
      // the stored users it names, since others may be on another page.
      if (!page) return db.safeBulkSave(() => follow(data.content))
      const followed = db.getCollection("User").filtered(Query.OR("id", data.content))
      db.safeBulkSave(() => followed.update("isFavorite", true))
    })
  }

  getMyFollowers(this: Api, page?: GetMyPeople): ReturnType<HttpClient["getMyFollowers"]> {
    return this.http.getMyFollowers(page)
  }

  followUser(this: Api, { userId }: { userId: string }): ReturnType<HttpClient["followUser"]> {
    if (!userId) throw new Error("Api::followUser - recipients is required")
    // Prepared before the request, so that the database and the viewer are those of the account
    // that pressed the button.
    const count = countFollowing(this, userId, true)
    return storeReply(this.http.followUser({ userId }), count)
  }

  unFollowUser(this: Api, { userId }: { userId: string }): ReturnType<HttpClient["unFollowUser"]> {
    const count = countFollowing(this, userId, false)
    return storeReply(this.http.unFollowUser({ userId }), count)
  }
}

/** Updates the stored users after the viewer has followed or unfollowed one. */
const countFollowing = ({ db, currentUser: viewer }: Api, userId: string, isFavorite: boolean) => {
  // A missing count is taken as 0, and the result doesn't go below 0: following turns null into 1,
  // and unfollowing leaves 0 at 0.
  const change = (count?: number | null) => Math.max((count ?? 0) + (isFavorite ? 1 : -1), 0)
  return () => {
    // Read when the reply is there, not before the request. Of two quick presses, the second then
    // sees the flag that the first has stored.
    const user = db.getById("User", userId)
    // The button was pressed twice. Don't count the follower again.
    if (user?.isFavorite === isFavorite) return
    // If the other user isn't stored, only the viewer's own count changes, and no incomplete user
    // is created.
    db.safeSave("User", [
      ...(viewer ? [{ id: viewer.id, followingCount: change(viewer.followingCount) }] : []),
      ...(user ? [{ id: userId, isFavorite, followersCount: change(user.followersCount) }] : []),
    ])
  }
}
