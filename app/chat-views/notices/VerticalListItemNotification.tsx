import { memo } from "react"
import { useGetUser } from "@/data/hooks"
import { getTopicDisplayName, MessageType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { ParsedText, TouchableHighlight } from "@/ui"
import { noticeText, ServiceRow } from "../system/ServiceRow"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { describeNotice, findPersonOf } from "./describeNotice"

/** A notification about a payment, a subscription, a verification or a reaction. */
export const VerticalListItemNotification = memo((props: VerticalListItemProps) => {
  const { message, type, content, isServiceTopic, topicName, onPressItem, onPressWord } = props
  const { data: person } = useGetUser({ id: findPersonOf(content) })
  const isReaction = type === MessageType.REACTION_NOTIFICATION
  const open = () => {
    if (isServiceTopic) onPressItem?.({ message, isForward: false })
    const { roomId, topicId, messageUuid } = content ?? {}
    if (!isReaction || !roomId || !topicId) return
    void Navigation.navigate("RoomChatWithMessage", {
      roomId: String(roomId),
      topicId: String(topicId),
      messageUuid,
    })
  }
  const notice = describeNotice(type, content, person?.visibleAs)
  return (
    <TouchableHighlight accessibilityLabel={notice} onPress={open} role="article">
      <ServiceRow {...props} topic={isServiceTopic ? getTopicDisplayName(topicName) : undefined}>
        <ParsedText activeMessage={isReaction} onPress={onPressWord} style={noticeText}>
          {notice}
        </ParsedText>
      </ServiceRow>
    </TouchableHighlight>
  )
})
