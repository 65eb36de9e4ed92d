/*
 * Drives notice and order rows in a real browser against a signed-in session. The messages are
 * loaded once into the local database, and each test picks one by type, draws its row and checks
 * what a click does to the route, the database or the tip messages. The tests share the session,
 * the room and the navigation state, so what one test saves is there for the next.
 */
import { beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import type { Message } from "@/data/protocol"
import { RoomType } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { render } from "@/testing/render"
import { TypeTipMessage } from "@/ui"
import { findRoomOfEveryKind, MessageRow } from "../testMessage"

const viewer = signInForAll()

/**
 * Assigned in beforeAll, so it can be read inside tests and helpers but not while the module
 * loads.
 */
let roomId: string
beforeAll(async () => {
  roomId = findRoomOfEveryKind(api)
  // Fetches the room's messages into the database, where find looks them up.
  await api.getMessages({ roomId })[1]?.()
})

/**
 * Returns the first match in the local database, or undefined. It doesn't ask the server.
 */
const find = (filter: string, ...values: unknown[]): Message | undefined =>
  api.db
    .getCollection("Message")
    .filtered(filter, ...values)
    .at(0)

/**
 * Needs a loaded message of the given type, or reading its id throws. The extra props come last,
 * so they can replace the viewer too.
 */
const draw = (type: string, props?: object) =>
  render(
    <>
      <AlertHost />
      <MessageRow
        id={find("roomId == $0 AND type == $1", roomId, type)!.id}
        viewerId={String(viewer.account?.id)}
        {...props}
      />
    </>,
  )

test("an order opens its product, and only one chat about it", async () => {
  const createRoom = vi.spyOn(api, "createRoom")
  draw("BUY_PRODUCT")
  // The sort makes the choice definite if the room has several products: the oldest one is taken.
  const offer = find(`roomId == $0 AND type == "SHOP_PRODUCT" SORT(created ASC)`, roomId)!
  await expect
    .element(page.getByText("Product: Breakwater at Dawn", { exact: false }))
    .toBeVisible()
  await page.getByTestId("message_quote").click()
  const { uuid: messageUuid, topicId } = offer
  await expect
    .poll(() => Navigation.getCurrentRoute())
    .toEqual({ routeName: "RoomChatWithMessage", params: { roomId, topicId, messageUuid } })

  // The second click lands while the chat is being opened and has to be ignored, hence the single
  // createRoom call expected below.
  await page.getByText("1-on-1 chat with the seller").dblClick()
  await expect.poll(async () => (await Navigation.getCurrentRoute())?.routeName).toBe("RoomChat")
  expect(createRoom).toHaveBeenCalledOnce()
  const { params } = (await Navigation.getCurrentRoute())!
  expect(api.db.getById("Room", String(params?.roomId))?.type).toBe(RoomType.DIRECT)
  // Takes the row off the page before the database is polled for the greeting, which is sent
  // without holding up the navigation.
  render(null)
  await expect
    .poll(() => find("roomId == $0 AND originalId == $1", params?.roomId, offer.id)?.content)
    .toMatchObject({ message: "Hello! This is about the order" })
})

test("a notification about a reaction opens the message", async () => {
  const onPressItem = vi.fn()
  // With isServiceTopic set, the click also reports the message, and the test reads the expected
  // uuid from that report.
  draw("REACTION_NOTIFICATION", { onPressItem, isServiceTopic: true })
  await page.getByText("Priya Raman reacted 😍", { exact: false }).click()
  const { content } = onPressItem.mock.calls[0]![0].message as Message
  await expect
    .poll(() => Navigation.getCurrentRoute())
    .toMatchObject({
      routeName: "RoomChatWithMessage",
      params: { roomId, messageUuid: content?.messageUuid },
    })
})

test("the verification email can be sent again, unless the address is verified", async () => {
  const onShowTipMessage = vi.fn()
  const resend = page.getByRole("button", { name: "Resend verification email" })
  draw("EMAIL_VERIFICATION", { onShowTipMessage })
  // The user has no email address yet.
  await resend.click()
  await expect.element(page.getByText("This is not an e-mail address")).toBeVisible()
  await page.getByRole("button", { name: "Ok" }).click()
  // An address that is refused leads to an alert, not to a tip message.
  expect(onShowTipMessage).not.toHaveBeenCalled()

  await api.setEmail("ann@example.com")
  await resend.click()
  await expect.poll(() => onShowTipMessage.mock.calls.at(-1)?.[0].type).toBe(TypeTipMessage.Success)

  // The spy starts after the successful resend, so it counts just the click that follows.
  const setEmail = vi.spyOn(api.http, "setEmail")
  // Marks the address as verified in the local database alone, which is enough for the row to
  // answer with a warning and send nothing.
  api.db.save("User", { id: api.getCurrentUser()!.id, emailVerified: true })
  await resend.click()
  expect(onShowTipMessage.mock.calls.at(-1)?.[0].type).toBe(TypeTipMessage.Warning)
  expect(setEmail).not.toHaveBeenCalled()
})
