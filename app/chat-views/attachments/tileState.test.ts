/*
 * Checks, as tables of cases and without rendering anything, how attachments are classified, laid
 * out and labelled. The first table passes one attachment and its situation to `tileState`, the
 * second passes a whole list to `findFullWidths`, and the third passes a description to
 * `describeFile`. The attachments derive from one base object, so each differs from it only in
 * what matters to its cases.
 */
import { expect, test } from "vitest"
import { AttachmentState, AttachmentType, MessageState } from "@/foundation"
import { describeFile } from "./describeFile"
import { findFullWidths, tileState } from "./tileState"

const photo = { url: "https://files.example/a.jpg", state: AttachmentState.UPLOADED }
const video = { ...photo, url: "https://files.example/a.mp4" }
/**
 * Keeps the address of a picture, because `kindOf` must let the type win over the extension.
 */
const file = { ...photo, type: AttachmentType.FILES }
const { SENDING, FAILED } = MessageState

test.each([
  [
    "a picture is downloaded automatically",
    photo,
    {},
    { isToFetch: true, isReady: true, canOpen: true },
  ],
  [
    "a video is downloaded when pressed",
    video,
    {},
    { isToFetch: false, isReady: false, canOpen: true },
  ],
  ["a local copy opens at once", { ...video, path: "/cache/a" }, {}, { isReady: true }],
  ["a picture sent as a file", file, {}, { kind: "file", isReady: false }],
  ["uploading", photo, { messageState: SENDING }, { isInProgress: true, canOpen: false }],
  ["failed", photo, { messageState: FAILED }, { isInProgress: false, canOpen: false }],
  ["downloading", video, { progress: 1 }, { isInProgress: true }],
  ["complete", video, { progress: 100 }, { isInProgress: false }],
])("%s", (_, attachment, situation, expected) => {
  // Compares only the properties that a case lists, so the others may change without breaking it.
  expect(tileState(attachment, situation)).toMatchObject(expected)
})

// Pairing depends on the neighbours. In the last case, the first file takes a row, two photos
// share the next one, and the second file leaves the final photo without a partner.
test.each([
  ["a single one takes the row", [photo], [true]],
  ["two share a row", [photo, video], [false, false]],
  ["the third one takes the row", [photo, photo, photo], [false, false, true]],
  ["a file takes the row", [file, photo, photo, file, photo], [true, false, false, true, true]],
])("%s", (_, attachments, expected) => {
  expect(findFullWidths(attachments)).toEqual(expected)
})

// The label needs fewer than five characters: `pptx` has four and is shown, while `numbers` has
// seven and becomes `FILE`.
test.each([
  ["known extension", { uri: "https://a.example/b.pptx" }, "PPTX", "#f15542"],
  ["no extension in the address", { uri: "https://a.example/b", name: "c.pdf" }, "PDF", "#f15542"],
  ["unknown extension", { uri: "https://a.example/b", name: "c.numbers" }, "FILE", "$primaryColor"],
  [
    "extension that is a property of every object",
    { name: "c.constructor" },
    "FILE",
    "$primaryColor",
  ],
  ["several files", { uri: "https://a.example/b.pdf", fileCount: 3 }, "3", "$primaryColor"],
])("icon of a file: %s", (_, file, label, color) => {
  expect(describeFile(file)).toEqual({ label, color })
})
