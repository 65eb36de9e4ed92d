import { useEffect, useRef, useState } from "react"
import { ActionMessageDropdown } from "@/chat-views"
import { useApi, useGetMessageFromServer, useGetProduct } from "@/data/hooks"
import { canPinMessage } from "@/data/permissions"
import { common, failureAlert } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { AnimatedView, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import { useChat } from "../../ChatProvider"
import { texts } from "../texts"
import { describePinned } from "./describePinned"

/** Shows the pinned message of a topic. In comments, that is the message they belong to. */
export const PinnedMessage = ({ backToTopic }: PinnedMessageProps) => {
  const chat = useChat()
  const { topic, isCommentsMode } = chat
  const isVisible = Boolean(topic.pinnedMessage)
  const [styles] = useStyles([blocks])
  const [isDrawn, setIsDrawn] = useState(isVisible)
  if (isVisible && !isDrawn) setIsDrawn(true)
  useEffect(() => {
    if (isVisible) return
    const timer = setTimeout(() => setIsDrawn(false), DURATION)
    return () => clearTimeout(timer)
  }, [isVisible])

  // Keep showing the last pinned message while the banner fades out.
  const pinned = useRef({ id: "", roomId: "", uuid: "" })
  if (isVisible) {
    const { id, roomId, pinnedMessage } = topic
    pinned.current = { id, roomId: roomId ?? "", uuid: pinnedMessage ?? "" }
  }
  const { id, roomId, uuid } = pinned.current

  const unpin = useApi("unpinMessageInTopic")
  const getMessage = useApi("getMessageFromServer")
  if (!isDrawn) return null
  const askToUnpin = () =>
    showAlert({
      title: texts.unpinMessagePopupTitle(),
      message: texts.unpinMessagePopupText(),
      buttons: [
        { label: common.cancel(), role: "cancel" },
        {
          label: texts.unpinMessagePopupConfirm(),
          onPress: () => {
            // Another admin may have pinned another message meanwhile.
            if (topic.pinnedMessage !== uuid) return
            // If the service refuses, `unpinMessageInTopic` restores the pin.
            unpin({ id, roomId }).catch(failureAlert)
          },
        },
      ],
    })
  const show = () => {
    if (!isCommentsMode) return Navigation.setParams({ messageUuid: uuid })
    if (!backToTopic) return Navigation.back()
    // Open the topic in which the message was written, not the comments.
    const topicId = getMessage({ uuid, roomId })[0]?.topicId ?? undefined
    const place = { roomId, topicId, messageUuid: uuid, commentId: "" }
    return Navigation.navigate("RoomChatWithMessage", place)
  }
  return (
    <AnimatedView
      animation={isVisible ? "fadeInDown" : "fadeOutUp"}
      duration={DURATION}
      style={styles.container}
    >
      <TouchableOpacity onPress={show} testID="pinned_message" style={styles.button}>
        <Preview
          key={uuid}
          uuid={uuid}
          roomId={roomId}
          topicId={id}
          onClose={canPinMessage(chat) ? askToUnpin : undefined}
        />
      </TouchableOpacity>
    </AnimatedView>
  )
}

type PinnedMessageProps = {
  /** There is no chat below the comments to go back to. */
  backToTopic?: boolean
}

const DURATION = 300

/**
 * The `key` mounts a new preview for each message, because the message is fetched only on mount.
 */
const Preview = ({ uuid, roomId, topicId, onClose }: PreviewProps) => {
  const { data: pinned } = useGetMessageFromServer({ uuid, roomId, topicId })
  const { data: product } = useGetProduct({ id: pinned?.content?.productId, roomId })
  return (
    <ActionMessageDropdown
      isVisible
      isFixed={false}
      title={texts.pinnedMessage()}
      {...describePinned(pinned, product)}
      onClose={onClose}
      containerStyle={blocks.preview}
    />
  )
}

type PreviewProps = {
  uuid: string
  roomId: string
  topicId: string
  onClose?: () => void
}

const blocks = {
  // Slides out from behind the strip of topics.
  container: { zIndex: -1, backgroundColor: "$neutralLightestColor" },
  button: { minHeight: 50 },
  preview: { backgroundColor: "transparent" },
} satisfies StyleBlocks
