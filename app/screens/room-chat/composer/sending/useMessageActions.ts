import { useEffect, useMemo, useState } from "react"
import { useApi } from "@/data/hooks"
import type { Message, Topic } from "@/data/protocol"
import {
  Api,
  describeEditDraft,
  findCurrent,
  type OutgoingMessage,
  type TopicChoice,
} from "@/data/services"
import {
  alerts,
  common,
  errorAlert,
  failureAlert,
  generateId,
  getMessageIdFromUUID,
  getTopicIdByName,
  isPayPost,
  MAX_MESSAGE_CONTENT_LENGTH,
  MessageState,
  SERVICE_TOPIC_IDS,
  TopicName,
  TopicType,
  UNSENT_STATES,
} from "@/foundation"
import { reporting } from "@/platform/analytics"
import { useIsMounted, useLatest } from "@/ui/hooks"
import { useChat } from "../../ChatProvider"
import type { useFieldState } from "../field/useFieldState"
import type { BottomBarProps } from "../types"
import {
  describeEdit,
  describeQuotedCopy,
  describeResend,
  describeText,
  describeVoice,
} from "./describeMessage"
import { chooseSendStep, countHashtags, needsTopic } from "./sendStep"
import type { useBegun } from "./useBegun"

/**
 * Sends the text of the composer or saves an edit. The place of the message is decided here, when the
 * user presses send. The composer is cleared immediately; sending continues in the background.
 */
