/*
 * Picks one of three previews from the first message and the number of messages. Shared content
 * shows just its attachments, several messages show a count, and a single message shows its name
 * line, text and attachments. The hooks run before these early returns, as React requires the same
 * hooks in each render.
 */
import { ActionMessageDropdown, nameMedia } from "@/chat-views"
import { useGetProduct, useGetUser, useGetViewer } from "@/data/hooks"
import { MessageType } from "@/foundation"
import { type StyleBlocks, Text, useStyles } from "@/ui"
import { AttachedMediaDropdown } from "../composer/dropdowns"
import type { Forwarded } from "./deliver"
import { texts } from "./texts"

/** Shows the message that is being forwarded or moved, or the number of messages. */
export const ForwardPreview = ({ messages, isShareExt, isMoveToTopic }: ForwardPreviewProps) => {
  const [styles] = useStyles([blocks])
  // With an empty list, all four are undefined and the hooks below get undefined ids.
  const { type, content, creatorId, roomId } = messages[0] ?? {}
  const { data: viewer } = useGetViewer(false)
  const { data: author } = useGetUser({ id: creatorId })
  const { data: product } = useGetProduct({ id: content?.productId, roomId })
  const count = messages.length
  // Checked before the count. A shared text isn't repeated here, because `ForwardMessage` already
  // puts it into the input field.
  if (isShareExt) {
    return (
      <AttachedMediaDropdown
        isVisible={type === MessageType.ATTACHMENT}
        attachments={content?.attachments}
      />
    )
  }
  if (count > 1) {
    return (
      <Text style={styles.count}>
        {isMoveToTopic ? texts.multiMove({ count }) : texts.multiForward({ count })}
      </Text>
    )
  }
  return (
    <ActionMessageDropdown
      isVisible
      isFixed={false}
      iconName={isMoveToTopic ? "move-bold" : "forward-filled"}
      type={type}
      // The name that the message will have there: the viewer sends a forwarded copy, but a moved
      // message stays its author's.
      title={(isMoveToTopic ? author : viewer)?.visibleAs}
      message={content?.message || product?.name || nameMedia(type)}
      attachments={content?.attachments ?? product?.attachments}
    />
  )
}

type ForwardPreviewProps = {
  messages: readonly Forwarded[]
  isShareExt: boolean
  isMoveToTopic: boolean
}

const blocks = {
  count: { padding: 12, color: "$neutralColor", textAlign: "center" },
} satisfies StyleBlocks
