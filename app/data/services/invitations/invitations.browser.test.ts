import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { RoomType } from "@/foundation"
import { control } from "@/testing/localService"
import type { Api } from "../Api"
import { meet } from "../testSession"

let people: Awaited<ReturnType<typeof meet>>
let her: Api
let his: Api
let roomId: string

beforeEach(async () => {
  people = await meet()
  her = people.hers
  his = people.his
  const { data } = await her.createRoom({ type: RoomType.GROUP, name: "Soup", opened: false })
  roomId = data.id
})
afterEach(async () => {
  vi.restoreAllMocks()
  await Promise.all([her, his].map((api) => api.destroySession(false)))
})

const soon = (check: () => void) => vi.waitFor(check, { interval: 5 })
const invite = () =>
  her.http.inviteUsersByIds({ roomId, contacts: [String(people.ben.id)] }).then(() => undefined)
const invitationTo = (api: Api) =>
  api
    .getInvitations()[0]!
    .snapshot()
    .find((invitation) => invitation.roomId === roomId)

test("an invitation arrives with a notification, and is removed when the room is joined", async () => {
  const show = vi.spyOn(his, "showInvitationNotification")
  await invite()
  await soon(() => expect(invitationTo(his)).toMatchObject({ name: "Soup", opened: false }))
  await soon(() => expect(show).toHaveBeenCalledOnce())
  const { invitation, creator } = show.mock.calls[0]![0]
  expect([invitation.name, creator.visibleAs]).toEqual(["Soup", "Ann"])

  await his.joinRoom({ id: roomId })
  expect(invitationTo(his)).toBeUndefined()
  expect(his.getRoom({ id: roomId })[0]?.isPeeked).toBe(false)
})

test("declining an invitation also deletes the previewed room", async () => {
  await invite()
  await soon(() => expect(invitationTo(his)).toBeDefined())
  await his.peekToRoom({ id: roomId })
  await control("fault", people.ben, { request: "POST /v1/invites/*", status: 500, times: 1 })
  await expect(his.declineInvitation({ roomId })).rejects.toThrow()
  expect(invitationTo(his)).toBeDefined()

  await his.declineInvitation({ roomId })
  expect(invitationTo(his)).toBeUndefined()
  await soon(() => expect(his.getRoom({ id: roomId })[0]).toBeUndefined())
})

test("an invitation to a group that was closed meanwhile can be declined", async () => {
  await invite()
  await soon(() => expect(invitationTo(his)).toBeDefined())
  await her.http.closeRoom(roomId)
  await his.declineInvitation({ roomId })
  expect(invitationTo(his)).toBeUndefined()
})

test("a synchronisation replaces the invitations, unless it fails", async () => {
  vi.spyOn(his, "updateInvitationFromEvent").mockResolvedValue()
  await invite()
  await his.syncInvitations()
  const count = his.getInvitations()[0]!.length
  const invitation = invitationTo(his)
  await his.syncInvitations()
  expect(invitation?.isValid()).toBe(true)

  await control("fault", people.ben, { request: "GET /v1/invites", status: 500, times: 1 })
  await expect(his.syncInvitations()).rejects.toThrow()
  expect(his.getInvitations()[0]).toHaveLength(count)

  await his.http.declineInvitation(invitationTo(his)!.id)
  await his.syncInvitations()
  expect(his.getInvitations()[0]).toHaveLength(count - 1)
})
