/*
 * Turns a choice in a message's menu into its effect. The returned handler first resets the
 * pressed message, then waits `UNTIL_CLOSED` before `run` picks the branch for the action's type.
 * The branches hand over to the chat's actions, navigation, payment or the service, and their
 * result goes to `showWaiting` together with the message id. Room, topic and callbacks are read
 * from `latest` at that moment, so the action works on the chat as it is after the delay.
 */
import { useMemo } from "react"
import { useApi } from "@/data/hooks"
import { errorAlert, errors, failureAlert, hapticTrigger, PaymentType } from "@/foundation"
import { showWaiting } from "@/platform/inputs"
import { Navigation } from "@/platform/navigation"
import { copyWithBanner } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { useChat } from "../../ChatProvider"
import { askToDelete } from "../askToDelete"
import { showMentions } from "../showMentions"
import type { MessagesProps } from "../types"
import { ActionType } from "./actions"
import type { ActionEvent } from "./ContextMenu"

/** Runs the action chosen in the menu of a message, after the menu has closed. */
export const useMenuActions = (props: MessagesProps): ((event: ActionEvent) => void) => {
  const latest = useLatest({ ...props, ...useChat() })
  const deleteMessages = useApi("deleteMessages")
  const pinMessageInTopic = useApi("pinMessageInTopic")
  const unpinMessageInTopic = useApi("unpinMessageInTopic")

  // Props and chat are read through `latest`, so they needn't be dependencies, and a change of
  // them doesn't create a new handler.
  return useMemo(() => {
    const run = ({ type, message }: ActionEvent) => {
      const { room, topic, actions, selection, payment, onShowTipMessage } = latest.current
      const { id, uuid } = message
      const place = { id: topic.id, roomId: room.id }
      switch (type) {
        case ActionType.React:
          return actions.onToggleEmoji({ message })
        case ActionType.PaidLike:
          return payment.open({ message, type: PaymentType.PaidLike })
        case ActionType.Move: {
          const allowedRooms = [room.id]
          const move = { isMoveToTopic: true, messageId: [id], allowedRooms }
          return Navigation.navigate("RoomForwardMessage", move)
        }
        case ActionType.Share:
          return actions.onGetMessageDeepLink({ message })
        case ActionType.DisableComment:
        case ActionType.EnableComment: {
          // Another admin may have done it since the menu has opened.
          const isDone = Boolean(message.commentsEnabled) === (type === ActionType.EnableComment)
          // If `commentsEnabled` is undefined and the type is `DisableComment`, both sides of the
          // comparison are false, so `isDone` is true and nothing is toggled.
          return isDone ? undefined : actions.onToggleComment(message)
        }
        case ActionType.Reply:
          return actions.onReply({ message })
        case ActionType.Forward:
          return Navigation.navigate("RoomForwardMessage", { messageId: [id] })
        case ActionType.Copy: {
          const text = showMentions(message.content?.message)
          // An empty text is returned as it is, so neither the clipboard nor the banner changes.
          return text && copyWithBanner(text, onShowTipMessage)
        }
        case ActionType.Report: {
          const reported = { messageUuid: uuid ?? undefined, roomId: room.id, topicId: topic.id }
          return Navigation.navigate("ReportAbuse", { path: "RoomChat", props: reported })
        }
        case ActionType.Edit:
          return actions.onEditMessage({ message })
        case ActionType.Delete:
          return askToDelete([id], { deleteMessages, onShowTipMessage })
        case ActionType.Pin:
          // The service has not confirmed the message yet.
          if (!uuid) return errorAlert({ body: errors.somethingWentWrong() })
          // Visible at once, so the message doesn't wait for the answer.
          return void pinMessageInTopic({ ...place, pinnedMessage: uuid }).catch(failureAlert)
        case ActionType.Unpin:
          // The request names the topic but not the message, so without this check it could unpin
          // another message that was pinned in the meantime.
          if (topic.pinnedMessage !== uuid) return
          return void unpinMessageInTopic(place).catch(failureAlert)
        case ActionType.Select:
          selection.handleChange(id)
          return selection.onShow()
      }
    }
    return (event) => {
      latest.current.actions.onChangePressedMessage()
      setTimeout(() => {
        // `run` is called before `showWaiting` and hands it a result or promise. Pinning and
        // unpinning give undefined, so there is nothing to wait for.
        showWaiting([event.message.id], run(event))
        hapticTrigger()
      }, UNTIL_CLOSED)
    }
  }, [latest, deleteMessages, pinMessageInTopic, unpinMessageInTopic])
}

const UNTIL_CLOSED = 200
