import { View } from "react-native"
import { useGetProduct, useGetUser } from "@/data/hooks"
import type { Message, User } from "@/data/protocol"
import { isAndroid } from "@/platform/device"
import { keepingFocus } from "@/platform/inputs"
import { type StyleBlocks, Text, TranslatedText, useStyles } from "@/ui"
import {
  ActionMessageDropdown,
  AttachedMediaDropdown,
  MentionDropdown,
  NotificationDropdown,
  TopicsDropdown,
} from "../dropdowns"
import type { TopicNotice } from "../field/namedTopic"
import { writeMention } from "../field/storedText"
import { messages } from "../messages"
import type { BottomBarProps, ComposerAttachments } from "../types"
import { describePreview } from "./describePreview"

/** What is being done besides writing: an answer, an edit, a choice of names, attachments. */
export const BottomBarInfoActions = ({
  topic,
  replyMessage,
  editMessage,
  isFullHeight = false,
  attachments,
  mentionUsers,
  topicSuggestions,
  topicNotice,
  completeWord,
  onReply,
  onEditMessage,
  onPressAttachments,
  onChangeAttachments,
}: BottomBarInfoActionsProps) => {
  const [styles] = useStyles([blocks])
  const isFixed = isFullHeight && isAndroid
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
        onClose={() => onEditMessage?.()}
      />
      <View style={styles.place}>
        <MentionDropdown
          isVisible={mentionUsers !== undefined}
          isFixed={isFixed}
          users={mentionUsers ?? NOBODY}
          onPressItem={({ id, name, actualizedName }) =>
            completeWord(writeMention({ id, name: name || actualizedName }))
          }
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
        onPress={onPressAttachments}
        onClose={() => onChangeAttachments([])}
      />
      <NotificationDropdown
        isVisible={Boolean(topicNotice)}
        message={topicNotice && <Notice {...topicNotice} />}
      />
    </View>
  )
}

type BottomBarInfoActionsProps = Pick<
  BottomBarProps,
  "topic" | "replyMessage" | "editMessage" | "isFullHeight" | "onReply" | "onEditMessage"
> & {
  attachments: ComposerAttachments
  /** Whom the word at the caret may mention; absent where it begins no mention. */
  mentionUsers?: readonly User[]
  topicSuggestions?: readonly { id: string; name: string }[]
  topicNotice?: TopicNotice
  /** Puts a name in the place of the word at the caret. */
  completeWord: (word: string) => void
  onPressAttachments: () => void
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
  const { data: product } = useGetProduct({ id: productId, roomId: message.roomId })
  return (
    <ActionMessageDropdown
      isVisible
      isFixed={false}
      iconName={message.topicId === topicId ? "quote-filled" : "forward-filled"}
      title={author?.visibleAs}
      {...describePreview(message, product)}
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
  /** Where the lists of names float above. */
  place: { zIndex: 1 },
  topicName: { color: "$primaryColor", fontWeight: "800" },
} satisfies StyleBlocks
