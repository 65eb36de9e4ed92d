import type { Message } from "@/data/protocol"
import { reporting } from "@/platform/analytics"
import { Notificator } from "../notifications/Notificator"
import { isGone } from "./situations"

/** Removes the notification of a message when the message is read or deleted on any device. */
export const takeBackNotification = (message: Message): void => {
  const check = () => {
    const isPending = message.isValid() && !message.read && !isGone(message.state)
    if (isPending) return
    message.removeListener(check)
    Notificator.removeNotification(message.id).catch(
      reporting("remove the notification of a message"),
    )
  }
  message.addListener(check)
  check()
}
