import { useEffect, useLayoutEffect, useRef } from "react"
import { useApi, useLatest } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { MessageState, MessageType, noop, PaymentRule } from "@/foundation"
import { onAppStateChange } from "@/platform/appState"
import type { useFieldState } from "../field/useFieldState"
import type { BottomBarProps } from "../types"
import { referTo } from "./describeMessage"

/**
 * Keeps the new text of a message when the composer closes before it is sent, and goes on with the
 * edit when the composer opens in the same topic again.
 */
export const useUnfinishedEdit = (options: UnfinishedEditOptions) => {
  const { isKept, editMessage } = options
  const latest = useLatest(options)
  const addRoomMessage = useApi("addRoomMessage")
  const getDraftMessages = useApi("getDraftMessages")
  const getMessage = useApi("getMessage")
  const deleteMessage = useApi("deleteMessage")

  useEffect(() => {
    const { isKept, roomId, topicId, field, onEditMessage } = latest.current
    if (!isKept) return
    for (const draft of getDraftMessages({ roomId })[0]?.snapshot() ?? []) {
      if (!isEditDraft(draft) || draft.topicId !== topicId) continue
      const { message: text, original } = draft.content ?? {}
      const [edited] = getMessage({ id: original?.id })
      if (edited && edited.state !== MessageState.REMOVED && text) {
        field.newTexts.current.set(edited.id, text)
        return onEditMessage?.({ message: edited })
      }
      deleteMessage({ id: draft.id }).catch(noop)
    }
  }, [latest, getDraftMessages, getMessage, deleteMessage])

  const lastEdited = useRef<Message>(undefined)
  useEffect(() => {
    const ended = lastEdited.current
    lastEdited.current = editMessage
    if (ended && ended.id !== editMessage?.id) deleteMessage({ id: nameDraft(ended) }).catch(noop)
  }, [editMessage, deleteMessage])

  // Before the screen around it goes.
  useLayoutEffect(() => {
    if (!isKept) return
    const store = () => {
      const { roomId, topicId, field, editMessage } = latest.current
      const message = field.getValue().trim()
      if (!editMessage || !message || message === editMessage.content?.message) return
      addRoomMessage({
        id: nameDraft(editMessage),
        ...{ roomId, topicId },
        type: MessageType.TEXT,
        paymentRule: PaymentRule.FREE,
        state: MessageState.DRAFT,
        content: { message, original: referTo(editMessage) },
      }).catch(noop)
    }
    const subscription = onAppStateChange(store)
    return () => {
      subscription.remove()
      store()
    }
  }, [isKept, latest, addRoomMessage])
}

/** Whether a draft is the new text of a message that was sent already. */
export const isEditDraft = ({ id }: Pick<Message, "id">): boolean => id.startsWith(EDIT)

const EDIT = "edit-"
const nameDraft = ({ id }: Message) => EDIT + id

type UnfinishedEditOptions = Pick<BottomBarProps, "editMessage" | "onEditMessage"> & {
  isKept: boolean
  roomId: string
  topicId: string
  field: Pick<ReturnType<typeof useFieldState>, "getValue" | "newTexts">
}
