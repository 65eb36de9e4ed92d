/*
 * Offers the room's link in two rows: one shares or edits it, the other shows it as a QR code.
 * Those who can edit get the editor when they press the first row and share through its icon; for
 * others both share. In the editor, the typed alias is checked for this room, then saved, and the
 * room and its link are fetched anew so that the rows show the new address.
 */
import { useApi } from "@/data/hooks"
import { type Room, RoomLinkAliasJSONSchema, type User } from "@/data/protocol"
import { common, invitation, MAX_ROOM_ALIAS_LENGTH, RoomType } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { editValue } from "@/screens/edit"
import { LinkAvailability, LinkRow } from "@/ui"
import { shareRoom, showQrCode } from "../../sharing/shareRoom"
import { useRoomLink } from "../../sharing/useRoomLink"
import { texts } from "./texts"

/** The room's link, to share it, show it as a QR code, or choose another one. */
export const RoomLinks = ({ room, viewer, isEditable }: RoomLinksProps) => {
  const { id: roomId, link, linkAlias } = room
  useRoomLink(room)
  const checkRoomLinkAlias = useApi("checkRoomLinkAlias")
  const updateRoomLinkAlias = useApi("updateRoomLinkAlias")
  const syncRoom = useApi("syncRoom")
  const getRoomDeepLink = useApi("getRoomDeepLink")

  const title = room.type === RoomType.CHANNEL ? invitation.channel() : invitation.room()
  const share = () => shareRoom(room, viewer)
  const editAlias = () =>
    editValue({
      title,
      value: linkAlias ?? "",
      schema: aliasSchema,
      inputProps: { autoCapitalize: "none" },
      // The editor's state is spread first, so the properties named after it take precedence.
      renderHint: (editor) => (
        <LinkAvailability
          {...editor}
          initial={linkAlias ?? ""}
          owner={viewer.linkAlias}
          texts="rooms.info.link"
          check={(linkAlias) => checkRoomLinkAlias({ roomId, linkAlias })}
        />
      ),
      // Saving comes first and has no catch, so a refusal reaches the editor. The two reads follow
      // with a catch of their own, which lets the second be tried even after the first couldn't
      // reach the service.
      save: async (linkAlias) => {
        // `oldUrls` holds the link being replaced, or is empty if the room had none.
        await updateRoomLinkAlias({ roomId, linkAlias, oldUrls: link ? [link] : [] })
        // The new link is saved, also if it can't be read again now.
        await syncRoom({ id: roomId }).catch(ignoreUnreachable("fetch the changed link"))
        await getRoomDeepLink({ roomId }).catch(ignoreUnreachable("fetch the changed link"))
      },
    })
  return (
    <>
      <LinkRow
        text={title}
        description={link}
        icon="chain-bold"
        onPress={isEditable ? editAlias : share}
        iconAction={{ label: common.share(), onPress: share }}
      />
      <LinkRow
        text={invitation.inviteViaQRCode()}
        description={link}
        icon="qrcode"
        iconSize={24}
        onPress={() => showQrCode(room, viewer)}
      />
    </>
  )
}

type RoomLinksProps = { room: Room; viewer: User; isEditable: boolean }

/**
 * An alias of five characters is refused and one of six passes. The messages are given as
 * functions, so their texts aren't looked up while the module loads.
 */
const aliasSchema = RoomLinkAliasJSONSchema.min(6, () => texts.roomLinkMinError()).max(
  MAX_ROOM_ALIAS_LENGTH,
  () => texts.roomLinkMaxError(),
)
