import { useEffect, useRef, useState } from "react"
import type { MessageAttachment } from "@/data/protocol"
import { AttachmentState, AttachmentType, fileAlert } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { deleteFile, isLocalFile } from "@/platform/files"
import { chooseMedia, keepFiles, type PickedFile, takePhoto } from "@/platform/media"
import { useAskBeforeLeaving } from "@/platform/updates"
import { useHasChanged, useIsMounted, useLatest } from "@/ui/hooks"
import { admit, positionOf, type Selection, toggle } from "./selection"

/**
 * The photos and videos to choose from (`items`) and the selected ones. A web page can't list the
 * photos of the device, so `items` only contains those that were selected before, and those that
 * the user adds from the library or with the camera.
 */
export const usePickedMedia = (given: Selection = NONE) => {
  const [items, setItems] = useState(given)
  const [selection, setSelection] = useState(given)
  /** New files are being copied to the client's storage. This takes a while for long videos. */
  const [isCopying, setIsCopying] = useState(false)
  const latest = useLatest({ items, selection })
  const hasChosen = useHasChanged(selection)
  const forget = useAskBeforeLeaving(isCopying || hasChosen)

  /** Attachments of the message: their files are needed when the screen has closed. */
  const kept = useRef(given)
  useEffect(
    () => () => deleteFiles(latest.current.items.filter((item) => !positionOf(kept.current, item))),
    [latest],
  )

  const isMounted = useIsMounted()
  /** Adds files. Resolves with the new selection, or with undefined if nothing was added. */
  const take = async (
    files: readonly File[],
    place: (items: Selection, taken: Selection) => Selection = append,
  ): Promise<Selection | undefined> => {
    const admitted = admit(latest.current.selection, files)
    if (!admitted.length) return undefined
    setIsCopying(true)
    try {
      const taken = (await keepFiles(admitted)).map(describe)
      // The user has left while the files were being copied.
      if (!isMounted()) return void deleteFiles(taken)
      const next = [...latest.current.selection, ...taken]
      setItems((before) => place(before, taken))
      setSelection(next)
      return next
    } catch (failure) {
      fileAlert(failure)
      return undefined
    } finally {
      setIsCopying(false)
    }
  }
  /** Called before a picker opens. If the selection is full, `admit` shows an alert. */
  const canAdd = () => admit(latest.current.selection, ONE).length > 0

  return {
    items,
    selection,
    isCopying,
    toggle: (item: MessageAttachment) => setSelection(toggle(selection, item)),
    clear: () => setSelection(NONE),
    take,
    takeFromLibrary: async () => (canAdd() ? take(await chooseMedia()) : undefined),
    takeFromCamera: async () => {
      if (canAdd()) await take(await takePhoto(), prepend)
    },
    /** Keeps the files of these attachments. All other files are deleted when the screen closes. */
    keep: (attachments: Selection) => {
      forget()
      kept.current = attachments
    },
  }
}

const NONE: Selection = []
const ONE = [{}]

const deleteFiles = (items: Selection) => {
  for (const { url = "" } of items)
    if (isLocalFile(url)) deleteFile(url).catch(reporting("delete an unused file"))
}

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
