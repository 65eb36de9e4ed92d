/*
 * Draws message rows in a real browser and checks what users see, press and hear. The rows take
 * their messages from the database of a signed-in session, so a test can change a row by saving a
 * record or by calling the service, without drawing again. The tests share one room, its first
 * topic and the database, which keeps what earlier tests have written. Drawing again with other
 * props updates rows that are already shown.
 */
import { Profiler } from "react"
import { ScrollView, View } from "react-native"
import { beforeAll, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import type { Message } from "@/data/protocol"
import {
  generateId,
  MessageState,
  MessageType,
  PaymentRule,
  PaymentType,
  RoomType,
} from "@/foundation"
import { viewOf } from "@/platform/database"
import { pageOrigin } from "@/platform/device"
import { Http } from "@/platform/http"
import { pressLong } from "@/testing/fingers"
import { control } from "@/testing/localService"
import { render } from "@/testing/render"
import { Text, Tooltip } from "@/ui"
import { findRoomOfEveryKind, MessageRow } from "../testMessage"
import { VerticalListItemPreview } from "./VerticalListItemPreview"
import { VerticalListItemReactions } from "./VerticalListItemReactions"
import { VerticalListItemSlideAttachments } from "./VerticalListItemSlideAttachments"

const viewer = signInForAll()

/**
 * Filled in by `beforeAll`, so they may be read inside tests and helpers, but not while the file
 * is loading.
 */
let roomId: string
let topicId: string
beforeAll(async () => {
  roomId = findRoomOfEveryKind(api)
  topicId = api.getTopicsByRoom({ roomId })[0]!.at(0)!.id
  // `find` reads the database synchronously, so the messages have to be there before the first
  // test starts.
  await api.getMessages({ roomId })[1]?.()
})

/** All messages here have a uuid, because they were sent to the server. */
const find = (filter: string) =>
  api.db
    .getCollection("Message")
    .filtered(`roomId == $0 AND ${filter}`, roomId)
    .at(0) as Message & { uuid: string }

type RowProps = Omit<Parameters<typeof MessageRow>[0], "id">

/**
 * The props come last, so a test can replace the viewer too. The key is the id of the message,
 * which lets a row keep its state when the same message is drawn again.
 */
const draw = (messages: readonly { id: string }[], props?: RowProps) =>
  render(
    <ScrollView>
      {messages.map(({ id }) => (
        <MessageRow key={id} id={id} viewerId={String(viewer.account?.id)} {...props} />
      ))}
    </ScrollView>,
  )

/**
 * Saves a text of the viewer straight into the database. Nothing is sent, so the row is there at
 * once and no answer can change it later.
 */
const write = (text: string) => {
  const [id, now] = [generateId(), new Date()]
  // Derived from the new id, so that messages written in the same millisecond differ in their uuid
  // too.
  const uuid = `${id}-0000`
  const place = { id, uuid, roomId, topicId, created: now, modified: now }
  const type = MessageType.TEXT
  const content = { message: text }
  const creatorId = String(viewer.account?.id)
  api.db.save("Message", { ...place, type, creatorId, content })
  return api.db.getById("Message", id) as Message & { uuid: string }
}

const heightOf = (testId: string) =>
  page.getByTestId(testId).element().getBoundingClientRect().height

test("a paid post shows a preview, and its full content after the payment", async () => {
  const post = find("viewCost == 3")
  const onPressPayment = vi.fn()
  draw([post], { onPressPayment })
  const beginning = page.getByText("How I expose a sunrise", { exact: false })
  await expect.element(beginning).toBeVisible()
  // The text is absent from the record, not just hidden by the row.
  expect(post.content?.message).toBeUndefined()
  await page.getByText("$3.00 to view").click()
  expect(onPressPayment).toHaveBeenCalledExactlyOnceWith({
    message: viewOf(post),
    type: PaymentType.PayPerPost,
  })

  // The payment handler is a mock, so the test pays by itself: it asks the service for a client
  // secret and confirms that secret with the card provider. The row isn't drawn again afterwards,
  // so the full text has to appear on its own.
  const { data: payment } = await api.http.getStripeClientSecret({
    type: PaymentType.PayPerPost,
    roomId,
    messageUuid: post.uuid,
  })
  // The card provider has its own base address, hence a separate client rather than the one of the
  // session.
  const provider = new Http()
  provider.baseURL = `${pageOrigin}/card-provider`
  const card = await provider.post<{ id: string }>("/payment-methods", {
    number: "4242424242424242",
  })
  await provider.post("/confirm", {
    clientSecret: (payment as { clientSecret: string }).clientSecret,
    paymentMethodId: card.data.id,
  })
  await expect
    .element(page.getByText("Half a second before the sun", { exact: false }))
    .toBeVisible()
  await expect.element(page.getByTestId("paid_post_note")).toHaveTextContent("$3.00 paid per post")
  await expect.element(page.getByTestId("message_lock")).not.toBeInTheDocument()
})

test("a post can't be bought if the room doesn't sell it", async () => {
  const onPressPayment = vi.fn()
  draw([find(`paymentRule == "SUBSCRIPTION"`)], {
    onPressPayment,
    roomPaymentRule: PaymentRule.PAID,
  })
  // `force` clicks without waiting for the lock to become enabled. A subscription post can't be
  // opened in a room whose rule is PAID.
  await page.getByTestId("message_lock").click({ force: true })
  expect(onPressPayment).not.toHaveBeenCalled()
})

test("the viewer and others can react, and the content below doesn't move", async () => {
  const message = find(`type == "PAYABLE_CONTENT"`)
  // A press that names no reaction toggles 👍. The mock really calls the service, so the pressed
  // chip shows the stored result.
  const onPressReaction = vi.fn(({ message: { uuid }, reaction = "👍" }) =>
    api.toggleReaction({ uuid, roomId, topicId, content: reaction }),
  )
  const onLongPressReaction = vi.fn()
  draw([message], { onPressReaction, onLongPressReaction })
  const before = heightOf("message_container")
  await page.getByTestId("add_reaction").click()
  const chip = page.getByRole("button", { name: "👍" })
  await expect.element(chip).toHaveAttribute("aria-pressed", "true")
  // Measured before the first reaction, so the row must already have had room for the chips.
  expect(heightOf("message_container")).toBe(before)

  // The viewer is the only real member of the room, so add the reaction of the others directly.
  api.db.save("Reaction", {
    id: `${message.uuid}|👍`,
    count: 12,
    members: [],
    messageUUID: message.uuid,
  })
  // The record above has the same id as the reaction of the viewer, so the chip changes its count
  // instead of appearing twice.
  await expect.element(chip).toHaveTextContent("👍12")
  await chip.click()
  expect(onPressReaction).toHaveBeenLastCalledWith({ message: viewOf(message), reaction: "👍" })

  // Iterating over a string yields whole characters, so each emoji gives one reaction although it
  // takes two code units. Ten more kinds are too many for the row, which brings up the button for
  // the rest.
  for (const content of "😀😁😂😃😄😅😆😇😈😉")
    api.db.save("Reaction", {
      id: `${message.uuid}|${content}`,
      roomId,
      messageUUID: message.uuid,
      content,
      count: 1,
      members: [],
    })
  await page.getByTestId("more_reactions").click()
  expect(onLongPressReaction).toHaveBeenCalledExactlyOnceWith({ message: viewOf(message) })

  // Members of channels don't see who has reacted, only with what.
  draw([message], { onPressReaction })
  // Without a handler for long presses, the same button has to reveal the remaining chips in
  // place. 😉 was saved last.
  await page.getByTestId("more_reactions").click()
  await expect.element(page.getByRole("button", { name: "😉 1" })).toBeVisible()
})

test("without enough space for all buttons, only texts are cut off, not numbers", async () => {
  const message = write("Sunrise")
  render(
    <View style={{ width: 200 }}>
      <VerticalListItemReactions
        isCommentsAvailable
        isCreator
        message={message}
        reactions={[]}
        commentsCount={0}
        paymentCount={12}
        paymentAmount={16.5}
      />
    </View>,
  )
  const outline = page.getByTestId("payment_button").element().firstElementChild!
  // The amount "16.50" and the count "12" are neighbours, and `textContent` joins them without a
  // space.
  expect(outline.textContent).toBe("16.5012")
  // Equal widths mean that nothing sticks out of the button, so neither number is cut off.
  expect(outline.scrollWidth).toBe(outline.clientWidth)
})

test("a rejected message shows an error, and can be sent again", async () => {
  // Only the first frame of this kind is refused, which lets the second attempt succeed.
  await control("fault", viewer.account!, { frame: "MESSAGE_ADDED", status: 400, times: 1 })
  const id = generateId()
  const text = `Is anybody there? ${id}`
  // Both attempts use the same id, so the repeated message takes the place of the failed one in
  // the same row.
  const send = (message: object) =>
    api.addRoomMessage({
      roomId,
      type: MessageType.TEXT,
      paymentRule: PaymentRule.FREE,
      ...message,
    })
  // Not awaited, because the clock is visible only while the message is on its way.
  void send({ id, topicId, content: { message: text } })
  const onPressResend = vi.fn(({ content }: Message) => void send({ id, topicId, content }))
  draw([{ id }], { onPressResend })
  await expect.element(page.getByTestId("clock-bold")).toBeVisible()
  const again = page.getByRole("button", { name: "Try again" })
  await expect.element(again).toBeVisible()
  // A message that failed to be sent has nothing to react to yet.
  await expect.element(page.getByTestId("message_reactions")).not.toBeInTheDocument()
  await again.click()
  await expect.element(page.getByTestId("check-double-bold")).toBeVisible()
  await expect.element(again).not.toBeInTheDocument()
  expect(onPressResend).toHaveBeenCalledOnce()
})

// Counts how often each row renders. Unrelated changes must cause no render at all, and a change
// of one message exactly one render of its own row.
test("a change renders only the rows that it affects", async () => {
  const messages = Array.from({ length: 50 }, (_, index) => write(`Line ${index}`))
  const drawn = new Map<string, number>()
  render(
    <ScrollView>
      {messages.map(({ id }) => (
        <Profiler key={id} id={id} onRender={() => drawn.set(id, (drawn.get(id) ?? 0) + 1)}>
          <MessageRow id={id} viewerId="1" />
        </Profiler>
      ))}
    </ScrollView>,
  )
  // Waits until no row has rendered for 300 ms. Rendering follows a change with a delay, so counts
  // read at once could miss late renders.
  const settle = async () => {
    let before: string
    do {
      before = JSON.stringify([...drawn])
      await new Promise((resolve) => setTimeout(resolve, 300))
    } while (JSON.stringify([...drawn]) !== before)
  }
  await settle()
  // Forgets the first renders, so that from here on only the effects of changes are counted.
  drawn.clear()

  // Send a message here and one in another room, which also changes related data.
  write("One more")
  const other = api.getRooms()[0]!.filtered("type == $0", RoomType.DIRECT).at(0)!
  const [id, place] = [generateId(), { roomId: other.id, topicId: other.topics[0] }]
  const message = { ...place, type: MessageType.TEXT, paymentRule: PaymentRule.FREE }
  await api.addRoomMessage({ id, ...message, content: { message: "Elsewhere" } })
  // Waits for the final state, because the step from sending to sent changes data as well.
  await vi.waitFor(() => expect(api.db.getById("Message", id)?.state).toBe(MessageState.NEW))
  await settle()
  expect([...drawn]).toEqual([])

  const [first, second, third] = messages
  // Three kinds of change: a field of the message, its state, and a separate statistic that is
  // tied to the message by its uuid.
  api.db.save("Message", { id: first!.id, commentsEnabled: false })
  api.db.save("Message", { id: second!.id, state: MessageState.EDITED })
  api.db.save("MessageStatistic", { uuid: third!.uuid, roomId, views: 3 })
  await settle()
  // The map keeps the order in which rows first rendered, so the order of the three changes
  // matters here.
  expect([...drawn]).toEqual([first, second, third].map((message) => [message!.id, 1]))
})

test("a menu is shown over the row, and keeps its state", async () => {
  // 500 characters, long enough to be cut off with a button to show more.
  const message = write("word ".repeat(100))
  const [onPressItem, onLongPressItem] = [vi.fn(), vi.fn()]
  draw([message], { onPressItem, onLongPressItem })
  await page.getByText("...Show more").click()
  // Measured after the text is expanded, as that is the state the row has to keep.
  const height = heightOf("message_container")
  await pressLong(page.getByTestId("time"))
  // A long press and a right click both ask for the menu, and neither may also count as a normal
  // press.
  expect(onLongPressItem.mock.calls[0]?.[0]).toMatchObject({ message, isForward: false })
  await page.getByTestId("time").click({ button: "right" })
  expect(onLongPressItem).toHaveBeenCalledTimes(2)
  expect(onPressItem).not.toHaveBeenCalled()

  const args = { isOpen: true, content: <Text>Copy</Text> }
  draw([message], { onPressItem, tooltip: { component: Tooltip, args } })
  await expect.element(page.getByText("Copy")).toBeVisible()
  // The menu lies over the row and must not push the content apart.
  expect(heightOf("message_container")).toBe(height)
  draw([message], { onPressItem })
  await expect.element(page.getByText("Copy")).not.toBeInTheDocument()
  // If closing the menu mounted the row anew, the text would be folded again.
  await expect.element(page.getByText("Show less")).toBeVisible()
  await page.getByTestId("time").click()
  expect(onPressItem).toHaveBeenCalledOnce()
})

test("screen readers announce which messages are selected", async () => {
  const isSelected = page.getByRole("checkbox", { name: "Bring the tripod" })
  for (const isMultiSelectedMessage of [true, false]) {
    // Each pass draws a new message in place of the earlier one, so the name matches a single row.
    draw([write("Bring the tripod")], { isMultiSelectEnabled: true, isMultiSelectedMessage })
    await expect.element(isSelected).toHaveAttribute("aria-checked", `${isMultiSelectedMessage}`)
  }
})

test("while the user selects messages, a press on any part of a message selects it", async () => {
  const [onPressItem, onPressBuyProduct] = [vi.fn(), vi.fn()]
  const product = find('type == "SHOP_PRODUCT"')
  draw([product], { isMultiSelectEnabled: true, isPaidRoom: true, onPressItem, onPressBuyProduct })
  for (const part of ["product_pictures", "buy_button"]) {
    // Waits first, because the forced click below skips the checks that would otherwise do so.
    await expect.element(page.getByTestId(part)).toBeVisible()
    await page.getByTestId(part).click({ force: true })
  }
  // One entry for each part: both presses reach the row instead of the picture and the button.
  expect(onPressItem.mock.calls.map(([{ message }]) => message.id)).toEqual([
    product.id,
    product.id,
  ])
  // The keyboard mustn't get to the inner buttons either, so the focus has to land outside the
  // message.
  await userEvent.keyboard("{Tab}")
  expect(document.activeElement?.closest('[data-testid="message_container"]')).toBeNull()
  expect(onPressBuyProduct).not.toHaveBeenCalled()
  expect(document.querySelector("dialog:popover-open")).toBeNull()
})

test("a swipe quotes the message", async () => {
  const message = write("Quote me")
  const onReply = vi.fn()
  draw([message], { onReply, isServiceTopic: false })
  // The arrow key stands for the swipe, and Tab first moves the focus to where the key is heard.
  await userEvent.keyboard("{Tab}{ArrowLeft}")
  await expect.poll(() => onReply).toHaveBeenCalledOnce()
  expect(onReply.mock.calls[0]?.[0]).toMatchObject({ message })
  draw([message], { onReply, canWriteMessage: false })
  await userEvent.keyboard("{ArrowLeft}")
  // That nothing happens can't be polled for, so the test allows a fixed time before it counts
  // again.
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(onReply).toHaveBeenCalledOnce()
})

test("a preview doesn't reserve space for a picture that can't be loaded", async () => {
  const preview = { url: "https://a.example", title: "Cats" }
  const leftOf = () => page.getByText("Cats").element().getBoundingClientRect().left
  render(<VerticalListItemPreview {...preview} />)
  // The position without a picture is the reference.
  const left = leftOf()
  // The browser reports the broken picture only after the first render, so the position is polled
  // until the space is gone.
  render(<VerticalListItemPreview {...preview} image="data:image/png,broken" />)
  await expect.poll(leftOf).toBe(left)
})

test("the picture of a product can be opened after the seller has removed others", async () => {
  // The last picture is the main one, so the slides open at index 2. With only one picture left,
  // that index no longer exists, and "a.jpg" has to be shown and open instead.
  const pictures = ["a", "b", "c"].map((name) => ({
    url: `https://files.example/${name}.jpg`,
    name: `${name}.jpg`,
    type: "image",
    isMain: name === "c",
  }))
  const show = (count: number) =>
    render(
      <View style={{ width: 300 }}>
        <VerticalListItemSlideAttachments attachments={pictures.slice(0, count) as never} />
      </View>,
    )
  show(3)
  await expect.element(page.getByRole("button", { name: "c.jpg" })).toBeInViewport()
  show(1)
  await page.getByRole("button", { name: "a.jpg" }).click()
  await expect.element(page.getByRole("button", { name: "Go back" })).toBeVisible()
})
