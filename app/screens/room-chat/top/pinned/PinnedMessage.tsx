import { useEffect, useRef, useState } from "react"
import { useApi, useGetMessageFromServer, useGetProduct, useLocale } from "@/data/hooks"
import { canPinMessage } from "@/data/permissions"
import { common, noop } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import { AnimatedView } from "@/ui/animations"
import { useChat } from "../../ChatProvider"
import { ActionMessageDropdown } from "../../composer"
import { messages } from "../messages"
import { describePinned } from "./describePinned"

/** The message that matters most in a topic; in a thread of comments, the one they belong to. */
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

  // While it leaves, it shows what was pinned.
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
      title: messages.unpinMessagePopupTitle(),
      message: messages.unpinMessagePopupText(),
      buttons: [
        { label: common.cancel(), role: "cancel" },
        // The pin comes back where the service refuses.
        {
          label: messages.unpinMessagePopupConfirm(),
          onPress: () => void unpin({ id, roomId }).catch(noop),
        },
      ],
    })
  const show = () => {
    if (!isCommentsMode) return Navigation.setParams({ messageUuid: uuid })
    if (!backToTopic) return Navigation.back()
    // Not in the thread: where the message was written.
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
  /** No chat lies below the comments. */
  backToTopic?: boolean
}

const DURATION = 300

/** Mounted anew for each message, so that it is fetched where it isn't stored. */
const Preview = ({ uuid, roomId, topicId, onClose }: PreviewProps) => {
  useLocale()
  const { data: pinned } = useGetMessageFromServer({ uuid, roomId, topicId })
  const { data: product } = useGetProduct({ id: pinned?.content?.productId, roomId })
  return (
    <ActionMessageDropdown
      isVisible
      isFixed={false}
      title={messages.pinnedMessage()}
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
  // It comes out from below the strip.
  container: { zIndex: -1, backgroundColor: "$neutralLightestColor" },
  button: { minHeight: 50 },
  preview: { backgroundColor: "transparent" },
} satisfies StyleBlocks
