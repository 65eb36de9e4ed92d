/*
 * Defines the texts that the rows need beyond the shared ones from the foundation. Entries are
 * functions, called as `texts.info()` where a row or an action is built.
 */
import { text } from "@/foundation"

/**
 * The placeholders differ: `sentAppointment` has {userName}, but `userJoined` and `userLeft` have
 * {name}.
 */
export const texts = {
  createdTopic: text("lastMessage.createdTopic", "created topic"),
  voiceMessage: text("lastMessage.voiceMessage", "sent voice message"),
  sentAppointment: text("lastMessage.sentAppointment", "{userName} sent an appointment"),
  appointmentReminder: text("lastMessage.appointmentReminder", "Sent an appointment"),
  userJoined: text("lists.message.user.joined", "{name} has joined"),
  userLeft: text("lists.message.user.left", "{name} left"),

  // Screen reader labels of the swipe actions:
  info: text("member.profile.info.headline", "Info"),
  lockTopic: text("notification.lockTopic", "Admin posting only"),
  unlockTopic: text("notification.unlockTopic", "Free posting"),
  unfollowTopic: text("rooms.room-topic-menu.unfollowTopic", "Unfollow Topic"),
}
