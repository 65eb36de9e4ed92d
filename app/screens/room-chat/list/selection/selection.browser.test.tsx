/*
 * Runs the selection bar in a browser against stored messages, with the clipboard and the deletion
 * request mocked. One test goes through copying, deleting and a removal by somebody else in turn,
 * on the same rendered bar. That works because `onHideMultiSelect` is a mock too, so the bar stays
 * on screen after each action.
 */
import { afterEach, beforeAll, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { Localization, MessageState } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { render } from "@/testing/render"
import { StoredChat } from "../../testChat"
import { makeMessages, storeMessages } from "../testList"
import { ActionsMultiSelect } from "./ActionsMultiSelect"

const viewer = signInForAll()
beforeAll(() => Localization.setLocale("en"))
afterEach(() => vi.restoreAllMocks())

test("selected messages are copied together, deleted together, and deselected if others delete them", async () => {
  const copied = vi.spyOn(navigator.clipboard, "writeText").mockResolvedValue()
  const deleteMessages = vi.spyOn(api, "deleteMessages").mockResolvedValue(true)
  const [onShowTipMessage, onHideMultiSelect, onDeselect] = [vi.fn(), vi.fn(), vi.fn()]
  const [roomId, topicId] = ["1", "2"]
  const now = new Date()
  // The viewer creates the room but Ben writes the messages, so the Delete button depends on
  // rights over messages of others.
  const creatorId = String(viewer.account!.id)
  api.db.save("Room", { id: roomId, creatorId, created: now, modified: now })
  const messages = makeMessages({ roomId, topicId, creatorId: "ben" }, 3)
  storeMessages(api, messages)
  // Selected newest first, so that the copied text shows whether it follows time or selection.
  const selectedMessageIds = [messages[2]!.id, messages[0]!.id]
  render(
    <>
      <StoredChat roomId={roomId} topicId={topicId}>
        <ActionsMultiSelect
          selectedMessageIds={selectedMessageIds}
          onShowTipMessage={onShowTipMessage}
          onHideMultiSelect={onHideMultiSelect}
          onDeselect={onDeselect}
        />
      </StoredChat>
      <AlertHost />
    </>,
  )
  await page.getByRole("button", { name: "Copy" }).click()
  await vi.waitFor(() => expect(onHideMultiSelect).toHaveBeenCalledOnce())
  // The `s` flag lets the dots match line breaks within a message.
  expect(copied.mock.lastCall![0]).toMatch(/Message 1\..*\n\n.*Message 3\./s)

  await page.getByRole("button", { name: "Delete" }).click()
  // The bar has a Delete button as well, so the search is limited to the dialog.
  await page.getByRole("alertdialog").getByRole("button", { name: "Delete" }).click()
  const message = "2 messages have been deleted"
  const banner = { message, iconName: "trash-bold" }
  await vi.waitFor(() => expect(onShowTipMessage).toHaveBeenLastCalledWith(banner))
  expect(deleteMessages).toHaveBeenCalledWith({ ids: selectedMessageIds })

  // The mocked deletion leaves the stored messages unchanged, so nothing has been deselected up to
  // here.
  expect(onDeselect).not.toHaveBeenCalled()
  api.db.save("Message", { id: messages[0]!.id, state: MessageState.REMOVED })
  await vi.waitFor(() => expect(onDeselect).toHaveBeenCalledWith([messages[0]!.id]))
})
