import { expect, test } from "vitest"
import { AttachmentState, AttachmentType, MessageState } from "@/foundation"
import { describeFile } from "./describeFile"
import { findFullWidths, tileState } from "./tileState"

const photo = { url: "https://files.example/a.jpg", state: AttachmentState.UPLOADED }
const video = { ...photo, url: "https://files.example/a.mp4" }
const file = { ...photo, type: AttachmentType.FILES }
const { SENDING, FAILED } = MessageState

test.each([
  ["a picture is fetched unasked", photo, {}, { isToFetch: true, isReady: true, canOpen: true }],
  ["a video only when pressed", video, {}, { isToFetch: false, isReady: false, canOpen: true }],
  ["a copy opens at once", { ...video, path: "/cache/a" }, {}, { isReady: true }],
  ["a picture sent as a file", file, {}, { isShownAsFile: true, isReady: false }],
  ["going up", photo, { messageState: SENDING }, { isInProgress: true, canOpen: false }],
  ["not sent", photo, { messageState: FAILED }, { isInProgress: false, canOpen: false }],
  ["coming down", video, { progress: 1 }, { isInProgress: true }],
  ["complete", video, { progress: 100 }, { isInProgress: false }],
])("%s", (_, attachment, situation, expected) => {
  expect(tileState(attachment, situation)).toMatchObject(expected)
})

test.each([
  ["one", [photo], [true]],
  ["two share a line", [photo, video], [false, false]],
  ["three", [photo, photo, photo], [false, false, true]],
  ["beside files", [file, photo, photo, file, photo], [true, false, false, true, true]],
])("%s", (_, attachments, expected) => {
  expect(findFullWidths(attachments)).toEqual(expected)
})

test.each([
  ["a known kind", { uri: "https://a.example/b.pptx" }, "PPTX", "#f15542"],
  ["the address names none", { uri: "https://a.example/b", name: "c.pdf" }, "PDF", "#f15542"],
  ["nor does the name", { uri: "https://a.example/b", name: "c.numbers" }, "FILE", "$primaryColor"],
  ["a name of the language's own", { name: "c.constructor" }, "FILE", "$primaryColor"],
  ["several", { uri: "https://a.example/b.pdf", fileCount: 3 }, "3", "$primaryColor"],
])("icon of a file: %s", (_, file, label, color) => {
  expect(describeFile(file)).toEqual({ label, color })
})
