import { useEffect, useLayoutEffect, useRef } from "react"
import { useApi, useGetDraftMessages, useLatest } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { describeEditDraft, isEditDraft, nameEditDraft } from "@/data/services"
import { MessageState, noop, shouldUpdateCollection } from "@/foundation"
import { onAppStateChange } from "@/platform/appState"
import type { useFieldState } from "../field/useFieldState"
import type { BottomBarProps } from "../types"

/**
 * Stores the new text of an edited message as a draft if the composer closes before it is sent, and
 * continues the edit when the composer opens in the same topic again. Also continues edits that the
 * service has refused later, when the device was online again.
 */
export const useUnfinishedEdit = (options: UnfinishedEditOptions) => {
  const { isKept, roomId, editMessage } = options
  const latest = useLatest(options)
  const addRoomMessage = useApi("addRoomMessage")
  const getMessage = useApi("getMessage")
  const deleteMessage = useApi("deleteMessage")

  const { data: drafts } = useGetDraftMessages({ roomId }, hasOtherMembers)
  const hasOpened = useRef(false)
  useEffect(() => {
    const { isKept, topicId, field, editMessage, onEditMessage } = latest.current
    // Don't replace text the user is already typing.
    const isBusy = hasOpened.current && (editMessage || field.getValue())
    hasOpened.current = true
    if (!isKept || isBusy) return
    for (const draft of drafts ?? []) {
      if (!isEditDraft(draft) || draft.topicId !== topicId) continue
      const { message: text, original } = draft.content ?? {}
      const [edited] = getMessage({ id: original?.id })
      if (edited && edited.state !== MessageState.REMOVED && text) {
        field.newTexts.set(edited.id, text)
        return onEditMessage?.({ message: edited })
      }
      deleteMessage({ id: draft.id }).catch(noop)
    }
  }, [drafts, latest, getMessage, deleteMessage])

  const lastEdited = useRef<Message>(undefined)
  useEffect(() => {
    const ended = lastEdited.current
    lastEdited.current = editMessage
    if (ended && ended.id !== editMessage?.id)
      deleteMessage({ id: nameEditDraft(ended) }).catch(noop)
  }, [editMessage, deleteMessage])

  // A layout effect, because its cleanup runs before the screen is removed.
  useLayoutEffect(() => {
    if (!isKept) return
    const store = () => {
      const { topicId, field, editMessage } = latest.current
      const message = field.getValue().trim()
      if (!editMessage || !message || message === editMessage.content?.message) return
      const draft = describeEditDraft(editMessage, { topicId, text: message })
      addRoomMessage(draft).catch(noop)
    }
    const subscription = onAppStateChange(store)
    return () => {
      subscription.remove()
      store()
    }
  }, [isKept, latest, addRoomMessage])
}

const hasOtherMembers = shouldUpdateCollection(["insertions", "deletions"])

type UnfinishedEditOptions = Pick<BottomBarProps, "editMessage" | "onEditMessage"> & {
  isKept: boolean
  roomId: string
  topicId: string
  field: Pick<ReturnType<typeof useFieldState>, "getValue" | "newTexts">
}
