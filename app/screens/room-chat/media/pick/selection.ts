import type { MessageAttachment } from "@/data/protocol"
import { alerts, errorAlert, isFilesSizeExceeded, noop } from "@/foundation"

/** What is chosen, in the order in which it is sent. An item is known by its address. */
export type Selection = readonly MessageAttachment[]

export const MOST = 10

export const toggle = (selection: Selection, item: MessageAttachment): Selection =>
  positionOf(selection, item)
    ? selection.filter(({ url }) => url !== item.url)
    : [...selection, ...admit(selection, [item])]

/** Counted from 1; 0 for what isn't chosen. */
export const positionOf = (selection: Selection, { url }: MessageAttachment): number =>
  selection.findIndex((item) => item.url === url) + 1

/** Those of the files that can be added. Says why others can't. */
export const admit = <File extends { size?: number }>(
  selection: Selection,
  files: readonly File[],
): readonly File[] => {
  const room = MOST - selection.length
  if (files.length > room) errorAlert({ body: alerts.selectMediaBody({ count: MOST }) })
  const first = files.slice(0, room)
  const tooLarge = first.find((file) => isFilesSizeExceeded(file, noop))
  if (!tooLarge) return first
  isFilesSizeExceeded(tooLarge)
  return first.filter((file) => !isFilesSizeExceeded(file, noop))
}
