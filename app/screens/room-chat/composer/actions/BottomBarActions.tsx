import { memo, type RefObject } from "react"
import type { TextInput } from "react-native"
import { ActionBar, type ActionIcon } from "@/chat-views"
import { pickAttachments } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { AttachmentType, isPelno, MEDIA_PROPS, PaidVariant, RoomType } from "@/foundation"
import { chooseMedia } from "@/platform/media"
import { Navigation } from "@/platform/navigation"
import { useChat } from "../../ChatProvider"
import type { BottomBarProps, ComposerAttachments } from "../types"

/** The row of buttons below the text: hashtag, mention, attachments, paid posts and send. */
export const BottomBarActions = memo((props: BottomBarActionsProps) => {
  const { room, topic, viewer } = useChat()
  const { inputRef, composition, onSend, onNewTopic } = props

  const place = { roomId: room.id, topicId: topic.id }
  const attach = async ({ type }: { type: AttachmentType }) => {
    if (type === AttachmentType.FILES) {
      // The chat may have closed by the time the files are copied to the client's storage.
      const attachments = await pickAttachments({ ...MEDIA_PROPS, type })
      if (attachments.length) composition.change({ attachments })
      return
    }
    const files = await chooseMedia()
    if (!files.length) return
    Navigation.navigate("RoomMessageAttachmentsPick", {
      ...place,
      files,
      handleAddAttachments: (attachments: ComposerAttachments) =>
        composition.change({ attachments }),
    })
  }
  const sell = ({ type }: { type: PaidVariant }) =>
    type === PaidVariant.PRODUCT
      ? Navigation.navigate("Product", { ...place, onSend })
      : Navigation.navigate("PaidPostMessage", { ...place, onSend, onNewTopic, type })
  return (
    <ActionBar
      icons={props.icons}
      text={{
        insertMarker: props.onSign,
        focus: () => inputRef.current?.focus(),
        blur: () => inputRef.current?.blur(),
      }}
      disabled={props.isInert}
      isSendVisible={props.isSendVisible}
      disabledSendButton={props.isSendDisabled}
      isTopicRequired={props.isTopicRequired}
      room={room}
      canMeet={isPelno && room.type === RoomType.DIRECT}
      users={props.roomMembers}
      viewerId={viewer.id}
      topicId={topic.id}
      contactDirectChat={props.contactDirectChat}
      onAttach={attach}
      onPressPaidVariant={sell}
      onPressSend={props.handleSend}
    />
  )
})

type BottomBarActionsProps = Pick<
  BottomBarProps,
  "composition" | "contactDirectChat" | "onSend" | "onNewTopic"
> & {
  inputRef: RefObject<TextInput | null>
  icons: readonly ActionIcon[]
  roomMembers: readonly User[]
  /** Somebody has paid for the edited message, so it can't be changed any more. */
  isInert: boolean
  isSendVisible: boolean
  isSendDisabled: boolean
  isTopicRequired: boolean
  /** Inserts the sign that starts a mention or a hashtag. */
  onSign: (sign: "#" | "@") => void
  handleSend: () => void
}
