import { useCallback, useEffect, useLayoutEffect, useState } from "react"
import { useGetDraftMessages } from "@/data/hooks"
import { hasOtherRecords } from "@/foundation"
import { onAppStateChange } from "@/platform/appState"
import { useLatest } from "@/ui/hooks"
import { useChat } from "../../ChatProvider"
import type { BottomBarProps, ComposerAttachments } from "../types"
import { useNewest } from "../useNewest"
import { findPutAside, OpenDraft } from "./openDraft"

/**
 * The files and the recording in the composer, and the draft that keeps them. The text is in the
 * field.
 */
export const useBegun = ({ editMessage, replyMessage, paymentRule }: BegunOptions) => {
  const { room, topic } = useChat()
  const [draft] = useState(() => {
    const place = { roomId: room.id, topicId: topic.id, paymentRule }
    const putAside = findPutAside(place)
    // The user has begun to reply, so don't continue an edit.
    const begun = replyMessage ? putAside.find(({ edited }) => !edited) : putAside[0]
    return new OpenDraft(place, editMessage, begun?.edited ? undefined : begun)
  })
  const [attachments, changeAttachments, getAttachments] = useNewest(draft.first.attachments)
  const [recording, changeRecording, getRecording] = useNewest(draft.first.recording)
  const setAttachments = useCallback(
    (attachments: ComposerAttachments) => {
      changeAttachments(attachments)
      draft.keepLate({ attachments })
    },
    [draft, changeAttachments],
  )
  const setRecording = useCallback(
    (recording?: string) => {
      changeRecording(recording)
      draft.keepLate({ recording })
    },
    [draft, changeRecording],
  )
  return {
    draft,
    attachments,
    getAttachments,
    setAttachments,
    recording,
    getRecording,
    setRecording,
  }
}

type BegunOptions = Pick<BottomBarProps, "editMessage" | "replyMessage" | "paymentRule">

/**
 * Stores the contents of the composer while the user changes them. When it is empty, brings back what
 * else the user has begun here: another draft, or the edit of a message.
 */
export const useKeptDraft = (options: KeptDraftOptions): void => {
  const { begun, value, replyMessage, viewCost, currency, isIdle } = options
  const { draft, attachments, recording } = begun
  const latest = useLatest(options)

  useEffect(() => {
    const { replied } = draft.first
    if (replied) latest.current.onReply?.({ message: replied, isRestored: true })
  }, [draft, latest])

  const keep = useCallback(() => {
    const { getValue, begun, replyMessage: replied, viewCost, currency } = latest.current
    const [attachments, recording] = [begun.getAttachments(), begun.getRecording()]
    draft.keep({ text: getValue(), attachments, recording, replied, viewCost, currency })
  }, [draft, latest])
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of the contents is stored
  useEffect(keep, [keep, value, attachments, recording, replyMessage, viewCost, currency])

  // A layout effect, because its cleanup runs before the screen is removed.
  useLayoutEffect(() => {
    const subscription = onAppStateChange(() => draft.store())
    draft.open()
    return () => {
      subscription.remove()
      keep()
      draft.close()
    }
  }, [draft, keep])

  const { data: drafts } = useGetDraftMessages({ roomId: draft.place.roomId }, hasOtherRecords)
  // biome-ignore lint/correctness/useExhaustiveDependencies: an edit can be refused much later
  useEffect(() => {
    if (!isIdle) return
    const [next] = findPutAside(draft.place)
    if (next?.edited) latest.current.onEditMessage?.({ message: next.edited })
    else if (next) latest.current.onContinue()
  }, [drafts, isIdle, draft, latest])
}

type KeptDraftOptions = Pick<
  BottomBarProps,
  "replyMessage" | "viewCost" | "currency" | "onReply" | "onEditMessage"
> & {
  begun: ReturnType<typeof useBegun>
  value: string
  /** Returns the newest text, while `value` is the one of the last render. */
  getValue: () => string
  /** The composer is empty, and the user is doing nothing else in it. */
  isIdle: boolean
  /** Opens the composer again, so that it continues the next draft. */
  onContinue: () => void
}
