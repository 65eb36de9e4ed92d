/*
 * Draws a notice as one pressable service row. The content yields the id of a person, whose loaded
 * name goes into the notice, and the same string serves as the visible text and, after the
 * creator's name and the time, as the accessibility label.
 */
import { memo } from "react"
import { useGetUser } from "@/data/hooks"
import { getTopicDisplayName, MESSAGE_TIME_FORMAT, MessageType } from "@/foundation"
import { readsWholeRows } from "@/platform/device"
import { Navigation } from "@/platform/navigation"
import { ParsedText, TouchableHighlight } from "@/ui"
import { useFormattedDate } from "@/ui/hooks"
import { noticeText, ServiceRow } from "../system/ServiceRow"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { describeNotice, findPersonOf } from "./describeNotice"

/** A notification about a payment, a subscription, a verification or a reaction. */
export const VerticalListItemNotification = memo((props: VerticalListItemProps) => {
  const { message, type, content, isServiceTopic, topicName, onPressItem, onPressWord } = props
  // Until the person has loaded, the name is undefined and describeNotice puts an empty string in
  // its place.
  const { data: person } = useGetUser({ id: findPersonOf(content) })
  const isReaction = type === MessageType.REACTION_NOTIFICATION
  // In a service topic a press first hands the message to onPressItem. A reaction then also
  // navigates to the message it is about, so one press can do both.
  const open = () => {
    if (isServiceTopic) onPressItem?.({ message, isForward: false })
    const { roomId, topicId, messageUuid } = content ?? {}
    // Without a room and a topic there is nowhere to go, so the press ends here.
    if (!isReaction || !roomId || !topicId) return
    void Navigation.navigate("RoomChatWithMessage", {
      roomId: String(roomId),
      topicId: String(topicId),
      messageUuid,
    })
  }
  const notice = describeNotice(type, content, person?.visibleAs)
  const time = useFormattedDate(props.date, MESSAGE_TIME_FORMAT)
  return (
    <TouchableHighlight
      accessibilityLabel={`${props.creatorName}, ${time}: ${notice}`}
      onPress={open}
      role="article"
    >
      <ServiceRow
        {...props}
        isNamed={readsWholeRows}
        topic={isServiceTopic ? getTopicDisplayName(topicName) : undefined}
      >
        <ParsedText
          isNamed={readsWholeRows}
          activeMessage={isReaction}
          onPress={onPressWord}
          style={noticeText}
        >
          {notice}
        </ParsedText>
      </ServiceRow>
    </TouchableHighlight>
  )
})
