/*
 * Shows attachments as a grid of tiles and opens the pressed one in a viewer. Tiles and viewer
 * share one state, the address of the opened attachment: a tile sets it when pressed, and closing
 * the viewer resets it to undefined. An attachment without an address gets a loader instead of a
 * button and is left out of the viewer's list.
 */
import { useState } from "react"
import { View } from "react-native"
import { common, isVideo } from "@/foundation"
import { Image, Loader, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import { VideoAttachment } from "../attachments/VideoAttachment"
import { AttachmentViewer } from "./AttachmentViewer"

/** The photos and videos of a message. Attachments that are still uploading can't be opened. */
export const MessageAttachments = ({ attachments }: AttachmentsProps) => {
  const [styles] = useStyles([blocks])
  // Holds an address and not an index, because the viewer's list skips attachments without one:
  // for the urls a, null, b the viewer gets a, b, so b is at 2 among the tiles but at 1 in the
  // viewer.
  const [opened, setOpened] = useState<string>()
  return (
    <View style={styles.tiles}>
      {attachments.map(({ url }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: uploads keep their position
        <Tile key={index} address={url} onPress={setOpened} />
      ))}
      <AttachmentViewer
        addresses={attachments.flatMap(({ url }) => url || [])}
        opened={opened}
        onClose={() => setOpened(undefined)}
      />
    </View>
  )
}

type AttachmentsProps = { attachments: readonly { url?: string | null }[] }

const Tile = ({ address, onPress }: TileProps) => {
  const [styles] = useStyles([blocks])
  if (!address) {
    return (
      <View style={styles.tile}>
        <Loader color="#fff" />
      </View>
    )
  }
  return (
    <TouchableOpacity
      accessibilityLabel={isVideo(address) ? common.videoMessage() : common.mediaMessage()}
      onPress={() => onPress(address)}
      style={styles.tile}
    >
      {isVideo(address) ? (
        <VideoAttachment uri={address} />
      ) : (
        <Image
          source={{ uri: address }}
          resizeMode="cover"
          loaderProps={WHITE}
          containerStyle={blocks.picture}
          style={styles.picture}
        />
      )}
    </TouchableOpacity>
  )
}

type TileProps = { address?: string | null; onPress: (address: string) => void }

const WHITE = { color: "#fff" }

/**
 * Two tiles of 48% fill 96% of a row, and the remaining 4% becomes the gap between them.
 */
const blocks = {
  tiles: { flexDirection: "row", flexWrap: "wrap", justifyContent: "space-between", rowGap: 8 },
  tile: {
    justifyContent: "center",
    width: "48%",
    height: 100,
    borderRadius: 6,
    overflow: "hidden",
    backgroundColor: "$neutralLighterColor",
  },
  picture: { width: "100%", height: "100%" },
} satisfies StyleBlocks