export const useMessageActions = (options: MessageActionsOptions) => {
  const chat = useChat()
  const latest = useLatest({ ...options, ...chat })
  const addRoomMessage = useApi("addRoomMessage")
  const getMessage = useApi("getMessage")
  const updateMessage = useApi("updateMessage")
  /** Set while a message waits for the name of its topic: the number of hashtags in its text. */
  const [waitsWith, setWaitsWith] = useState<number>()
  const isMounted = useIsMounted()

  const actions = useMemo(() => {
    /** A second press on the send button may come before the next render. */
    let sentRecording: string | undefined
    const here = () => {
      const { room, topic } = latest.current
      return { roomId: room.id, topicId: topic.id }
    }
    const clear = () => {
      const { field, begun } = latest.current
      setWaitsWith(undefined)
      field.setValue("")
      begun.setAttachments([])
    }
    const finish = (isHideKeyboard: boolean) => {
      const { setExpandPanelValue, onReply, onSend } = latest.current
      setExpandPanelValue(false)
      onReply?.({ isHideKeyboard })
      onSend?.()
    }

    /** Tells the user if the message whose comments are open was deleted. What they wrote stays. */
    const refuseComment = (): boolean => {
      const { type, pinnedMessage } = latest.current.topic
      if (type !== TopicType.Comment || !pinnedMessage) return false
      const [commented] = getMessage({ id: getMessageIdFromUUID(pinnedMessage) })
      if (commented?.state !== MessageState.REMOVED) return false
      errorAlert({ body: common.deletedMessage() })
      return true
    }

    /** Sends a copy of the quoted message, then the reply. Both appear immediately. */
    const sendWithCopy = async (messages: (OutgoingMessage & { id: string })[]) => {
      for (const message of messages) addRoomMessage({ ...message, state: MessageState.SENDING })
      for (const message of messages) {
        // The user may have deleted it meanwhile.
        const isWaiting = getMessage(message)[0]?.state === MessageState.SENDING
        if (isWaiting) await addRoomMessage(message)
      }
    }

    const sendText = (text: string, { topicId, newTopicName }: TopicChoice) => {
      if (refuseComment()) return
      const { begun, replyMessage, viewCost, currency, paymentRule } = latest.current
      const { onOpenTopic, onNewTopic } = latest.current
      const place = { ...here(), topicId, newTopicName }
      const written = { text, attachments: begun.getAttachments(), viewCost, currency, paymentRule }
      const id = begun.draft.takeId()
      if (replyMessage && (newTopicName || replyMessage.topicId !== topicId)) {
        const copy = describeQuotedCopy(place, replyMessage)
        sendWithCopy([
          { ...copy, id: generateId() },
          { ...describeText(place, written), id },
        ])
      } else {
        addRoomMessage({ ...describeText(place, { ...written, replied: replyMessage }), id })
      }
      clear()
      finish(!text)
      if (newTopicName) onNewTopic(id)
      else if (topicId !== here().topicId) onOpenTopic?.(topicId)
    }

    const saveEdit = async (text: string, chosen: Message) => {
      const { viewCost, currency, onEditMessage } = latest.current
      // If the message was moved to another topic during the edit, change its copy there.
      const edited = findCurrent(Api.getInstance(), chosen) ?? chosen
      if (edited.state && UNSENT_STATES.includes(edited.state)) {
        const content = { ...edited.content, message: text.trim() }
        addRoomMessage(describeResend(edited, content, { viewCost, currency }))
        clear()
        return finish(!text)
      }
      const place = edited.id === chosen.id ? here() : { ...here(), topicId: edited.topicId! }
      const request = updateMessage(describeEdit(place, edited, { text, viewCost, currency }))
      clear()
      onEditMessage?.()
      finish(!text)
      try {
        await request
      } catch (failure) {
        failureAlert(failure)
        // The user can continue in the same place, as soon as nothing else is begun there.
        const draft = { topicId: place.topicId, text, viewCost, currency }
        addRoomMessage(describeEditDraft(edited, draft)).catch(
          reporting("keep an edit that was refused"),
        )
        if (isPayPost(edited.paymentRule)) latest.current.onEditMessage?.({ message: edited })
      }
    }

    return {
      handleSend: () => {
        const { field, begun, editMessage, chooseTopic, setExpandPanelValue } = latest.current
        const text = field.getValue()
        if (!text.trim() && !begun.getAttachments().length && !editMessage) return
        const target = chooseTopic(text)
        const isEditing = Boolean(editMessage)
        const step = chooseSendStep({ text, isEditing, target })
        if (step === "tooLong") {
          errorAlert({
            title: alerts.messageTooLongTitle(),
            body: alerts.messageTooLongBody({ limit: MAX_MESSAGE_CONTENT_LENGTH }),
          })
        } else if (step === "edit") saveEdit(text, editMessage!)
        else if (step === "send") sendText(text, target)
        else if (step === "askForTopic") {
          if (!text.endsWith("#")) field.writeSign("#")
          setWaitsWith(countHashtags(field.getValue()))
          setExpandPanelValue(false)
        }
      },
      /** Sends a recording. `path` is the path of its file. */
      saveVoiceMessage: ({ path: url }: { path: string }) => {
        if (url === sentRecording) return
        if (refuseComment()) return latest.current.begun.setRecording(url)
        sentRecording = url
        const { field, begun, replyMessage: replied, activeTopics } = latest.current
        const place = here()
        // A recording can't name a topic, so "All Events" sends it to the general one.
        if (SERVICE_TOPIC_IDS.includes(place.topicId)) {
          const name = TopicName.GENERAL
          const generalId = getTopicIdByName({ topics: activeTopics, name }) ?? activeTopics[0]?.id
          place.topicId = generalId ?? place.topicId
        }
        const id = begun.draft.takeId()
        addRoomMessage({ ...describeVoice(place, { url, replied }), id })
        begun.setRecording(undefined)
        if (isMounted()) finish(!field.getValue())
      },
    }
  }, [latest, isMounted, addRoomMessage, getMessage, updateMessage])

  useEffect(() => {
    if (waitsWith === undefined) return
    const { field, editMessage } = options
    // The user has deleted the "#", and goes on writing.
    if (countHashtags(field.value) < waitsWith || editMessage) setWaitsWith(undefined)
    else if (field.hasNamedTopic() && !needsTopic(options.chooseTopic(field.value))) {
      setWaitsWith(undefined)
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
  | "onOpenTopic"
> & {
  field: ReturnType<typeof useFieldState>
  begun: ReturnType<typeof useBegun>
  /** The topics in which the viewer can write. */
  activeTopics: readonly Topic[]
  chooseTopic: (text: string) => TopicChoice
  /** Called with the id of a message for which a topic has to be created. */
  onNewTopic: (messageId: string) => void
  setExpandPanelValue: (isExpanded: boolean) => void
}
