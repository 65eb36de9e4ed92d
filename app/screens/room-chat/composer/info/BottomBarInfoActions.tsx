import { memo, useCallback, useDeferredValue } from "react"
import { View } from "react-native"
import { ActionMessageDropdown } from "@/chat-views"
import { useGetProduct, useGetRedEnvelope, useGetUser } from "@/data/hooks"
import type { Message, User } from "@/data/protocol"
import { isAndroid } from "@/platform/device"
import { keepingFocus } from "@/platform/inputs"
import { Navigation } from "@/platform/navigation"
import { type StyleBlocks, Text, TranslatedText, useStyles } from "@/ui"
import { useChat } from "../../ChatProvider"
import {
  AttachedMediaDropdown,
  MentionDropdown,
  NotificationDropdown,
  type PressedMember,
  TopicsDropdown,
} from "../dropdowns"
import type { TopicNotice } from "../field/namedTopic"
import { writeMention } from "../field/shownText"
import { messages } from "../messages"
import type { BottomBarProps, ComposerAttachments } from "../types"
import { describePreview } from "./describePreview"

/**
 * The area above the text: the reply or edit in progress, suggestions for mentions and topics, and
 * attachments.
 */
export const BottomBarInfoActions = memo(
  ({
    replyMessage,
    editMessage,
    isFullHeight = false,
    attachments,
    mentionUsers,
    topicSuggestions,
    topicNotice,
    completeWord,
    onReply,
    onCancelEdit,
    onChangeAttachments,
  }: BottomBarInfoActionsProps) => {
    const { room, topic } = useChat()
    const [styles] = useStyles([blocks])
    const isFixed = isFullHeight && isAndroid
    // Rendering a long list of people must not delay the typed letter.
    const shownUsers = useDeferredValue(mentionUsers)
    const mention = useCallback(
      ({ id, name, actualizedName }: PressedMember) =>
        completeWord(writeMention({ id, name: name || actualizedName })),
      [completeWord],
    )
    const openAttachments = () =>
      Navigation.navigate("RoomMessageAttachmentsPick", {
        handleAddAttachments: onChangeAttachments,
        attachments,
        roomId: room.id,
        topicId: topic.id,
      })
    return (
      <View {...keepingFocus} style={isFullHeight && styles.ruled}>
        {replyMessage && (
          <ReplyPreview message={replyMessage} topicId={topic.id} onClose={() => onReply?.()} />
        )}
        <ActionMessageDropdown
          isVisible={Boolean(editMessage)}
          isFixed={false}
          iconName="pencil"
          title={messages.editMessageTitle()}
          {...describePreview(editMessage)}
          onClose={() => onCancelEdit?.()}
        />
        <View style={styles.place}>
          <MentionDropdown
            isVisible={shownUsers !== undefined}
            isFixed={isFixed}
            users={shownUsers ?? NOBODY}
            onPressItem={mention}
          />
          <TopicsDropdown
            isVisible={Boolean(topicSuggestions?.length)}
            isFixed={isFixed}
            data={topicSuggestions ?? []}
            onItemPress={(name) => completeWord(`#${name}`)}
          />
        </View>
        <AttachedMediaDropdown
          isVisible
          attachments={attachments}
          onPress={openAttachments}
          onClose={() => onChangeAttachments([])}
        />
        <NotificationDropdown
          isVisible={Boolean(topicNotice)}
          message={topicNotice && <Notice {...topicNotice} />}
        />
      </View>
    )
  },
)

type BottomBarInfoActionsProps = Pick<
  BottomBarProps,
  "replyMessage" | "editMessage" | "isFullHeight" | "onReply" | "onCancelEdit"
> & {
  attachments: ComposerAttachments
  /** People who match the mention being typed. Absent if the word at the cursor is no mention. */
  mentionUsers?: readonly User[]
  topicSuggestions?: readonly { id: string; name: string }[]
  topicNotice?: TopicNotice
  /** Replaces the word at the cursor. */
  completeWord: (word: string) => void
  onChangeAttachments: (attachments: ComposerAttachments) => void
}

const ReplyPreview = ({
  message,
  topicId,
  onClose,
}: {
  message: Message
  topicId: string
  onClose: () => void
}) => {
  const { data: author } = useGetUser({ id: message.creatorId })
  const { productId } = message.content ?? {}
  const offer = { id: productId, roomId: message.roomId }
  const { data: product } = useGetProduct(offer)
  const { data: redEnvelope } = useGetRedEnvelope(offer)
  return (
    <ActionMessageDropdown
      isVisible
      isFixed={false}
      iconName={message.topicId === topicId ? "quote-filled" : "forward-filled"}
      title={author?.visibleAs}
      {...describePreview(message, redEnvelope ?? product)}
      onClose={onClose}
    />
  )
}

const Notice = ({ topicName, isPaused }: TopicNotice) => {
  const [styles] = useStyles([blocks])
  return (
    <TranslatedText
      id={
        isPaused
          ? "rooms.room-chat.notification.lock-topic"
          : "rooms.room-chat.notification.new-topic"
      }
      values={{ topicName }}
      components={{ 0: <Text style={styles.topicName} /> }}
    />
  )
}

const NOBODY: readonly User[] = []

const blocks = {
  ruled: { borderBottomWidth: 0.5, borderBottomColor: "$neutralLighterColor" },
  /** The suggestions float above this view. */
  place: { zIndex: 1 },
  topicName: { color: "$primaryColor", fontWeight: "800" },
} satisfies StyleBlocks
