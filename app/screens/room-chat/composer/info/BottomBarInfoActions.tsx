import { memo, useCallback, useDeferredValue } from "react"
import { View } from "react-native"
import { ActionMessageDropdown } from "@/chat-views"
import { useGetMessage, useGetProduct, useGetRedEnvelope, useGetUser } from "@/data/hooks"
import type { Message, User } from "@/data/protocol"
import type { TopicChoice } from "@/data/services"
import { getTopicDisplayName } from "@/foundation"
import { isAndroid } from "@/platform/device"
import { keepingFocus } from "@/platform/inputs"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { type StyleBlocks, Text, TranslatedText, useStyles } from "@/ui"
import { useChat } from "../../ChatProvider"
import type { Contents } from "../composition"
import {
  AttachedMediaDropdown,
  MentionDropdown,
  NotificationDropdown,
  type PressedMember,
  TopicsDropdown,
} from "../dropdowns"
import { writeMention } from "../field/shownText"
import { texts } from "../texts"
import type { BottomBarProps, ComposerAttachments } from "../types"
import { describePreview } from "./describePreview"

/**
 * The area above the text: the reply or edit in progress, suggestions for mentions and topics, and
 * attachments.
 */
export const BottomBarInfoActions = memo(
  ({
    composition,
    quoted,
    edited,
    isEditLost = false,
    attachments,
    isAttaching,
    isFullHeight = false,
    mentionUsers,
    topicSuggestions,
    target,
    completeWord,
    onCancelEdit = () => composition.cancel(),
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
    // `edited` is a record. After a refused edit, it gets its old text back, maybe later than this.
    const { data: message = edited } = useGetMessage({ id: edited?.id })
    const notice = describeTarget(target)
    const openAttachments = () =>
      Navigation.navigate("RoomMessageAttachmentsPick", {
        handleAddAttachments: (attachments: ComposerAttachments) =>
          composition.setAttachments(attachments),
        attachments,
        roomId: room.id,
        topicId: topic.id,
      })
    return (
      <View {...keepingFocus} style={isFullHeight && styles.ruled}>
        {quoted && (
          <ReplyPreview
            message={quoted}
            topicId={topic.id}
            onClose={() => {
              dismissKeyboard()
              composition.cancel()
            }}
          />
        )}
        <ActionMessageDropdown
          isVisible={Boolean(edited)}
          isFixed={false}
          iconName="pencil"
          title={texts.editMessageTitle()}
          {...describePreview(message)}
          onClose={() => {
            dismissKeyboard()
            onCancelEdit()
          }}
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
          isCopying={isAttaching}
          attachments={attachments}
          onPress={openAttachments}
          onClose={() => composition.setAttachments([])}
        />
        <NotificationDropdown isVisible={isEditLost} message={texts.messageDeleted()} />
        <NotificationDropdown
          isVisible={Boolean(notice)}
          message={notice && <Notice {...notice} />}
        />
      </View>
    )
  },
)

type BottomBarInfoActionsProps = Pick<
  BottomBarProps,
  "composition" | "isFullHeight" | "onCancelEdit"
> &
  Pick<Contents, "quoted" | "edited" | "isEditLost" | "attachments"> & {
    /** Chosen files are still being copied. */
    isAttaching: boolean
    /** People who match the mention being typed. Absent if the word at the cursor is no mention. */
    mentionUsers?: readonly User[]
    topicSuggestions?: readonly { id: string; name: string }[]
    /** The topic to which the text will be sent. */
    target: TopicChoice
    /** Replaces the word at the cursor. */
    completeWord: (word: string) => void
  }

const ReplyPreview = ({
  message: replied,
  topicId,
  onClose,
}: {
  message: Message
  topicId: string
  onClose: () => void
}) => {
  // `replied` has the text from when the user began the reply. The author may have edited it since.
  const { data: message = replied } = useGetMessage({ id: replied.id })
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

/** Says where a text will go, if that isn't obvious. */
const describeTarget = ({ newTopicName, obstacle }: TopicChoice): TopicNotice | undefined => {
  if (newTopicName) return { topicName: newTopicName, id: "new-topic" }
  if (!obstacle) return undefined
  const { topicName, reason } = obstacle
  return { topicName, id: reason === "paused" ? "lock-topic" : "unfollowed-topic" }
}

type TopicNotice = { topicName: string; id: "new-topic" | "lock-topic" | "unfollowed-topic" }

const Notice = ({ topicName, id }: TopicNotice) => {
  const [styles] = useStyles([blocks])
  return (
    <TranslatedText
      id={`rooms.room-chat.notification.${id}`}
      values={{ topicName: getTopicDisplayName(topicName) }}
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
