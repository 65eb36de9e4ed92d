import type { MessageAttachment } from "@/data/protocol"
import { alerts, errorAlert, isFilesSizeExceeded, noop } from "@/foundation"

/** The selected attachments, in the order in which they are sent. Items are compared by `url`. */
export type Selection = readonly MessageAttachment[]

const MAX_ATTACHMENTS = 10

export const toggle = (selection: Selection, item: MessageAttachment): Selection =>
  positionOf(selection, item)
    ? selection.filter(({ url }) => url !== item.url)
    : [...selection, ...admit(selection, [item])]

/** Returns the position in the selection, starting with 1, or 0 if the item isn't selected. */
export const positionOf = (selection: Selection, { url }: MessageAttachment): number =>
  selection.findIndex((item) => item.url === url) + 1

/** Returns the files that can be added. Shows an alert if there are too many or too large ones. */
export const admit = <File extends { size?: number }>(
  selection: Selection,
  files: readonly File[],
): readonly File[] => {
  const remaining = MAX_ATTACHMENTS - selection.length
  if (files.length > remaining)
    errorAlert({ body: alerts.selectMediaBody({ count: MAX_ATTACHMENTS }) })
  const first = files.slice(0, remaining)
  const tooLarge = first.find((file) => isFilesSizeExceeded(file, noop))
  if (!tooLarge) return first
  isFilesSizeExceeded(tooLarge)
  return first.filter((file) => !isFilesSizeExceeded(file, noop))
}
