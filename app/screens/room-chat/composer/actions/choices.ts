/*
 * Builds the entries of the menus for attaching and for selling. Building them has no effect: an
 * entry opens a screen or an appointment only when its `onPress` runs, with the chat that was
 * passed in at the time.
 */
import { openAppointment } from "@/chat-views"
import type { User } from "@/data/protocol"
import { common, isPelno, PaidVariant, PaymentRule, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import type { BottomBarProps, ComposerAttachments } from "../types"

type Choice = { title: string; onPress: () => void }
/**
 * `roomMembers`, `viewer` and `contactDirectChat` are needed for appointments, the other
 * properties for navigation and for choosing the entries.
 */
type Chat = Pick<BottomBarProps, "room" | "topic" | "viewer" | "contactDirectChat" | "onSend"> & {
  roomMembers: readonly User[]
}

/** What can go with a message. */
export const getAttachChoices = (
  chat: Chat,
  {
    pickFiles,
    onChangeAttachments,
  }: {
    pickFiles: () => void
    onChangeAttachments: (attachments: ComposerAttachments) => void
  },
): Choice[] => {
  const pickMedia = () =>
    Navigation.navigate("RoomMessageAttachmentsPick", {
      ...placeOf(chat),
      handleAddAttachments: onChangeAttachments,
    })
  // An appointment needs a direct chat, so the entry is left out elsewhere instead of being
  // disabled.
  const canMeet = isPelno && chat.room.type === RoomType.DIRECT
  return [
    { title: common.photoOrVideo(), onPress: pickMedia },
    { title: common.files(), onPress: pickFiles },
    ...(canMeet ? [{ title: common.appointment(), onPress: () => meet(chat) }] : []),
  ]
}

/** What can be sold in the room. */
export const getPaidChoices = (chat: Chat): Choice[] => {
  const { room, onSend } = chat
  // Carries `onSend` along, so that the screen can hand the result back to this chat.
  const place = { ...placeOf(chat), onSend }
  const post = (title: string, type: PaidVariant): Choice => ({
    title,
    onPress: () => Navigation.navigate("PaidPostMessage", { ...place, type }),
  })
  // With the rule `SUBSCRIPTION` there are three entries. With `PAID` there are two, because a
  // post for subscribers makes no sense without subscriptions.
  const canSubscribe = room.paymentRule === PaymentRule.SUBSCRIPTION
  return [
    { title: common.newProduct(), onPress: () => Navigation.navigate("Product", place) },
    post(common.paidPost(), PaidVariant.MESSAGE),
    ...(canSubscribe ? [post(common.postForSubscribers(), PaidVariant.SUBSCRIPTION)] : []),
  ]
}

const placeOf = ({ room, topic }: Chat) => ({ roomId: room.id, topicId: topic.id })

const meet = ({ topic, viewer, roomMembers, contactDirectChat }: Chat) =>
  openAppointment({
    users: roomMembers,
    viewerId: viewer?.id,
    topicId: topic.id,
    contactDirectChat,
  })
