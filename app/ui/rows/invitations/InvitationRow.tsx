/*
 * Renders one invitation: the room's picture and name, a sentence that names the inviter, and
 * buttons to accept or decline. The row keeps no state of its own. Presses leave through the two
 * optional callbacks, and the progress of declining comes back in as `isDeclining`. Because the
 * component is memoized, it renders again only when a prop changes, so callbacks created anew on
 * each render of the list would cancel that benefit.
 */
import { memo } from "react"
import { View } from "react-native"
import { common, invitation, isYulp, RoomType, SCALE } from "@/foundation"
import { Button } from "../../components/Button"
import { Text } from "../../components/Text"
import { type StyleBlocks, useStyles } from "../../theme"
import { RoomAvatar } from "../rooms/RoomAvatar"
import { RoomName } from "../rooms/RoomName"

/** An invitation to a room. */
export const InvitationRow = memo((props: InvitationRowProps) => {
  const { id, roomId, name, image, type, isOfficial, onPressAccept, onPressDecline } = props
  const [styles] = useStyles([blocks])
  // Only `RoomType.CHANNEL` gets the channel wording. Other types, including
  // `NOTIFICATION_CHANNEL`, null and undefined, fall back to the group wording.
  const invite = type === RoomType.CHANNEL ? invitation.inviteToChannel : invitation.inviteToGroup
  return (
    <View style={styles.container}>
      <RoomAvatar name={name} image={image} titleStyle={blocks.initials} />
      <View style={styles.lines}>
        <RoomName name={name} type={type} isOfficial={isOfficial} />
        <Text numberOfLines={Math.round(SCALE)} style={styles.text}>
          {invite({ userName: props.userName ?? "" })}
        </Text>
        <View style={styles.buttons}>
          <Button
            rounded
            color="primary"
            containerStyle={blocks.button}
            onPress={() => onPressAccept?.({ roomId })}
            title={common.accept()}
          />
          <Button
            // The next invitation moves to this place when this one has disappeared.
            key={id}
            isGuarded
            rounded
            buttonStyle={isYulp && blocks.quietButton}
            containerStyle={blocks.button}
            onPress={() => onPressDecline?.({ id, roomId })}
            loading={props.isDeclining}
            title={common.reject()}
            titleStyle={isYulp && blocks.quietTitle}
          />
        </View>
      </View>
    </View>
  )
})

export type InvitationRowProps = {
  /**
   * Identifies the invitation, not the room. It is also the key of the decline button, so a new id
   * mounts a fresh button.
   */
  id: string
  roomId: string
  name?: string | null
  image?: string | null
  type?: RoomType | null
  isOfficial?: boolean
  /** The name of the inviting user, as the viewer sees it. */
  userName?: string | null
  /** The request to decline is running. */
  isDeclining?: boolean
  /**
   * Gets the room's id only, while declining also passes the id of the invitation.
   */
  onPressAccept?: (event: { roomId: string }) => void
  onPressDecline?: (event: { id: string; roomId: string }) => void
}

const blocks = {
  container: {
    flexDirection: "row",
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  initials: { fontSize: "$middleFontSize" },
  lines: { flex: 1, gap: 2 },
  text: { color: "$neutralColor", fontSize: "$smallFontSize" },
  buttons: { flexDirection: "row", flexWrap: "wrap", gap: 8, marginTop: 8 },
  button: { flexGrow: 1 },
  quietButton: { backgroundColor: "$neutralLightestColor" },
  quietTitle: { color: "$primaryColor" },
} satisfies StyleBlocks
