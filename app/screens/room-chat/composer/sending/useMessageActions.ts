import { type RefObject, useEffect, useMemo, useState } from "react"
import type { TextInput } from "react-native"
import { useApi } from "@/data/hooks"
import type { Message, Topic } from "@/data/protocol"
import { Api, findCurrent, type OutgoingMessage, type TopicChoice } from "@/data/services"
import {
  alerts,
  common,
  errorAlert,
  failureAlert,
  generateId,
  getMessageIdFromUUID,
  getTopicIdByName,
  MAX_MESSAGE_CONTENT_LENGTH,
  MessageState,
  SERVICE_TOPIC_IDS,
  TopicName,
  TopicType,
} from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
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

/**
 * Sends what the user has written, or saves an edit. The place of the message is decided here, when
 * the user presses send. The composer is cleared immediately; sending continues in the background.
 */
export const useMessageActions = (options: MessageActionsOptions) => {
  const chat = useChat()
  const latest = useLatest({ ...options, ...chat })
  const { composition } = options
  const addRoomMessage = useApi("addRoomMessage")
  const getMessage = useApi("getMessage")
  const updateMessage = useApi("updateMessage")
  /** Set while a message waits for the name of its topic. */
  const [waiting, setWaiting] = useState<{ hashtags: number; topicId: string }>()
  const isMounted = useIsMounted()

  const actions = useMemo(() => {
    const here = () => {
      const { room, topic } = latest.current
      return { roomId: room.id, topicId: topic.id }
    }
    /** After a text, the user will probably continue typing. */
    const finish = (text: string) => {
      const { inputRef, setExpandPanelValue, onSend } = latest.current
      setExpandPanelValue(false)
      if (text) inputRef.current?.focus()
      else dismissKeyboard()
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

    const sendText = ({ topicId, newTopicName }: TopicChoice) => {
      if (refuseComment()) return
      const { onOpenTopic, onNewTopic } = latest.current
      const { id, ...contents } = composition.take()
      const { quoted, text } = contents
      const { paymentRule } = composition.conversation
      const place = { ...here(), topicId, newTopicName }
      if (quoted && (newTopicName || quoted.topicId !== topicId)) {
        const answer = describeText(place, { ...contents, quoted: undefined }, paymentRule)
        sendWithCopy([
          { ...describeQuotedCopy(place, quoted), id: generateId() },
          { ...answer, id },
        ])
      } else addRoomMessage({ ...describeText(place, contents, paymentRule), id })
      finish(text)
      if (newTopicName) onNewTopic(id)
      else if (topicId !== here().topicId) onOpenTopic?.(topicId)
    }

    const saveEdit = async (chosen: Message) => {
      // Another user may have moved or deleted the message a moment ago.
      const edited = findCurrent(Api.getInstance(), chosen)
      if (!edited) return composition.check()
      const { text, viewCost, currency } = composition.take()
      const price = { viewCost, currency }
      if (edited.uuid) {
        const request = updateMessage(describeEdit(here(), edited, { text, ...price }))
        finish(text)
        await request.catch((failure) => {
          failureAlert(failure)
          latest.current.onRefusedEdit?.()
        })
      } else {
        // It hasn't reached the service yet, so it is sent with the new text.
        addRoomMessage(describeResend(edited, { ...edited.content, message: text.trim() }, price))
        finish(text)
      }
    }

    return {
      handleSend: () => {
        const { field, chooseTopic, setExpandPanelValue } = latest.current
        const { text, attachments, edited } = composition.getContents()
        if (!text.trim() && !attachments.length && !edited) return
        // The button is grey, but naming the topic can send the text, too.
        if (composition.isAttaching()) return
        const target = chooseTopic(text)
        const step = chooseSendStep({ text, isEditing: Boolean(edited), target })
        if (step === "tooLong") {
          errorAlert({
            title: alerts.messageTooLongTitle(),
            body: alerts.messageTooLongBody({ limit: MAX_MESSAGE_CONTENT_LENGTH }),
          })
        } else if (step === "edit") saveEdit(edited!)
        else if (step === "send") sendText(target)
        else if (step === "askForTopic") {
          if (!text.endsWith("#")) field.writeSign("#")
          const hashtags = countHashtags(composition.getContents().text)
          setWaiting({ hashtags, topicId: here().topicId })
          setExpandPanelValue(false)
        }
      },
      /** Sends the recording of the composition. */
      sendRecording: () => {
        // A second press on the send button may come before the next render.
        if (!composition.getContents().recording || refuseComment()) return
        const { id, recording: url = "", quoted } = composition.takeRecording()
        const place = here()
        // A recording can't name a topic, so "All Events" sends it to the general one.
        if (SERVICE_TOPIC_IDS.includes(place.topicId)) {
          const { activeTopics: topics } = latest.current
          const generalId = getTopicIdByName({ topics, name: TopicName.GENERAL }) ?? topics[0]?.id
          place.topicId = generalId ?? place.topicId
        }
        addRoomMessage({ ...describeVoice(place, { url, quoted }), id })
        if (isMounted()) finish(composition.getContents().text)
      },
    }
  }, [composition, latest, isMounted, addRoomMessage, getMessage, updateMessage])

  useEffect(() => {
    if (!waiting) return
    const { field, chooseTopic } = options
    const isOver = composition.getContents().edited || chat.topic.id !== waiting.topicId
    // The user has deleted the "#", and goes on writing.
    if (isOver || countHashtags(field.value) < waiting.hashtags) setWaiting(undefined)
    else if (field.hasNamedTopic() && !needsTopic(chooseTopic(field.value))) {
      setWaiting(undefined)
      actions.handleSend()
    }
  })

  return actions
}

type MessageActionsOptions = Pick<
  BottomBarProps,
  "composition" | "onSend" | "onRefusedEdit" | "onOpenTopic"
> & {
  inputRef: RefObject<TextInput | null>
  field: ReturnType<typeof useFieldState>
  /** The topics in which the viewer can write. */
  activeTopics: readonly Topic[]
  chooseTopic: (text: string) => TopicChoice
  /** Called with the id of a message for which a topic has to be created. */
  onNewTopic: (messageId: string) => void
  setExpandPanelValue: (isExpanded: boolean) => void
}
