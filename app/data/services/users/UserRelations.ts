import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"

export type GetMyPeople = Parameters<HttpClient["getMyFollowings"]>[0]
export type MyPeopleResponse = Awaited<ReturnType<HttpClient["getMyFollowings"]>>["data"]
export type InviteUsersByIds = Parameters<HttpClient["inviteUsersByIds"]>[0]

/** What the viewer does about other people. */
export class UserRelations {
  /** Gives a user the name under which the viewer wants to see them. */
  updateUserNameAlias(
    this: Api,
    _change: { alias: string; aliasFor: string },
  ): ReturnType<HttpClient["updateUserNameAlias"]> | Promise<void> {
    throw new Error("not built")
  }
  toggleUserNotificationsPreferences(
    this: Api,
    _user: { id: string },
  ): ReturnType<HttpClient["updateNotificationsPreferencesByType"]> {
    throw new Error("not built")
  }
  inviteUsers(
    this: Api,
    _invitation: InviteUsersByIds,
  ): ReturnType<HttpClient["inviteUsersByIds"]> {
    throw new Error("not built")
  }
  /** Phone numbers and e-mail addresses. */
  getInvitedUsers(this: Api, _room: { roomId: string }): ReturnType<HttpClient["getInvitedUsers"]> {
    throw new Error("not built")
  }
  getMyFollowings(this: Api, _page?: GetMyPeople): ReturnType<HttpClient["getMyFollowings"]> {
    throw new Error("not built")
  }
  getMyFollowers(this: Api, _page?: GetMyPeople): ReturnType<HttpClient["getMyFollowers"]> {
    throw new Error("not built")
  }
  followUser(this: Api, _user: { userId: string }): ReturnType<HttpClient["followUser"]> {
    throw new Error("not built")
  }
  unFollowUser(this: Api, _user: { userId: string }): ReturnType<HttpClient["unFollowUser"]> {
    throw new Error("not built")
  }
}
