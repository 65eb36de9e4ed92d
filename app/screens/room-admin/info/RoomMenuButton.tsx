/*
 * Puts the room's menu behind an icon in the header. The menu hands its `open` function to the
 * child, which makes the icon the trigger. Leaving and closing are passed through from the screen,
 * while switching comments and searching are defined here from the room's id.
 */
import { useToggleComments } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { controls, DEFAULT_TOPIC_ID, failureAlert } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Icon, sizeInBar } from "@/ui"
import { RenderedMenuPopupGroup, type RoomMenuProps } from "../menu/RenderedMenuPopupGroup"

/** Opens the menu of the room. */
export const RoomMenuButton = ({ room, ...endings }: RoomMenuButtonProps) => {
  const toggleComment = useToggleComments()
  // `commentsOn` is read from the room at each render, so the menu follows a change made with the
  // switch in the settings.
  const { id: roomId, commentsOn } = room
  return (
    <RenderedMenuPopupGroup
      {...endings}
      roomId={roomId}
      isShowRoomInfo={false}
      isCommentsAvailable={commentsOn}
      toggleComment={() => toggleComment({ id: roomId }).catch(failureAlert)}
      search={() =>
        Navigation.navigate("RoomChat", {
          roomId,
          topicId: DEFAULT_TOPIC_ID,
          isSearching: true,
          fullSearchValue: "",
        })
      }
    >
      {({ open }) => (
        <Icon
          testID="group_more_button"
          accessibilityLabel={controls.more()}
          name="more-bold"
          size={sizeInBar(20)}
          color="$toolbarColor"
          onPress={open}
        />
      )}
    </RenderedMenuPopupGroup>
  )
}

/**
 * Picked from the menu's own props, so a changed signature there shows up here as a type error.
 */
type RoomMenuButtonProps = { room: Room } & Pick<RoomMenuProps, "leaveRoom" | "closeRoom">
