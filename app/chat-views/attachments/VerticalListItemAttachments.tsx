import { memo, useMemo } from "react"
import { type GestureResponderEvent, View } from "react-native"
import { useApi, useFileOpener } from "@/data/hooks"
import type { MessageContent } from "@/data/protocol"
import { describeAttachment } from "@/data/services"
import { AttachmentState, MessageState } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { type StyleBlocks, useStyles } from "@/ui"
import { useInterval, useLatest } from "@/ui/hooks"
import { findFullWidths, isMedia } from "./tileState"
import { useCopies } from "./useCopies"
import { type TileAttachment, VerticalListItemAttachment } from "./VerticalListItemAttachment"

/** The attachments of a message as a grid of tiles. Pressing a tile opens the attachment. */
export const VerticalListItemAttachments = memo(
  ({
    content,
    messageId,
    messageState,
    disableRemove,
    onLongPressItem,
  }: VerticalListItemAttachmentsProps) => {
    const [styles] = useStyles([blocks])
    const isSending = messageState === MessageState.SENDING
    const attachments = useShownAttachments(content, isSending)
    const openers = useOpeners(attachments)
    const fullWidths = findFullWidths(attachments)
    const keys = findKeys(attachments)
    useWatchdog(attachments, isSending ? messageId : undefined)
    return (
      <View style={styles.grid}>
        {attachments.map((attachment, index) => (
          <VerticalListItemAttachment
            key={`${messageId}/${keys[index]}`}
            attachment={attachment}
            isFullWidth={fullWidths[index]}
            onPressAttachment={openers[index]}
            messageId={messageId}
            roomId={attachment.roomId}
            messageState={messageState}
            disableRemove={disableRemove}
            onLongPressItem={onLongPressItem}
          />
        ))}
      </View>
    )
  },
)

export type VerticalListItemAttachmentsProps = {
  content?: MessageContent
  messageId?: string
  messageState?: MessageState | null
  /** The user can't cancel an upload or download. */
  disableRemove?: boolean
  onLongPressItem?: (press: GestureResponderEvent) => void
}

/** The attachments in their order, with their copies on this device. */
const useShownAttachments = (content: MessageContent | undefined, isSending: boolean) => {
  const attachments = (content?.attachments ?? []).flatMap(({ url, ...sent }) =>
    url && sent.state !== AttachmentState.REMOVED ? describeAttachment({ ...sent, url }) : [],
  )
  return useCopies(attachments, isSending).sort(
    (one, other) => (one.order ?? 0) - (other.order ?? 0),
  )
}

/**
 * An upload changes the address of a file. So its position is the better key, if all positions are
 * known.
 */
const findKeys = (attachments: readonly TileAttachment[]) => {
  const places = new Set(attachments.map(({ order }) => order ?? -1))
  return attachments.map(({ order, url }) => (places.size === attachments.length ? order : url))
}

/** Returns a stable function for each attachment that opens it. */
const useOpeners = (attachments: readonly TileAttachment[]) => {
  const openFile = useFileOpener()
  const open = useLatest((index: number) => {
    const pressed = attachments[index]
    if (!pressed) return
    if (!isMedia(pressed)) {
      openFile({ ...pick(pressed), url: pressed.url ?? undefined })
      return
    }
    const media = attachments.filter(isMedia)
    const pressedIndex = media.indexOf(pressed)
    const props = { attachments: media.map(pick), pressedIndex, hasSaveButton: true }
    Navigation.navigate("MediaViewer", { props })
  })
  const { length } = attachments
  return useMemo(() => Array.from({ length }, (_, at) => () => open.current(at)), [length, open])
}

/** Copies the values, because a record could change while the viewer is open. */
const pick = ({ url, path, signature, name, thumbnailUrl }: TileAttachment) => ({
  url,
  path,
  signature,
  name,
  thumbnailUrl,
})

/**
 * Marks the message as failed if its upload has stopped, for example because the page was closed.
 * The user can then send it again.
 */
const useWatchdog = (attachments: readonly TileAttachment[], messageId?: string) => {
  const isAnyUploading = useApi("isAnyUploading")
  const safeFailMessage = useApi("safeFailMessage")
  const check = () => {
    const files = attachments.flatMap(({ url, path }) => [url, path])
    if (messageId && !isAnyUploading([...files, messageId])) safeFailMessage(messageId)
  }
  useInterval(check, 5000, { enable: Boolean(messageId) }, [messageId])
}

const blocks = {
  grid: {
    flexDirection: "row",
    flexWrap: "wrap",
    justifyContent: "space-between",
    rowGap: 8,
    width: "100%",
  },
} satisfies StyleBlocks
