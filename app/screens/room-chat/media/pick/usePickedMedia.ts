import { useEffect, useRef, useState } from "react"
import { useLatest } from "@/data/hooks"
import type { MessageAttachment } from "@/data/protocol"
import { AttachmentState, AttachmentType, common, errorAlert } from "@/foundation"
import { deleteFile, isLocalFile } from "@/platform/files"
import { type PickedFile, pickMedia, takePhoto } from "@/platform/media"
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
    pick: (choose: Choose) => Promise<PickedFile[]>,
    place: (items: Selection, taken: Selection) => Selection,
  ): Promise<Selection | undefined> => {
    // The picker would be of no use.
    if (!admit(latest.current.selection, ONE).length) return undefined
    try {
      const files = await pick((chosen) => {
        setIsCopying(chosen.length > 0)
        return admit(latest.current.selection, chosen)
      })
      if (!files.length) return undefined
      const taken = files.map(describe)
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

  return {
    items,
    selection,
    isCopying,
    toggle: (item: MessageAttachment) => setSelection(toggle(selection, item)),
    clear: () => setSelection(NONE),
    takeFromLibrary: () =>
      take(
        (choose) => pickMedia({ multiple: true, choose }),
        (before, taken) => [...before, ...taken],
      ),
    takeFromCamera: () => take(takePhoto, (before, taken) => [...taken, ...before]),
    /** Their files are needed from then on; those of all others go with the screen. */
    keep: (attachments: Selection) => {
      sent.current = attachments
    },
  }
}

type Choose = (files: readonly File[]) => readonly File[]

const NONE: Selection = []
const ONE = [{}]

const describe = ({ path, name, size, mime }: PickedFile): MessageAttachment => ({
  url: path,
  path,
  name,
  size,
  mime,
  type: AttachmentType.MEDIA,
  state: AttachmentState.DRAFT,
})
