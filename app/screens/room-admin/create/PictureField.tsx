/*
 * Shows the room's avatar, or a camera in a frame, as one button that picks a picture. The
 * upload's state comes from the parent, which spreads the result of `useUpload` into the props.
 * The avatar also stands in while an upload runs and there is no image yet.
 */
import type { useUpload } from "@/data/hooks"
import { common, SCALE } from "@/foundation"
import { Icon, RoomAvatar, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"

/** The picture of a new room, or an empty frame with a camera. */
export const PictureField = ({ image, name, loading, pick }: PictureFieldProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      testID="avatar"
      accessibilityLabel={common.choosePicture()}
      onPress={pick}
      disabled={loading}
      style={styles.container}
    >
      {image || loading ? (
        <RoomAvatar size={84} name={name} image={image} loading={loading} />
      ) : (
        <Icon name="camera-bold" size={30} color="$primaryColor" containerStyle={blocks.frame} />
      )}
    </TouchableOpacity>
  )
}

type PictureFieldProps = ReturnType<typeof useUpload> & { image?: string; name: string }

/**
 * The frame's 84 matches the avatar's `size`, so change both together.
 */
const blocks = {
  container: { alignSelf: "flex-start" },
  frame: {
    alignItems: "center",
    justifyContent: "center",
    width: 84 * SCALE,
    height: 84 * SCALE,
    borderWidth: 1,
    borderRadius: 6,
    borderColor: "$neutralLighterColor",
  },
} satisfies StyleBlocks
