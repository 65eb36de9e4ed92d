/*
 * Connects the row of buttons to the composition, the field and other screens. Documents go
 * straight into the composition, while media and things to sell first pass through a screen that
 * gets the place and a callback. The flags for sending are computed by the parent and only handed
 * on.
 */
import { memo, type RefObject } from "react"
import type { TextInput } from "react-native"
import { ActionBar, type ActionIcon } from "@/chat-views"
import { describeCopies } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { AttachmentType, isFilesSizeExceeded, isPelno, PaidVariant, RoomType } from "@/foundation"
import { chooseDocuments, chooseMedia, keepFiles } from "@/platform/media"
import { Navigation, useScreenFocus } from "@/platform/navigation"
import { useChat } from "../../ChatProvider"
import type { BottomBarProps, ComposerAttachments } from "../types"

/** The row of buttons below the text: hashtag, mention, attachments, paid posts and send. */
export const BottomBarActions = memo((props: BottomBarActionsProps) => {
  const { room, topic, viewer } = useChat()
  const { inputRef, composition, onSend, onNewTopic } = props
  // A function rather than a value, because the answer is needed after an `await`, when a value
  // from this render would be outdated.
  const { isFocused } = useScreenFocus()

  const place = { roomId: room.id, topicId: topic.id }
  const attach = async ({ type }: { type: AttachmentType }) => {
    const isDocument = type === AttachmentType.FILES
    // The user may take any amount of time here. An empty list means that nothing was chosen, and
    // then the composition stays as it is.
    const files = await (isDocument ? chooseDocuments() : chooseMedia())
    // Meanwhile, a notification may have opened another chat. The files could be meant for that one.
    if (!files.length || !isFocused()) return
    if (isDocument) {
      // If the files are too large together, none of them is attached, not even those that would
      // fit.
      if (!isFilesSizeExceeded(files)) composition.attach(describeCopies(keepFiles(files), type))
      return
    }
    // Media are not attached yet. The next screen receives them and reports the final choice
    // through the callback.
    Navigation.navigate("RoomMessageAttachmentsPick", {
      ...place,
      files,
      // The callback holds on to the composition of this render, so the result reaches the chat
      // where the user began.
      handleAddAttachments: (attachments: ComposerAttachments) =>
        composition.setAttachments(attachments),
    })
  }
  // A post can create a topic on its way, so it also gets `onNewTopic`. A product gets the place
  // and `onSend` only.
  const sell = ({ type }: { type: PaidVariant }) =>
    type === PaidVariant.PRODUCT
      ? Navigation.navigate("Product", { ...place, onSend })
      : Navigation.navigate("PaidPostMessage", { ...place, onSend, onNewTopic, type })
  return (
    <ActionBar
      icons={props.icons}
      text={{
        insertMarker: props.onSign,
        // The input is looked up at the time of the call, since the ref is still empty during the
        // first render.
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
