import { useEffect, useLayoutEffect, useMemo, useRef } from "react"
import { useApi, useLatest } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { isEditDraft } from "@/data/services"
import { generateId, MessageState, MessageType, noop, PaymentRule } from "@/foundation"
import { onAppStateChange } from "@/platform/appState"
import type { BottomBarProps } from "../types"
import { referTo } from "./describeMessage"

/** Milliseconds until typed text is stored, so that little is lost if the page crashes. */
const DELAY = 500

/**
 * Saves the text of the composer as the room's draft. Restores it when the composer opens, and when
 * the user has finished editing a message in the same field.
 */
export const useDraft = (options: DraftOptions) => {
  const { isKept, roomId, topicId, value, replyMessage, isEditing } = options
  const latest = useLatest(options)
  const addRoomMessage = useApi("addRoomMessage")
  const getDraftMessages = useApi("getDraftMessages")
  const getMessage = useApi("getMessage")
  const deleteMessage = useApi("deleteMessage")

  const draft = useMemo(() => {
    /** Id of the stored draft. Absent if there is none. */
    let id: string | undefined
    const setId = (next: string | undefined) => {
      if (id) openDraftIds.delete(id)
      if (next) openDraftIds.add(next)
      id = next
    }
    let hasOpened = false
    let unsaved: Written | undefined
    let timer: ReturnType<typeof setTimeout> | undefined

    const flush = () => {
      clearTimeout(timer)
      timer = undefined
      if (!unsaved) return
      const { text, replyMessage, ...place } = unsaved
      unsaved = undefined
      if (!id) setId(generateId())
      const original = replyMessage && referTo(replyMessage)
      addRoomMessage({
        ...place,
        id,
        type: MessageType.TEXT,
        paymentRule: PaymentRule.FREE,
        state: MessageState.DRAFT,
        content: { message: text, original },
      }).catch(noop)
    }
    const drop = () => {
      clearTimeout(timer)
      timer = undefined
      unsaved = undefined
      if (id) deleteMessage({ id }).catch(noop)
      setId(undefined)
    }
    return {
      flush,
      open: () => setId(id),
      close: () => {
        flush()
        if (id) openDraftIds.delete(id)
      },
      keep: (written: Written) => {
        if (!written.text) return drop()
        unsaved = written
        timer ??= setTimeout(flush, DELAY)
      },
      restore: () => {
        const { roomId, getValue, setValue, replyMessage, onReply } = latest.current
        const drafts = getDraftMessages({ roomId })[0]?.snapshot()
        const stored = drafts?.find((draft) =>
          hasOpened ? draft.id === id : !openDraftIds.has(draft.id) && !isEditDraft(draft),
        )
        hasOpened = true
        const { message, original } = stored?.content ?? {}
        if (!stored || !message) return getValue() ? setValue("") : undefined
        setId(stored.id)
        setValue(message)
        const [replied] = getMessage({ id: original?.id })
        if (replied && !replyMessage) onReply?.({ message: replied })
      },
    }
  }, [latest, addRoomMessage, getDraftMessages, getMessage, deleteMessage])

  const mustRestore = useRef(true)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new `value` is saved
  useEffect(() => {
    if (!isKept) return
    if (isEditing) {
      draft.flush()
      mustRestore.current = true
      return
    }
    if (mustRestore.current) {
      mustRestore.current = false
      draft.restore()
      return
    }
    draft.keep({ roomId, topicId, text: latest.current.getValue().trim(), replyMessage })
  }, [draft, latest, isKept, isEditing, roomId, topicId, value, replyMessage])

  // A layout effect, because its cleanup runs before the screen is removed.
  useLayoutEffect(() => {
    const subscription = onAppStateChange(draft.flush)
    draft.open()
    return () => {
      subscription.remove()
      draft.close()
    }
  }, [draft])
}

/**
 * Ids of the drafts in open composers. The comments on a message open above the chat of the same
 * room, and must not take over its draft.
 */
const openDraftIds = new Set<string>()

type Written = { roomId: string; topicId: string; text: string; replyMessage?: Message }

type DraftOptions = Pick<BottomBarProps, "replyMessage" | "onReply"> & {
  isKept: boolean
  roomId: string
  topicId: string
  value: string
  /** Returns the newest text, while `value` is the one of the last render. */
  getValue: () => string
  setValue: (stored: string) => void
  /** The field contains the text of an edited message, which must not be saved as the draft. */
  isEditing: boolean
}
