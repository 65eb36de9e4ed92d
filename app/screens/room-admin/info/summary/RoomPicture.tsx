import { useEffect } from "react"
import { View } from "react-native"
import { useApi, useAttachment } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { errorAlert, errors, failureAlert } from "@/foundation"
import { RoomAvatar } from "@/ui/rows"

/** The picture of the room. If it is editable, pressing it lets the user choose another one. */
export const RoomPicture = ({ room, isEditable }: { room: Room; isEditable: boolean }) => {
  const { id, name, image } = room
  const updateRoom = useApi("updateRoom")
  const { handler: pickPicture, loading, attachments } = useAttachment()
  useEffect(() => {
    if (!attachments) return
    const image = attachments[0]?.url
    // Pictures that couldn't be uploaded are left out.
    if (!image) return errorAlert({ body: errors.somethingWentWrong() })
    updateRoom({ id, image }).catch(failureAlert)
  }, [attachments, id, updateRoom])
  return (
    <View testID="room_avatar">
      <RoomAvatar
        size={60}
        name={name}
        image={image}
        loading={loading}
        onPress={isEditable ? () => pickPicture() : undefined}
      />
    </View>
  )
}
