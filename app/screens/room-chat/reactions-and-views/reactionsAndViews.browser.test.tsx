/*
 * Opens both lists in the router with Ann signed in at a local test service, and checks that
 * people who are missing from her database still appear. The tests share one session and one
 * message, prepared in steps that build on each other: session, sync, room, messages, topic.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"

const api = Api.getInstance()
let ann: SignedIn
/** A message with reactions. */
let message: { roomId: string; topicId: string; messageUUID: string }
beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
  const room = api.db.getCollection("Room").filtered('name == "Golden Hour Walks"').at(0)!
  await api.syncMessages({ roomId: room.id })
  const { topicId, uuid } = api.db
    .getCollection("Message")
    .filtered('roomId == $0 AND _content CONTAINS "That was ONE time"', room.id)
    .at(0)!
  // The reactions are waited for only after this switch, and the first test needs them in the
  // database.
  api.switchToTopic({ id: topicId!, roomId: room.id })
  await vi.waitFor(() => expect(api.db.getCollection("Reaction").length).toBeGreaterThan(1))
  message = { roomId: room.id, topicId: topicId!, messageUUID: uuid! }
})

test("reactions show their people, and disappear when they are removed", async () => {
  const reaction = api.db
    .getCollection("Reaction")
    .filtered('content == "😂" AND count == 3')
    .at(0)!
  // Without this record, her name can only appear in the list if it is fetched again.
  api.db.deleteObject(api.db.getCollection("User").filtered('name == "Priya Raman"'))
  renderRouter()
  await Navigation.navigate("RoomMessageReactions", {
    roomId: message.roomId,
    messageUUID: reaction.messageUUID!,
  })
  const list = page.getByTestId("reactions_list")
  await expect.element(list).toHaveTextContent("3 members reacted")
  await expect.element(list).toHaveTextContent("Priya Raman")
  await expect.element(list).toHaveTextContent("Maya Lindqvist")
  // A count of 0 makes the reaction disappear from the list, which stays open meanwhile.
  api.db.save("Reaction", { id: reaction.id, count: 0 })
  await expect.poll(() => list.element().textContent).not.toContain("reacted")
})

test("the people who have seen a message are listed, even if they weren't stored here", async () => {
  const maya = api.db.getCollection("User").filtered('name == "Maya Lindqvist"')
  const { id } = maya.at(0)!
  const request = "GET /v2/rooms/*/messages/*/*/views"
  // This fault is used up by the first request, so pressing the button gets the second answer,
  // which lists both people.
  await control("fault", ann, { request, status: 403, message: "Not yet", times: 1 })
  const body = JSON.stringify([Number(id), ann.id])
  await control("fault", ann, { request, status: 200, body })
  // The id was copied out above, because the record can't be read after this.
  api.db.deleteObject(maya)
  renderRouter()
  await Navigation.navigate("RoomMessageViews", message)
  await expect.element(page.getByRole("alert")).toHaveTextContent("Not yet")
  await page.getByRole("button", { name: "Load again" }).click()
  await expect.element(page.getByTestId("Ann")).toBeVisible()
  await page.getByTestId("reactions_list").getByTestId("Maya Lindqvist").click()
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "MemberProfile", params: { id } })
})
