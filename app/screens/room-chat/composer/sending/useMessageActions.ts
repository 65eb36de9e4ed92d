import { useEffect, useMemo, useRef, useState } from "react"
import { useApi, useLatest } from "@/data/hooks"
import type { Message, Topic } from "@/data/protocol"
import type { OutgoingMessage, SendingOptions } from "@/data/services"
import {
  alerts,
  errorAlert,
  failureAlert,
  generateId,
  getTopicIdByName,
  getTopicName,
  MAX_MESSAGE_CONTENT_LENGTH,
  MessageState,
  SERVICE_TOPIC_IDS,
} from "@/foundation"
import { useChat } from "../../ChatProvider"
import type { useFieldState } from "../field/useFieldState"
import type { BottomBarProps, ComposerAttachments } from "../types"
import {
  describeEdit,
  describeQuotedCopy,
  describeResend,
  describeText,
  describeVoice,
} from "./describeMessage"
import { chooseSendStep } from "./sendStep"

/**
 * Sends the text of the composer or saves an edit. The composer is cleared immediately; sending
 * continues in the background.
 */
export const useMessageActions = (options: MessageActionsOptions) => {
  const chat = useChat()
  const latest = useLatest({ ...options, ...chat })
  const addRoomMessage = useApi("addRoomMessage")
  const updateMessage = useApi("updateMessage")
  /**
   * Set while a message waits for the hashtag of its topic: the id of the view in which the user
   * has pressed send.
   */
  const [waitsIn, setWaitsIn] = useState<string>()

  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])

  const actions = useMemo(() => {
    /**
     * The attachments that were just sent. A second press may come before the next render, and must
     * not send them again.
     */
    let sentAttachments: ComposerAttachments | undefined
    const getAttachments = () => {
      const { attachments } = latest.current
      return attachments === sentAttachments ? [] : attachments
    }
    const place = () => {
      const { room, topic } = latest.current
      return { roomId: room.id, topicId: topic.id }
    }

    const clear = () => {
      const { field, attachments, onChangeAttachments } = latest.current
      sentAttachments = attachments
      setWaitsIn(undefined)
      field.setValue("")
      onChangeAttachments([])
    }
    const finish = (isHideKeyboard: boolean) => {
      const { setExpandPanelValue, onReply, onSend } = latest.current
      setExpandPanelValue(false)
      onReply?.({ isHideKeyboard })
      onSend?.()
    }

    /**
     * Sends a copy of the quoted message, then the reply. Both appear immediately and go to the
     * same topic.
     */
    const sendWithCopy = async (
      copy: OutgoingMessage,
      answer: OutgoingMessage,
      options: SendingOptions,
    ) => {
      const messages = [copy, answer].map((message) => ({ ...message, id: generateId() }))
      for (const message of messages) addRoomMessage({ ...message, state: MessageState.SENDING })
      const topicText = answer.content?.message
      for (const message of messages) await addRoomMessage(message, { ...options, topicText })
    }

    const sendText = (text: string) => {
      const { replyMessage, viewCost, currency, paymentRule } = latest.current
      const { isAddTopicRestricted, storedTopics } = latest.current
      const attachments = getAttachments()
      const written = { text, attachments, viewCost, currency, paymentRule }
      const isElsewhere =
        replyMessage && replyMessage.topicId !== findTarget(text, place().topicId, storedTopics)
      if (isElsewhere) {
        const copy = describeQuotedCopy(place(), replyMessage)
        sendWithCopy(copy, describeText(place(), written), { isAddTopicRestricted })
      } else {
        const message = describeText(place(), { ...written, replied: replyMessage })
        addRoomMessage(message, { isAddTopicRestricted })
      }
      clear()
      finish(!text)
    }

    const saveEdit = async (text: string, edited: Message) => {
      const { viewCost, currency, field, isAddTopicRestricted, onEditMessage } = latest.current
      if (edited.state && UNSENT.includes(edited.state)) {
        const content = { ...edited.content, message: text.trim() }
        const [message, options] = describeResend(edited, content, { viewCost, currency })
        addRoomMessage(message, { ...options, isAddTopicRestricted })
        clear()
        return finish(!text)
      }
      const change = describeEdit(place(), edited, { text, viewCost, currency })
      const { newTexts } = field
      newTexts.delete(edited.id)
      const request = updateMessage(change)
      clear()
      onEditMessage?.()
      finish(!text)
      try {
        await request
      } catch (failure) {
        failureAlert(failure)
        newTexts.set(edited.id, text)
        // Don't replace text the user is already typing. The next edit of the message continues
        // with the new text.
        const { field, editMessage, onEditMessage } = latest.current
        if (!field.getValue() && !editMessage) onEditMessage?.({ message: edited })
      }
    }

    return {
      handleSend: () => {
        const { field, editMessage, isTopicRequired, setExpandPanelValue } = latest.current
        const text = field.getValue()
        if (!text.trim() && !getAttachments().length && !editMessage) return
        const step = chooseSendStep({ text, isEditing: Boolean(editMessage), isTopicRequired })
        if (step === "tooLong") {
          errorAlert({
            title: alerts.messageTooLongTitle(),
            body: alerts.messageTooLongBody({ limit: MAX_MESSAGE_CONTENT_LENGTH }),
          })
        } else if (step === "edit") saveEdit(text, editMessage!)
        else if (step === "send") sendText(text)
        else {
          if (!text.endsWith("#")) field.writeSign("#")
          setWaitsIn(place().topicId)
          setExpandPanelValue(false)
        }
      },
      /** Sends an uploaded voice recording. `path` is its public address. */
      saveVoiceMessage: ({ path: url }: { path: string }) => {
        const { field, replyMessage: replied } = latest.current
        addRoomMessage(describeVoice(place(), { url, replied }), { maybeCreateTopic: false })
        // During the upload, the user may have typed something or left the screen.
        if (isOpen.current) finish(!field.getValue())
      },
    }
  }, [latest, addRoomMessage, updateMessage])

  useEffect(() => {
    if (waitsIn === undefined) return
    const { field, editMessage } = options
    if (waitsIn !== chat.topic.id || !field.value || editMessage) setWaitsIn(undefined)
    else if (field.hasNamedTopic()) {
      setWaitsIn(undefined)
      actions.handleSend()
    }
  })

  return actions
}

type MessageActionsOptions = Pick<
  BottomBarProps,
  | "editMessage"
  | "replyMessage"
  | "viewCost"
  | "currency"
  | "paymentRule"
  | "onSend"
  | "onReply"
  | "onEditMessage"
> & {
  field: ReturnType<typeof useFieldState>
  storedTopics: readonly Topic[]
  attachments: ComposerAttachments
  onChangeAttachments: (attachments: ComposerAttachments) => void
  setExpandPanelValue: (isExpanded: boolean) => void
  /** The text needs a hashtag, because no topic is open. */
  isTopicRequired: boolean
  isAddTopicRestricted: boolean
}

const UNSENT: readonly MessageState[] = [MessageState.SENDING, MessageState.FAILED]

/** The id of the topic named by the text's hashtag. If there is none yet, the current topic. */
const findTarget = (text: string, topicId: string, topics: readonly Topic[]): string => {
  const named = getTopicIdByName({ topics, name: getTopicName(text) })
  return named && !SERVICE_TOPIC_IDS.includes(named) ? named : topicId
}
