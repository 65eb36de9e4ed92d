/*
 * Holds the labels for muting and unmuting a topic.
 */
import { text } from "@/foundation"

export const texts = {
  mute: text("list.topic.notification.mute", "Mute this topic"),
  unmute: text("list.topic.notification.unmute", "Unmute this topic"),
}
