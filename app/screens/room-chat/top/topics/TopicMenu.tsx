import { useWindowDimensions } from "react-native"
import { useApi, useDeleteTopic, useMuteTopic, useUnfollowTopic } from "@/data/hooks"
import { canDeleteTopic, canLockTopic, getRoles } from "@/data/permissions"
import { deleteTopicAlert, failureAlert } from "@/foundation"
import { MenuPopup } from "@/ui"
import { useColumnWidth, type useMenuPopup } from "@/ui/hooks"
import { useChat } from "../../ChatProvider"
import { ActionType, actions } from "./actions"
import { placeMenu, type TabPlace } from "./placeMenu"

/** The menu of the topic that the chat shows. It opens below the topic's tab. */
export const TopicMenu = ({ menuProps, topicPosition }: TopicMenuProps) => {
  /** The right edge of the screen, which is in the middle of a wide window. */
  const edge = (useWindowDimensions().width + useColumnWidth()) / 2
  const chat = useChat()
  const onAction = useTopicActions()
  const { isVisible, close, data } = menuProps
  const entries = () =>
    actions({
      isMuted: Boolean(chat.topic.muted),
      isLocked: Boolean(chat.topic.isLocked),
      canLock: canLockTopic(chat),
      canDelete: canDeleteTopic(chat),
      onAction,
    })
  return (
    <MenuPopup
      testID="menu_popup"
      isVisible={isVisible}
      close={close}
      data={data}
      actions={isVisible ? entries() : undefined}
      calcPosition={(menu) => placeMenu(topicPosition, menu.width, edge)}
    />
  )
}

type TopicMenuProps = {
  menuProps: ReturnType<typeof useMenuPopup>
  topicPosition?: TabPlace
}

const useTopicActions = () => {
  const chat = useChat()
  const { id, isLocked } = chat.topic
  const roomId = chat.room.id
  const unfollowTopic = useUnfollowTopic()
  const toggleMute = useMuteTopic()
  const lockTopic = useApi("lockTopic")
  const deleteTopic = useDeleteTopic()
  const run = {
    // The chat then switches to another topic.
    [ActionType.Unfollow]: () => unfollowTopic({ id }),
    // Visible at once, so the tab doesn't wait for the answer.
    [ActionType.Mute]: () => void toggleMute({ id })?.catch(failureAlert),
    [ActionType.Lock]: () => lockTopic({ roomId, topicId: id, isLock: !isLocked }),
    [ActionType.Delete]: () => {
      const isAdmin = getRoles(chat).some((role) => role === "creator" || role === "admin")
      deleteTopicAlert({ id, roomId, isAdmin, deleteTopic })
    },
  }
  return async ({ type }: { type: ActionType }) => {
    try {
      await run[type]()
    } catch (failure) {
      failureAlert(failure)
    }
  }
}
