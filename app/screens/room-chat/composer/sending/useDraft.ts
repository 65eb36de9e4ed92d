import { useEffect, useLayoutEffect, useMemo, useRef } from "react"
import { useApi, useLatest } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { isEditDraft } from "@/data/services"
import { generateId, MessageState, MessageType, noop, PaymentRule } from "@/foundation"
import { onAppStateChange } from "@/platform/appState"
import type { BottomBarProps } from "../types"
import { referTo } from "./describeMessage"

/** Milliseconds, within which what was typed is kept even if the page dies. */
const DELAY = 500

/**
 * Keeps what is written as the room's draft, and brings it back when the composer opens and after
 * an edit, which took its place.
 */
export const useDraft = (options: DraftOptions) => {
  const { isKept, roomId, topicId, value, replyMessage, isEditing } = options
  const latest = useLatest(options)
  const addRoomMessage = useApi("addRoomMessage")
  const getDraftMessages = useApi("getDraftMessages")
  const getMessage = useApi("getMessage")
  const deleteMessage = useApi("deleteMessage")

  const draft = useMemo(() => {
    /** That of the stored draft, if there is one. */
    let id: string | undefined
    const hold = (next: string | undefined) => {
      if (id) held.delete(id)
      if (next) held.add(next)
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
      if (!id) hold(generateId())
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
      hold(undefined)
    }
    return {
      flush,
      open: () => hold(id),
      close: () => {
        flush()
        if (id) held.delete(id)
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
          hasOpened ? draft.id === id : !held.has(draft.id) && !isEditDraft(draft),
        )
        hasOpened = true
        const { message, original } = stored?.content ?? {}
        if (!stored || !message) return getValue() ? setValue("") : undefined
        hold(stored.id)
        setValue(message)
        const [replied] = getMessage({ id: original?.id })
        if (replied && !replyMessage) onReply?.({ message: replied })
      },
    }
  }, [latest, addRoomMessage, getDraftMessages, getMessage, deleteMessage])

  const mustRestore = useRef(true)
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new value is kept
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

  // Before the screen around it goes.
  useLayoutEffect(() => {
    const subscription = onAppStateChange(draft.flush)
    draft.open()
    return () => {
      subscription.remove()
      draft.close()
    }
  }, [draft])
}

/** Ids of the drafts in open composers: the comments of a message open over the chat of its room. */
const held = new Set<string>()

type Written = { roomId: string; topicId: string; text: string; replyMessage?: Message }

type DraftOptions = Pick<BottomBarProps, "replyMessage" | "onReply"> & {
  isKept: boolean
  roomId: string
  topicId: string
  value: string
  /** Ahead of `value`, which is that of the last drawing. */
  getValue: () => string
  setValue: (stored: string) => void
  /** What is written is no draft then, but the text of a message. */
  isEditing: boolean
}
