/*
 * Draws one row per setting and decides from the room and the viewer which rows appear. The
 * switches hold no state of their own: they show the room's value, and a press sends a request
 * that changes the room, which then moves the switch. Leaving and closing are handed in by the
 * screen, and their rows share one loading flag, so both look busy whichever was pressed.
 */
import {
  useMuteRoom,
  useRestrictTopicsCreation,
  useToggleComments,
  useTogglePublicity,
} from "@/data/hooks"
import {
  canCloseRoom,
  canLeaveRoom,
  canListInProfile,
  canRestrictTopics,
  canSeeMonetization,
  canSubscribe,
  canSwitchRoomComments,
} from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import { alertFailure, common, isPrivateOrDirectRoom, RoomType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Button, LinkRow, SettingsSection, SwitchRow } from "@/ui"
import { texts } from "./texts"

/** The settings of a room that the viewer has joined, and the ways to leave it. */
export const RoomSettings = ({
  room,
  viewer,
  leaveRoom,
  closeRoom,
  isPreparing,
}: RoomSettingsProps) => {
  // All four hooks run on every render, even when a permission hides their switch, because React
  // needs the same hooks in the same order. The functions get just the room's id and not the
  // wanted value, so the switch's new position isn't passed on.
  const toggleMute = useMuteRoom()
  const toggleComments = useToggleComments()
  const toggleRestriction = useRestrictTopicsCreation()
  const togglePublicity = useTogglePublicity()
  const { id, type } = room
  // Every permission check below takes this same pair. It is rebuilt on each render, so losing a
  // role removes or disables the rows at the next one.
  const inRoom = { room, viewer }
  // Chooses between two wordings only, so a type other than channel gets the group's texts. For
  // leaving, private and direct rooms are sorted out first: their row says that the user is
  // blocked, yet it calls the same `leaveRoom`.
  const isChannel = type === RoomType.CHANNEL
  return (
    <SettingsSection isSeparated>
      {canSeeMonetization(inRoom) && (
        <Button
          title={common.monetize()}
          color="primary"
          onPress={() => Navigation.navigate("MonetizationRoom", { roomId: id })}
          containerStyle={blocks.button}
        />
      )}
      <SwitchRow
        text={texts.notifications()}
        value={room.muted}
        onChange={() => alertFailure(toggleMute({ id }))}
        testID="toggle"
      />
      {canSwitchRoomComments(inRoom) && (
        <SwitchRow
          text={common.activateComment()}
          value={room.commentsOn}
          onChange={() => alertFailure(toggleComments({ id }))}
          testID="toggle_comments"
        />
      )}
      {type === RoomType.GROUP && (
        <SwitchRow
          text={texts.topicsRestrictions()}
          value={room.isTopicCreationRestricted}
          onChange={() => alertFailure(toggleRestriction({ id }))}
          disabled={!canRestrictTopics(inRoom)}
          testID="toggle_topics"
        />
      )}
      {canListInProfile(inRoom) && (
        <SwitchRow
          text={isChannel ? texts.channelPublicity() : texts.groupPublicity()}
          value={room.isPublic}
          onChange={() => alertFailure(togglePublicity({ id }))}
          testID="toggle_is_public"
        />
      )}
      {canSubscribe(inRoom) && (
        <LinkRow
          text={texts.subscriptionManagement()}
          icon="card"
          iconSize={24}
          onPress={() => Navigation.navigate("SubscriptionOptions", { roomId: id })}
        />
      )}
      {canLeaveRoom(inRoom) &&
        (isPrivateOrDirectRoom(type) ? (
          <LinkRow
            text={common.blockUser()}
            icon="block"
            iconSize={24}
            loading={isPreparing}
            onPress={leaveRoom}
            testID="block_user_button"
          />
        ) : (
          <LinkRow
            text={isChannel ? common.leaveChannel() : common.leaveGroup()}
            icon="leave-bold"
            loading={isPreparing}
            onPress={leaveRoom}
            testID="leave_group_button"
          />
        ))}
      {canCloseRoom(inRoom) && (
        <LinkRow
          text={isChannel ? common.closeChannel() : common.closeGroup()}
          icon="trash-bold"
          loading={isPreparing}
          onPress={closeRoom}
          testID="close_group_button"
        />
      )}
    </SettingsSection>
  )
}

type RoomSettingsProps = {
  room: Room
  viewer: User
  /**
   * Both come from `useRoomEndings`, which ignores a call while an earlier one is still preparing.
   * The rows therefore don't need to guard against a double press themselves.
   */
  leaveRoom: () => void
  closeRoom: () => void
  /** One of these two functions was called and has not shown its dialog yet. */
  isPreparing: boolean
}

const blocks = { button: { marginVertical: 8, marginHorizontal: 16 } }
