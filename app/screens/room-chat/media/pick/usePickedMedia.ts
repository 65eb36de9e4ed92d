import { useEffect, useRef, useState } from "react"
import { useLatest } from "@/data/hooks"
import type { MessageAttachment } from "@/data/protocol"
import { AttachmentState, AttachmentType, common, errorAlert } from "@/foundation"
import { deleteFile, isLocalFile } from "@/platform/files"
import { chooseMedia, keepFiles, type PickedFile, takePhoto } from "@/platform/media"
import { admit, type Selection, toggle } from "./selection"

/**
 * The photos and videos to choose from, and the chosen ones. A page never sees those of the device,
 * so they are what was chosen before and what the user takes from there, or with the camera, now.
 */
export const usePickedMedia = (given: Selection = NONE) => {
  const [items, setItems] = useState(given)
  const [selection, setSelection] = useState(given)
  /** What the user has taken is being copied, which lasts for long videos. */
  const [isCopying, setIsCopying] = useState(false)
  const latest = useLatest({ items, selection })

  const sent = useRef(given)
  useEffect(
    () => () => {
      for (const { url = "" } of latest.current.items) {
        const isSent = sent.current.some((item) => item.url === url)
        if (!isSent && isLocalFile(url)) deleteFile(url).catch(console.warn)
      }
    },
    [latest],
  )

  /** Gives the new selection, or nothing where it stays as it was. */
  const take = async (
    files: readonly File[],
    place: (items: Selection, taken: Selection) => Selection = append,
  ): Promise<Selection | undefined> => {
    const admitted = admit(latest.current.selection, files)
    if (!admitted.length) return undefined
    setIsCopying(true)
    try {
      const taken = (await keepFiles(admitted)).map(describe)
      const next = [...latest.current.selection, ...taken]
      setItems((before) => place(before, taken))
      setSelection(next)
      return next
    } catch {
      errorAlert({ body: common.errorOpenFile() })
      return undefined
    } finally {
      setIsCopying(false)
    }
  }
  /** Without any, a picker would be of no use. */
  const hasRoom = () => admit(latest.current.selection, ONE).length > 0

  return {
    items,
    selection,
    isCopying,
    toggle: (item: MessageAttachment) => setSelection(toggle(selection, item)),
    clear: () => setSelection(NONE),
    take,
    takeFromLibrary: async () => (hasRoom() ? take(await chooseMedia()) : undefined),
    takeFromCamera: async () => {
      if (hasRoom()) await take(await takePhoto(), prepend)
    },
    /** Their files are needed from then on; those of all others go with the screen. */
    keep: (attachments: Selection) => {
      sent.current = attachments
    },
  }
}

const NONE: Selection = []
const ONE = [{}]

const append = (items: Selection, taken: Selection): Selection => [...items, ...taken]
const prepend = (items: Selection, taken: Selection): Selection => [...taken, ...items]

const describe = ({ path, name, size, mime }: PickedFile): MessageAttachment => ({
  url: path,
  path,
  name,
  size,
  mime,
  type: AttachmentType.MEDIA,
  state: AttachmentState.DRAFT,
})
