import { View } from "react-native"
import { useApi, useUpload } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { common, failureAlert } from "@/foundation"
import { RoomAvatar } from "@/ui"

/** The picture of the room. If it is editable, pressing it lets the user choose another one. */
export const RoomPicture = ({ room, isEditable }: { room: Room; isEditable: boolean }) => {
  const { id, name, image } = room
  const updateRoom = useApi("updateRoom")
  const { pick, loading } = useUpload(`room ${id}`, (image) =>
    updateRoom({ id, image }).catch(failureAlert),
  )
  return (
    <View testID="room_avatar">
      <RoomAvatar
        size={60}
        name={name}
        image={image}
        loading={loading}
        accessibilityLabel={common.choosePicture()}
        onPress={isEditable ? pick : undefined}
      />
    </View>
  )
}
